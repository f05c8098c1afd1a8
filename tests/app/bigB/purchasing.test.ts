import type { Page } from '@playwright/test'
import type { Goods } from '../checkout/support'
import type { Backend } from '../support'
import dayjs from 'dayjs'
import { ADVANCE_DAYS, assortment, requestsOf } from '../../../demo/areas/bigB/world'
import { shelfOf } from '../../../demo/areas/cart/world'
import { shopOf } from '../../../demo/areas/checkout/terms'
import { ordersOfBuyer } from '../../../demo/areas/order/world'
import { fillCart, placedOrders } from '../checkout/support'
import { agree, allow, button, cards, field, formRow, press, takeCall, told, topSheet } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

const BIG_B = { mobile: '13800000021', roleCode: 2, relationCode: 'R0008' }
const SPECIAL = { mobile: '13800000022', roleCode: 2, relationCode: 'R0009' }

const tab = (page: Page, name: string) => page.locator('.wd-tabs__nav-item', { hasText: name }).tap()
const lines = (page: Page) => page.locator('.list-line')
const day = (ahead: number) => dayjs().add(ahead, 'day')

/** Goods without a limit of stock or price: those sold by the 斤, or the others. */
function plainGoods({ world }: Backend, byWeight: boolean) {
  return assortment(world).filter(goods => !goods.stockSale && !goods.productActivityType && (goods.priceUnitName === '斤') === byWeight)
}

async function openList(page: Page, backend: Backend, goods: Goods) {
  fillCart(backend, BIG_B, goods)
  await loginAs(page, BIG_B.mobile)
  await page.goto('/#/pages/bigBRole/bigBRole?currentTab=1')
  await expect(lines(page).first()).toBeVisible()
}

test('a big-B shop lands on its page, types quantities, chooses a day, and the order has it', async ({ page, backend }) => {
  const goods = plainGoods(backend, true).slice(0, 3)
  await loginAs(page, BIG_B.mobile)
  await page.goto('/#/')
  for (const [n, typed] of ['1.5', '0.5', '.5'].entries()) {
    await press(page.locator('.goods-line', { hasText: goods[n].productName }), '输入采购数量')
    await press(page, '确定并加入采购单')
    await told(page, '请输入大于0的采购数量!')
    await field(topSheet(page), '采购数量').pressSequentially(typed, { delay: 150 })
    await press(page, '确定并加入采购单')
    await expect(page.getByText(`采购清单(${n + 1})`)).toBeVisible()
  }

  await tab(page, '采购清单')
  await expect(lines(page)).toHaveCount(3)
  await button(page, '去结算(0)').tap()
  await told(page, '请选择需结算的商品！')
  await page.getByText('全选').tap()
  await button(page, '去结算(3)').tap()
  await press(page, '确定')
  await told(page, '请选择配送日期！')
  await topSheet(page).locator('.filter').first().tap()
  await page.locator('.wd-month__day:not(.is-disabled)').first().tap()
  await press(topSheet(page, '选择日期'), '确定')
  await topSheet(page, '配送时间').getByText('09:00').tap()
  await press(topSheet(page, '选择时间'), '确定')
  await press(topSheet(page, '配送时间'), '确定')

  const deliveryDate = day(ADVANCE_DAYS).format('YYYY-MM-DD')
  await expect(page.getByText(`${deliveryDate} 05:00-09:00`).first()).toBeVisible()
  await rest(page)
  await press(page, '提交订单')
  await topSheet(page, '配送时间提醒').locator('.wd-button').last().tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate, beginTime: 5 * 3600, endTime: 9 * 3600, lines: [{ amount: 1.5 }, { amount: 0.5 }, { amount: 0.5 }] }])
})

test('a day is chosen within the shop\'s own bounds, and again once it has passed; at the month\'s end the orders open at the month of the delivery', async ({ page, backend }) => {
  const [goods] = plainGoods(backend, true)
  const bounds = 'findGrestaurantAdvanceOrderdays'
  const lastDay = dayjs(backend.world.now()).endOf('month').hour(22)
  const setClocks = async (time: dayjs.Dayjs) => {
    backend.world.setClock(time.valueOf())
    await page.clock.setSystemTime(time.valueOf())
  }
  const pickFirstDay = async () => {
    await topSheet(page).locator('.filter').first().tap()
    await page.locator('.wd-month__day:not(.is-disabled)').first().tap()
    await press(topSheet(page, '选择日期'), '确定')
  }
  await setClocks(lastDay.subtract(1, 'day'))
  await backend.trouble({ name: bounds, body: { code: 500, desc: '系统繁忙' } })
  await openList(page, backend, { [goods.productName]: 2 })
  await rest(page)
  await lines(page).locator('.choice').tap()
  await backend.trouble({ name: bounds, times: Infinity, body: { code: 0, data: { grestaurantAdvanceOrderdays: 5 } } })
  await button(page, '去结算(1)').tap()
  await pickFirstDay()
  await expect(topSheet(page)).toContainText(lastDay.add(4, 'day').format('YYYY-MM-DD'))

  await setClocks(lastDay)
  await press(topSheet(page, '配送时间'), '确定')
  await told(page, '请选择配送日期！')
  await pickFirstDay()
  await press(topSheet(page, '配送时间'), '确定')
  await rest(page)
  await setClocks(lastDay.add(1, 'day'))
  await press(page, '提交订单')
  await told(page, '送达时间已不能预订')
  await setClocks(lastDay)
  await press(page, '提交订单')
  await topSheet(page, '配送时间提醒').locator('.wd-button').last().tap()
  const deliveryDate = lastDay.add(5, 'day').format('YYYY-MM-DD')
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate }])
  await press(page, '查看订单')
  await expect(cards(page).first()).toContainText(`配送时间：${deliveryDate}`)
})

test('the special store orders for the next day, with the amount that was set before the tick', async ({ page, backend }) => {
  const [goods] = plainGoods(backend, true)
  await loginAs(page, SPECIAL.mobile)
  await page.goto('/#/')
  await page.locator('.notices uni-swiper-item', { hasText: '专供商城' }).dispatchEvent('click')
  await press(page.locator('.goods-line', { hasText: goods.productName }), '加入采购单')
  await told(page, '添加成功!')
  await tab(page, '采购清单')
  await lines(page).locator('.plus').tap()
  await told(page, '操作成功!')
  await lines(page).locator('.choice').tap()
  await button(page, '去结算(1)').tap()
  await expect(page.getByText('预计次日05:00-09:00可送达')).toBeVisible()
  await rest(page)
  await press(page, '提交订单')
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate: day(1).format('YYYY-MM-DD'), lines: [{ amount: 2 }] }])
  expect(await backend.calls('addOrder')).toMatchObject([{ productAddDtoList: [{ truePrice: goods.normWeChartVo[0].truePrice, promotePrice: 0 }] }])
})

test('the special store\'s cart button follows the purchase list, and asks for its count only when that has changed', async ({ page, backend }) => {
  const badge = page.locator('.fab .badge')
  const rows = page.locator('.goods-line')
  const asked = async () => (await backend.calls('getAmount')).length
  const [listed] = plainGoods(backend, false)
  fillCart(backend, SPECIAL, { [listed.productName]: 2 })
  await loginAs(page, SPECIAL.mobile)
  await page.goto('/#/pages/bigBRole/specialStore')
  await expect(badge).toHaveText('2')
  await rows.last().scrollIntoViewIfNeeded()
  await expect.poll(() => rows.count()).toBeGreaterThan(10)
  await rest(page)
  expect(await asked()).toBe(1)

  await button(rows, '加入采购单').first().tap()
  await expect(badge).toHaveText('3')
  await rest(page)
  expect(await asked()).toBe(2)

  await tab(page, '采购清单')
  const line = lines(page).filter({ hasText: listed.productName })
  await line.locator('.plus').tap()
  await expect(badge).toHaveText('4')
  await backend.trouble({ name: 'addAmount', lost: true })
  await line.locator('.plus').tap()
  await expect(badge).toHaveText('5')
  await expect(line.locator('.count')).toHaveText('4')
  await agree(page, '知道了')
  await line.getByLabel('删除').tap()
  await agree(page)
  await expect(badge).toHaveText('1')
})

test('the special store\'s cart button is right again after a count that failed, and when the list was changed elsewhere', async ({ page, backend }) => {
  const badge = page.locator('.fab .badge')
  const [first, second] = plainGoods(backend, false)
  fillCart(backend, SPECIAL, { [first.productName]: 2 })
  await backend.trouble({ name: 'getAmount', status: 500 })
  await loginAs(page, SPECIAL.mobile)
  await page.goto('/#/pages/bigBRole/specialStore')
  await expect(badge).toHaveText('2')
  await rest(page)
  fillCart(backend, SPECIAL, { [first.productName]: 2, [second.productName]: 3 })
  await takeCall(page)
  await expect(badge).toHaveText('5')
})

test('ticks outlive a failed and a late whole list; select-all and clearing take more than the loaded lines', async ({ page, backend }) => {
  const goods = plainGoods(backend, true).slice(0, 25)
  Object.assign(goods[0], { stockSale: 1, stockCount: 0 })
  await openList(page, backend, Object.fromEntries(goods.map(({ productName }) => [productName, 1])))
  await page.getByText('全选').tap()
  const settle = button(page, `去结算(${goods.length - 1})`)
  await expect(settle).toBeVisible()

  await backend.trouble({ name: 'restaurantBProduct_findRestaurantBPurchaseList', body: { code: 500, desc: '系统繁忙' } })
  await page.reload()
  await told(page, '系统繁忙')
  await rest(page)
  await page.getByText('全选').tap()
  await backend.trouble({ name: 'restaurantBProduct_findRestaurantBPurchaseList', delay: 400 })
  await page.reload()
  await expect(settle).toBeVisible()

  await page.getByText('清空采购单').tap()
  await agree(page)
  await expect(button(page, '去结算(0)')).toBeVisible()
  expect(shelfOf(backend.world, BIG_B).lines).toEqual([])
})

test('an amount that was changed while a further page loads is the one that is ordered', async ({ page, backend }) => {
  const whole = 'restaurantBProduct_findRestaurantBPurchaseList'
  const goods = plainGoods(backend, false).slice(0, 12)
  const before = page.waitForResponse(/findRestaurantBPurchaseList/)
  await openList(page, backend, Object.fromEntries(goods.map(({ productName }) => [productName, 2])))
  await rest(page)
  const first = lines(page).first()
  await first.locator('.choice').tap()
  // The backend had put this answer together before it heard of the new amount.
  await backend.trouble({ name: whole, delay: 1500, body: await (await before).json() })
  await lines(page).last().scrollIntoViewIfNeeded()
  await expect.poll(async () => (await backend.calls(whole)).length).toBeGreaterThan(1)
  await first.locator('.plus').tap()
  await told(page, '操作成功!')
  await lines(page).last().scrollIntoViewIfNeeded()
  await expect(lines(page)).toHaveCount(12)
  await button(page, '去结算(1)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ wareList: [{ amount: 3 }] })
})

test('a quantity that was changed in the special store is checked out as it is now', async ({ page, backend }) => {
  const [goods] = plainGoods(backend, true)
  shopOf(backend.world, SPECIAL)!.isShowMoney = 2
  fillCart(backend, SPECIAL, { [goods.productName]: 2 })
  await loginAs(page, SPECIAL.mobile)
  await page.goto('/#/pages/bigBRole/specialStore?currentTab=1')
  await lines(page).locator('.choice').tap()
  await press(lines(page), '修改')
  await field(topSheet(page), '采购数量').fill('5')
  await backend.trouble({ name: 'restaurantBProduct_findRestaurantBPurchaseList', delay: 1500 })
  await press(page, '确定并加入采购单')
  await told(page, '操作成功!')
  await button(page, '去结算(1)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ wareList: [{ amount: 5 }] })
})

test('what is being removed from the list is not ordered', async ({ page, backend }) => {
  const [gone, kept] = plainGoods(backend, false)
  await openList(page, backend, { [gone.productName]: 2, [kept.productName]: 2 })
  await rest(page)
  await page.getByText('全选').tap()
  await backend.trouble({ name: 'delCartByIds', delay: 1500 })
  await lines(page).filter({ hasText: gone.productName }).getByLabel('删除').tap()
  await agree(page)
  await button(page, '去结算(2)').tap()
  await expect.poll(async () => (await storeState(page)).sureOrderData).toMatchObject({ wareNum: 2, wareList: [{ productName: kept.productName }] })
})

test('an amount is cut to the stock, and goes back when it is refused', async ({ page, backend }) => {
  const [goods] = plainGoods(backend, false)
  const [pack] = goods.normWeChartVo
  Object.assign(goods, { stockSale: 1, stockCount: 4 * pack.amount })
  await openList(page, backend, { [goods.productName]: 2 })
  const count = lines(page).locator('.count')
  await count.tap()
  await count.locator('input').fill('9')
  await count.locator('input').blur()
  await expect(lines(page)).toContainText(`${(4 * pack.truePrice / 100).toFixed(2)}元`)
  await lines(page).locator('.choice').tap()
  await expect(page.locator('.u-foot-bar')).toContainText((4 * pack.truePrice / 100).toFixed(2))

  await backend.trouble({ name: 'addAmount', body: { code: 500, desc: '系统繁忙' } })
  await lines(page).locator('.minus').tap()
  await told(page, '系统繁忙')
  await expect(count).toHaveText('4')
})

test('a day of the strip shows its orders, one is cancelled, and the page survives its logout', async ({ page, backend }) => {
  const order = ordersOfBuyer(backend.world, BIG_B)[0]
  order.deliveryDate = day(0).add(1, 'month').startOf('month').format('YYYY-MM-DD')
  await loginAs(page, BIG_B.mobile)
  await page.goto('/#/pages/bigBRole/bigBRole')
  await page.locator('.dates').getByText(order.deliveryDate).tap()
  await expect(cards(page).first()).toContainText(`配送时间：${order.deliveryDate} 06:00~09:00`)
  await press(cards(page).first(), '取消订单')
  await expect(page.locator('uni-modal')).toContainText('则将取消所有订单')
  await agree(page)
  await expect(cards(page).first()).toContainText('已取消')
  await expect(page.locator('.dates .chosen')).toHaveText(`${order.deliveryDate}(0)`)

  await page.getByText('退出登录').tap()
  await agree(page)
  await expect(page).not.toHaveURL(/bigBRole/)
})

test('a shop asks for goods, and saves a report', async ({ page, backend }) => {
  await loginAs(page, SPECIAL.mobile)
  await page.goto('/#/pages/bigBRole/addWant')
  await field(page, '商品名称').fill(' 折耳根 ')
  await press(page, '没找到想要的，提交采购需求')
  await expect(formRow(page, '品质要求')).toContainText('请输入品质要求')
  await field(page, '品质要求').fill('当天现挖')
  await expect(formRow(page, '品质要求')).not.toContainText('请输入品质要求')
  await press(page, '没找到想要的，提交采购需求')
  await told(page, '提交成功')
  expect(requestsOf(backend.world)).toEqual([{ restaurantCode: 'R0009', productName: '折耳根', qualityRequire: '当天现挖' }])
  await expect(field(page, '商品名称')).toHaveValue('')

  await page.goto('/#/pages/bigBRole/downloadReport')
  await allow(page, 'READ_EXTERNAL_STORAGE')
  await cards(page).first().getByText('下载').first().tap()
  await told(page, '保存成功')
})
