import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { newLine, shelfOf } from '../../../demo/areas/cart/world'
import { goodsAt } from '../../../demo/areas/pickUp/world'
import { MINUTE } from '../../../demo/clock'
import { OrderState } from '../../../src/models/order/order'
import { buyers, cashier, payOption, placedOrders } from '../checkout/support'
import { agree, button, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const POINT = 'ZTD001'

const point = (page: Page, name = '世纪城') => page.locator('.point:visible', { hasText: name })
const lines = (page: Page) => page.locator('.line-row:visible')
const plainGoods = ({ world }: Backend) => goodsAt(world, POINT).filter(goods => !goods.stockSale && !goods.productActivityType)

async function openPoints(page: Page, mobile: string, permission: string) {
  await loginAs(page, mobile)
  await page.goto('/#/pages/pickUp/storeList')
  await page.locator('.uni-actionsheet').getByText(permission, { exact: true }).tap()
}

async function openGoods(page: Page, name: string) {
  await press(point(page), '选择')
  await page.locator('.product-card', { hasText: name }).tap()
}

async function choosePerson(page: Page, name: string) {
  await page.getByText('选择收货人', { exact: true }).tap()
  await page.getByText(name).first().tap()
  await expect(page.locator('.order-row:visible').first()).toContainText(name)
}

test('a personal user finds a point, fills its cart, pays once with a coupon, and the point hands the order out', async ({ page, backend }) => {
  const [goods] = plainGoods(backend)
  await openPoints(page, buyers.personal.mobile, '允许')
  await expect(point(page)).toContainText(/距离：\d+米/)
  await page.locator('input').fill('龙泉苑')
  await expect(page.locator('.point')).toHaveCount(1)
  await point(page).getByLabel('地图').tap()
  await expect(page.locator('.app-map .spot')).toBeVisible()
  await page.goBack()

  await openGoods(page, goods.productName)
  await press(page, '加入购物车')
  await page.locator('.plus:visible').tap()
  await expect(page.locator('.entry .badge')).toHaveText('2')
  await page.locator('.entry', { hasText: '购物车' }).tap()
  await lines(page).locator('.count').tap()
  await topSheet(page).locator('input').fill('101')
  await topSheet(page).locator('input').blur()
  await press(page, '确定')
  await button(page, '去结算(99+)').tap()
  expect(shelfOf(backend.world, buyers.personal).lines).toEqual([])

  await press(page, '提交订单')
  await told(page, '请选择收货人')
  await choosePerson(page, '陈晨')
  await backend.trouble({ name: 'addOrderSelfExtract', delay: 400 })
  await backend.trouble({ name: 'payBook', body: { code: 500, desc: '支付繁忙' } })
  await button(page, '提交订单').dblclick()
  await told(page, '支付繁忙')
  await payOption(page, '支付宝').tap()
  await press(page, '提交订单')
  await cashier(page, '支付')
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ state: OrderState.ToShip, storageCode: POINT, payType: 2, discounts: [{ discountName: '新人满减券' }] }])

  await expect(page).toHaveURL(/order\/order/)
  backend.world.setClock(backend.world.now() + 11 * MINUTE)
  await page.goto('/#/pages/mine/mine')
  await page.getByText('核销', { exact: true }).tap()
  await page.getByText(`陈晨的取货码 ${placedOrders(backend)[0].bookCode}`).tap()
  await told(page, '核销成功')
})

test('goods that are still being added show in the cart of the point once the backend has them', async ({ page, backend }) => {
  await openPoints(page, buyers.personal.mobile, '允许')
  await openGoods(page, plainGoods(backend)[0].productName)
  const letGo = await backend.hold('addCart')
  await press(page, '加入购物车')
  await page.locator('.entry', { hasText: '购物车' }).tap()
  await expect(page.getByText('购物车里是空的哦~')).toBeVisible()
  letGo()
  await expect(lines(page)).toHaveCount(1)
})

test('a line that is tapped after a look at the confirm page opens its own goods', async ({ page, backend }) => {
  const [first, second] = plainGoods(backend)
  shelfOf(backend.world, buyers.personal, POINT).lines = [first, second].map(goods => newLine(backend.world, goods, goods.normWeChartVo[0], { amount: 2, userCode: 'U13800000004' }))
  await openPoints(page, buyers.personal.mobile, '允许')
  await openGoods(page, first.productName)
  await page.locator('.entry', { hasText: '购物车' }).tap()
  await button(page, '去结算').tap()
  await expect(page).toHaveURL(/pickUp\/sureOrder/)
  await page.locator('.uni-page-head-btn:visible').tap()
  await lines(page).filter({ hasText: second.productName }).locator('.name').tap()
  await expect(page.locator('.u-title:visible').first()).toContainText(second.productName)
})

test('an older answer does not undo what was just added', async ({ page, backend }) => {
  await openPoints(page, buyers.personal.mobile, '允许')
  await openGoods(page, plainGoods(backend)[0].productName)
  await press(page, '加入购物车')
  await page.locator('.entry', { hasText: '购物车' }).tap()
  let letGo!: () => void
  const held = new Promise<void>(resolve => letGo = resolve)
  await page.route('**/findWebChartById*', async (route) => {
    const response = await route.fetch()
    await held
    await route.fulfill({ response })
  }, { times: 1 })
  await page.goBack()
  const count = page.locator('.pieces .count')
  await page.locator('.plus:visible').tap()
  await expect(count).toHaveText('2')
  letGo()
  await rest(page)
  await expect(count).toHaveText('2')
})

test('the order has the amount that was being saved, and the person who was chosen while it waited', async ({ page, backend }) => {
  const [goods] = plainGoods(backend)
  shelfOf(backend.world, buyers.personal, POINT).lines = [newLine(backend.world, goods, goods.normWeChartVo[0], { amount: 2, userCode: 'U13800000004' })]
  await openPoints(page, buyers.personal.mobile, '允许')
  await openGoods(page, goods.productName)
  await page.locator('.entry', { hasText: '购物车' }).tap()
  await backend.trouble({ name: 'addAmount', delay: 1000 })
  await lines(page).locator('.plus').tap()
  const coupons = await backend.hold('myCouponPage')
  await button(page, '去结算(2)').tap()
  await choosePerson(page, '陈晨')
  await press(page, '提交订单')
  await page.locator('.order-row:visible').first().tap()
  coupons()
  await rest(page)
  expect(await backend.calls('addOrderSelfExtract')).toEqual([])
  await page.getByText('陈志强').first().tap()
  await press(page, '提交订单')
  await expect.poll(() => backend.calls('addOrderSelfExtract')).toMatchObject([{ receiveGoodAddDto: { receiveName: '陈志强' }, productAddDtoList: [{ amount: 3 }] }])
})

test('a shop without a position sees its lines; stock stops plus and the checkout, but not minus', async ({ page, backend }) => {
  const [first, scarce] = plainGoods(backend)
  const cart = shelfOf(backend.world, buyers.shop, POINT)
  cart.lines = [first, scarce].map((goods, n) => newLine(backend.world, goods, goods.normWeChartVo[0], { amount: [32, 4][n] }))
  Object.assign(scarce, { stockSale: 1, stockCount: 2 * scarce.normWeChartVo[0].amount })
  await openPoints(page, buyers.shop.mobile, '拒绝')
  await expect(point(page)).toContainText('暂无定位信息')
  await openGoods(page, first.productName)
  await page.locator('.entry', { hasText: '购物车' }).tap()

  await lines(page).last().locator('.plus').tap()
  await told(page, '库存不足啦！')
  await lines(page).last().locator('.minus').tap()
  await button(page, '去结算(35)').tap()
  await expect(page.locator('uni-modal')).toContainText(`商品（${scarce.productName}剩余库存`)
  await agree(page, '知道了')
  await lines(page).last().locator('.choice').tap()

  await lines(page).last().locator('.name').tap()
  await expect(page.locator('.u-title:visible').first()).toContainText(scarce.productName)
  await page.locator('.entry', { hasText: '购物车' }).tap()
  await button(page, '去结算(32)').tap()
  await choosePerson(page, '李红梅')
  await page.locator('.order-row:visible').first().tap()
  await page.locator('.row:visible', { hasText: '李红梅' }).locator('.edit').tap()
  await page.locator('input[type=number]:visible').fill('13911112222')
  await press(page, '保存')
  await page.locator('.row:visible', { hasText: '13911112222' }).waitFor()
  await page.goBack()
  await press(page, '提交订单')
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ buyer: { roleCode: 2 }, lines: [{ amount: 32 }], discounts: [], address: { receiveTel: '13911112222' } }])
  // From this amount on, the buyer's first coupon is one for the mini program only.
  expect(placedOrders(backend)[0].bookPrice).toBeGreaterThan(3000)
})
