import { OrderState } from '../../../src/models/order/order'
import { agree, press } from '../gestures'
import { expect, loginAs, test } from '../support'
import { cardOf, latestOrder, openOrders, SHOP_USER } from './support'

test('an order is cancelled on its own page, whose buttons follow', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Unpaid)
  await loginAs(page, SHOP_USER)
  await page.goto(`/#/pages/order/orderInfo?id=${order.id}`)
  await expect(page.locator('uni-button')).toHaveText(['取消订单', '去支付'])
  await press(page, '取消订单')
  await agree(page)
  await expect(page.locator('uni-button')).toHaveText(['再次购买'])
  expect(order.state).toBe(OrderState.Cancelled)
})

test('a big-B shop changes and removes lines, and can only cancel the order', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.ToShip)
  const [first, second] = order.lines
  order.isShowMoney = 2
  await loginAs(page, SHOP_USER)
  await page.goto(`/#/pages/order/orderInfo?id=${order.id}`)
  await expect(page.locator('.u-foot-bar uni-button')).toHaveText(['取消订单'])

  const line = page.locator('.line', { hasText: first.goods.productName })
  await press(line, '修改下单数量')
  await press(page, '确定')
  await expect(page.getByText('请输入大于0的下单数量!')).toBeVisible()
  await page.locator('.wd-popup input').pressSequentially('.5')
  await press(page, '确定')
  await expect(line).toContainText('×0.5')

  await press(line, '删除')
  await agree(page)
  await expect(line).toBeHidden()
  expect(order.lines[0]).toBe(second)
})

test('an order under way is followed on the map; a silent driver is not on it', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Shipped)
  await openOrders(page, OrderState.Shipped)
  await cardOf(page, order).getByText('查看详情').click()
  await expect(page.getByText('司机位置')).toBeVisible()
  expect(await backend.calls('getDriverPositioning')).toMatchObject([{ driverTel: order.driver!.mobile }])

  await backend.trouble({ name: 'getDriverPositioning', body: { code: 200, data: null } })
  await page.reload()
  await expect(page.getByText('收货地址')).toBeVisible()
  await expect(page.getByText('司机位置')).toBeHidden()
})

test('weight adjustments and their totals follow the kind, and lead to their order', async ({ page, backend }) => {
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/cartPack/refund')
  await expect(page.getByText('【未补】')).toBeVisible()
  await page.getByText('全部', { exact: true }).click()
  await page.getByText('退货款', { exact: true }).click()
  await expect(page.getByText(/【..】/)).toHaveText(['【未退】', '【已退】'])
  expect(await backend.calls('getBookProductAdjustedCountInfo')).toEqual([{ relationCode: 'R0001' }, { relationCode: 'R0001', type: '2' }])
  await page.getByText('订单详情').first().click()
  await expect(page.getByText('退款中')).toBeVisible()
})
