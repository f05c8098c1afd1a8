import { readFileSync } from 'node:fs'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { amountsOf, finishOrder, ordersOf } from '../../../demo/areas/order/world'
import { yuanText } from '../../../src/models/common/money'
import { OrderState } from '../../../src/models/order/order'
import { agree, button, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'
import { cardOf, latestOrder, openOrders, SHOP_USER } from './support'

const WASM = new Uint8Array(readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')).buffer

test('cancelling names the orders that go along, and asks plainly when the check fails', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.ToShip)
  const small = ordersOf(backend.world).find(each => each !== order && each.state === order.state && each.buyer.relationCode === 'R0001')!
  Object.assign(small, { deliveryDate: order.deliveryDate, deliveryPrice: 0, discounts: [], lines: [{ ...small.lines[0], amount: 1 }] })
  await openOrders(page, OrderState.ToShip)

  await backend.trouble({ name: 'checkCancelBook', body: { code: 500, desc: '系统繁忙' } })
  await press(cardOf(page, order), '取消订单')
  await expect(page.getByText('是否确认取消该订单？')).toBeVisible()
  await agree(page, '取消')

  await press(cardOf(page, order), '取消订单')
  await expect(page.getByText(`本次关联取消订单号“${small.bookCode}”`)).toBeVisible()
  await agree(page)
  await expect(page.getByText('订单里面是空的哦~')).toBeVisible()
  expect([order.state, small.state]).toEqual([OrderState.Cancelled, OrderState.Cancelled])
  expect(await backend.calls('cancelBook')).toHaveLength(1)
})

test('the question of a late check doesn\'t come up over another order', async ({ page, backend }) => {
  const [order, other] = ordersOf(backend.world).filter(({ state, buyer }) => state === OrderState.ToShip && buyer.relationCode === 'R0001')
  await openOrders(page, OrderState.ToShip)
  const answer = await backend.hold('checkCancelBook')
  await press(cardOf(page, order), '取消订单')
  await expect(page.locator('uni-toast .uni-mask'), 'the screen is covered').toBeVisible()
  await page.goto(`/#/pages/order/orderInfo?id=${other.id}`)
  await expect(page.getByText(other.bookCode)).toBeVisible()
  answer()
  await rest(page)
  await expect(page.locator('uni-modal')).toHaveCount(0)
})

test('an order whose cancellation got no answer shows as the backend has it', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  await openOrders(page)
  await backend.trouble({ name: 'cancelBook', lost: true })
  await press(cardOf(page, order), '取消订单')
  await agree(page)
  await agree(page, '知道了')
  await expect(cardOf(page, order)).toContainText('已取消')
})

test('an order whose time to cancel is over no longer offers it when the tab is shown again', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.ToShip)
  await page.clock.install()
  await openOrders(page)
  await expect(button(cardOf(page, order), '取消订单')).toBeVisible()
  await page.locator('.tab-bar:visible').getByText('我的').tap()
  await rest(page)
  await page.clock.fastForward('03:00:00')
  await page.locator('.tab-bar:visible').getByText('订单').tap()
  await expect(button(cardOf(page, order), '再次购买')).toBeVisible()
  await expect(button(cardOf(page, order), '取消订单')).toBeHidden()
})

test('an order is received, and bought again', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Shipped)
  await openOrders(page, OrderState.Shipped)
  const card = cardOf(page, order)

  await backend.trouble({ name: 'bookDelivery', body: { code: 500, desc: '系统繁忙' } })
  await press(card, '确认收货')
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await expect(card).toContainText('待收货')

  // A slow download holds nothing back.
  await backend.hold('salesSheet')
  await press(card, '销货单')
  await press(card, '确认收货')
  await expect(card).toContainText('已完成')
  await press(card, '再次购买')
  await agree(page, '知道了')
  await expect(page).toHaveURL(/pages\/cart\/cart/)
  await expect(page.getByText(order.lines[0].goods.productName).first()).toBeVisible()
})

test('a payment that was cancelled is made from the order tab, for the amount on the card', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  const { bookPrice } = amountsOf(order)
  await openOrders(page, OrderState.Unpaid)
  await expect(cardOf(page, order)).toContainText(`¥${yuanText(bookPrice)}`)

  for (const answer of ['取消', '支付']) {
    await press(cardOf(page, order), '去支付')
    await expect(page).toHaveURL(/pages\/order\/pay/)
    await press(page, '立即支付')
    await page.locator('uni-actionsheet').getByText(answer, { exact: true }).click()
    await expect(page).toHaveURL(/pages\/order\/order/, { timeout: 20_000 })
  }
  await expect(cardOf(page, order)).toContainText('待发货')
  expect(await backend.calls('payBook')).toMatchObject([{ waitPayPrice: bookPrice }, { waitPayPrice: bookPrice }])
})

test('opens on the state that it is handed, once, and ends the sub-shop filter with the role', async ({ page, backend }) => {
  const lastSearch = async () => (await backend.calls('findWeChartPageList')).at(-1)?.search
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/mine/mine')
  await page.getByText('已完成').click()
  await expect.poll(lastSearch).toEqual({ state: 10, relationCode: 'R0001', roleCode: 2, restaurantCode: '', startBookTime: '', endBookTime: '' })
  expect((await storeState(page)).tabbarSwitchParams).toEqual({})

  await page.getByText('全部订单').click()
  await page.getByLabel('筛选').click()
  await page.getByText('请选择店铺').click()
  await page.getByText('李姐肠旺面花果园店').click()
  await press(page, '查询')
  await expect.poll(lastSearch).toMatchObject({ state: '', relationCode: 'R0002' })
  await backend.trouble({ name: 'restaurant_findSubRestaurantList', body: { code: 500, desc: '系统繁忙' } })
  await page.getByLabel('筛选').click()
  await told(page, '系统繁忙')
  await expect(topSheet(page)).toContainText('李姐肠旺面花果园店')
  await press(page, '关闭')

  await page.getByText('个人订单').click()
  await expect.poll(lastSearch).toMatchObject({ relationCode: '', restaurantCode: '', roleCode: 3 })

  await page.getByText('待收货').click()
  await expect.poll(lastSearch).toMatchObject({ state: 32 })
  await page.locator('.tab-bar').getByText('我的').click()
  await page.locator('.tab-bar').getByText('订单').click()
  await expect.poll(lastSearch).toMatchObject({ state: 32 })
  await page.locator('.tab-bar').getByText('我的').click()
  await page.getByText('我的订单').click()
  await expect.poll(lastSearch).toMatchObject({ state: '' })
})

test('a review needs both stars and one product, and is read-only afterwards', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Finished)
  await openOrders(page, OrderState.Finished)
  const openMenu = (entry: string) => expect(async () => {
    await cardOf(page, order).getByText('查看更多').click()
    await page.getByText(entry).click({ timeout: 1500 })
  }).toPass()

  await openMenu('评论获积分')
  for (const [n, refusal] of ['请对配送服务进行评价', '请对商品质量进行评价'].entries()) {
    await press(page, '确定')
    await expect(page.getByText(refusal)).toBeVisible()
    await page.locator('.wd-rate').nth(n).locator('.wd-rate__item').nth(3 + n).click()
  }
  await press(page, '确定')
  await expect(page.getByText('请至少选择一个商品进行评价')).toBeVisible()

  for (const label of ['摆放整齐', '态度很好', '准时送达', '态度很好'])
    await page.getByText(label).click()
  await page.getByText('一般').nth(1).click()
  await page.getByText('很新鲜').nth(1).click()
  await press(page, '确定')
  await expect(page.getByText('感谢您，评价成功！')).toBeVisible()
  expect(order.review).toEqual({ deliveryStarLevel: 4, bookStarLevel: 5, reviewLabelList: ['3', '1'], productReviewList: [{ bookProductId: order.lines[1].id, productReviewValue: '1' }] })

  await expect(page.getByText('配送服务：')).toBeHidden()
  await openMenu('评价详情')
  await expect(page.getByText('已获得10积分')).toBeVisible()
  await expect(page.locator('uni-button', { hasText: '确定' })).toBeHidden()
})

test('the pick-up code names order and pick-up point; closing it shows what has come of it', async ({ page, backend }) => {
  const order = ordersOf(backend.world).find(({ bookCode }) => bookCode === 'ZT20260001')!
  await openOrders(page, '', '13800000004')
  await press(cardOf(page, order), '待核销')
  await expect.poll(async () => readQrCode(await page.locator('.qr-code').locator('..').screenshot())).toBe('ZT20260001,ZTD001')
  finishOrder(backend.world, order)
  await press(page, '确定')
  await expect(cardOf(page, order)).toContainText('已核销')
})

async function readQrCode(picture: Uint8Array) {
  prepareZXingModule({ overrides: { wasmBinary: WASM } })
  return (await readBarcodes(new Uint8Array(picture)))[0]?.text
}
