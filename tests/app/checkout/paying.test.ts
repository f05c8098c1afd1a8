import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { shelfOf } from '../../../demo/areas/cart/world'
import { ordersOfBuyer } from '../../../demo/areas/order/world'
import { balanceOf, PAY_PASSWORD, pointsOf } from '../../../demo/areas/payment/accounts'
import { cashierOf } from '../../../demo/areas/payment/cashier'
import { OrderState } from '../../../src/models/order/order'
import { agree, button } from '../gestures'
import { expect, loginAs, test } from '../support'
import { buyers, cashier, checkOut, expectPayable, fillCart, owedBy, payOption, placedOrders, row, settle } from './support'

/** 38.40 yuan. */
const TOMATOES = { 普罗旺斯西红柿: 12 }
/** The tomatoes with instant delivery, less a coupon and 1280 points. */
const PERSONAL = 3840 + 600 - 300 - 1280
const FEE = 800

/** Two taps in one moment, before the screen can change. */
function doubleTap(page: Page, text: string) {
  return button(page, text).evaluate((element: HTMLElement) => [1, 2].forEach(() => element.click()))
}

async function expectOnePaidOrder(page: Page, backend: Backend, bookPrice: number, payType: number) {
  await page.getByText(/^\s*(支付成功|您的订单正在快马加鞭赶来，请耐心等待)\s*$/).waitFor()
  expect(placedOrders(backend)).toMatchObject([{ state: OrderState.ToShip, bookPrice, payType }])
}

test('a personal user pays by WeChat Pay what the page shows, once, and finds the order waiting to be shipped', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, TOMATOES)
  await expectPayable(page, PERSONAL)
  await doubleTap(page, '提交订单')
  await cashier(page, '支付')

  await expectOnePaidOrder(page, backend, PERSONAL, 1)
  expect(cashierOf(backend.world).paid).toMatchObject([{ amount: PERSONAL }])
  expect(await backend.calls('addOrder')).toMatchObject([{ bookPrice: PERSONAL, deliveryPrice: 600, usePoints: 1280, isSwitch: '', receiveGoodAddDto: { receiveName: '陈志强' } }])
  expect(pointsOf(backend.world, buyers.personal.relationCode).balance).toBe(0)
  expect(shelfOf(backend.world, buyers.personal).lines).toEqual([])
  await expect.poll(() => backend.calls('findWeChartPageList').then(calls => String(calls.at(-1)?.search.state))).toBe('31')
})

test('a shop pays from its balance; a wrong password leaves the box open and takes nothing', async ({ page, backend }) => {
  const payable = 3840 + FEE + owedBy(backend, buyers.shop)
  const account = balanceOf(backend.world, 'R0001')
  const before = account.balance
  await checkOut(page, backend, buyers.shop, TOMATOES)
  await payOption(page, '余额支付(1280.00)').tap()
  await expectPayable(page, payable)
  await button(page, '提交订单').tap()
  await expect(page.locator('.wd-popup .price')).toHaveText(`¥${(payable / 100).toFixed(2)}`)

  const keys = page.locator('.keys input')
  await expect(keys).toHaveAttribute('inputmode', 'numeric')
  await keys.fill('1234')
  await button(page, '确定支付').tap()
  await expect(page.locator('uni-toast')).toHaveText('请输入支付密码')
  await keys.fill('123456')
  await expect(page.locator('.wd-password-input__mask:visible')).toHaveCount(6)
  await button(page, '确定支付').tap()
  await expect(page.locator('uni-modal')).toContainText('支付密码错误')
  await page.getByText('知道了').tap()

  await keys.fill(PAY_PASSWORD)
  await keys.blur()
  await doubleTap(page, '确定支付')
  await expectOnePaidOrder(page, backend, payable, 5)
  expect(await backend.calls('addOrder')).toHaveLength(2)
  expect(before - account.balance).toBe(payable)
})

test('a shop on account period pays later, without coupons', async ({ page, backend }) => {
  const payable = 12800 + owedBy(backend, buyers.billShop)
  await checkOut(page, backend, buyers.billShop, { 普罗旺斯西红柿: 40 })
  await expectPayable(page, payable)
  await payOption(page, '微信支付').tap()
  await expectPayable(page, payable - 500)

  // The coupons that this tap asks for arrive when the bill has been chosen again.
  await backend.trouble({ name: 'coupons_send_record_list', delay: 500 })
  const late = page.waitForResponse(/coupons_send_record\/appPage\?/)
  await payOption(page, '支付宝支付').tap()
  await payOption(page, '账单支付').tap()
  await late
  await expectPayable(page, payable)
  await expect(button(page, '找他人代付')).toHaveCount(0)

  await button(page, '提交订单').tap()
  await expect(page.getByText('先用后付告知')).toBeVisible()
  await doubleTap(page, '确定下单')
  await expectOnePaidOrder(page, backend, payable, 9)
  expect(await backend.calls('addOrder')).toMatchObject([{ bookForm: 9, discountAddDto: [] }])
})

test('an enterprise pays on account, for the time that the page shows', async ({ page, backend }) => {
  const payable = 12800 - 500 + owedBy(backend, buyers.enterprise)
  await checkOut(page, backend, buyers.enterprise, { 普罗旺斯西红柿: 40 })
  await page.goto(`/#/pages/cartPack/sureOrder?isSelectDate=false&sendDate=${encodeURIComponent('预计次日14:00-18:00可送达')}`)
  await expect(row(page, '送达时间')).toContainText('14:00-18:00')
  await expect(button(page, '找他人代付')).toBeVisible()
  await payOption(page, '账期支付').tap()
  await expect(button(page, '找他人代付')).toHaveCount(0)
  await expectPayable(page, payable)
  await button(page, '提交订单').tap()
  await expectOnePaidOrder(page, backend, payable, 8)
  expect(await backend.calls('booking')).toMatchObject([{ deliveryAddDto: { payTypeName: '账期支付', beginTime: 14 * 3600, endTime: 18 * 3600 } }])
})

test('a shop buyer who has switched to the personal role orders and pays as that', async ({ page, backend }) => {
  const herself = { ...buyers.shop, roleCode: 3, relationCode: 'U13800000002' }
  backend.world.addresses.set(herself.relationCode, backend.world.addresses.get(buyers.personal.relationCode)!)
  fillCart(backend, herself, TOMATOES)
  await checkOut(page, backend, buyers.shop, { 普罗旺斯西红柿: 40 })
  await expect(row(page, '平台券')).toContainText('-5.00元')
  await page.goto('/#/pages/order/order')
  await page.locator('.nav-bar .u-chip:not(.chosen)').tap()
  await page.goto('/#/pages/cart/cart')
  await settle(page, TOMATOES)

  await payOption(page, '支付宝支付').tap()
  await expectPayable(page, PERSONAL)
  await button(page, '提交订单').tap()
  await cashier(page, '支付')
  await expectOnePaidOrder(page, backend, PERSONAL, 2)
  expect(await backend.calls('addOrder')).toMatchObject([{ roleCode: 3, relationCode: '', isSwitch: 'B' }])
  expect(cashierOf(backend.world).paid).toMatchObject([{ amount: PERSONAL }])
})

test('an order that was created for a friend, or whose payment could not start, is paid and not created again', async ({ page, backend }) => {
  const payable = 3840 + FEE + owedBy(backend, buyers.shop)
  await checkOut(page, backend, buyers.shop, TOMATOES)
  await expectPayable(page, payable)
  await doubleTap(page, '找他人代付')
  await expect(page.locator('.wd-popup')).toContainText(`代付金额 ¥${(payable / 100).toFixed(2)}`)
  await page.getByLabel('关闭').tap()
  await expect(page.locator('.pay-option')).toHaveText(['微信支付', '支付宝支付'])

  await backend.trouble({ name: 'payBook', body: { code: 500, desc: '支付通道繁忙' } })
  await button(page, '提交订单').tap()
  await expect(page.getByText('支付通道繁忙')).toBeVisible()
  await payOption(page, '支付宝支付').tap()
  await button(page, '提交订单').tap()
  await cashier(page, '支付')
  await expectOnePaidOrder(page, backend, payable, 2)
  expect(await backend.calls('addOrder')).toHaveLength(1)
})

test('a cancelled payment is made up for from the order tab', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, TOMATOES)
  await expectPayable(page, PERSONAL)
  await button(page, '提交订单').tap()
  await cashier(page, '取消')
  await page.getByText('支付结果：支付失败').waitFor()
  await expect(page).toHaveURL(/order\/order$/)
  await expect(page.locator('.fab:visible')).toHaveText('')

  await button(page, '去支付').first().tap()
  await expect(page.locator('.due.u-card')).toContainText('28.60元')
  await doubleTap(page, '立即支付')
  await cashier(page, '支付')
  await expectOnePaidOrder(page, backend, PERSONAL, 1)
  expect(await backend.calls('payBook')).toHaveLength(2)
})

test('a payment that the backend hears of late is being confirmed, never failed, and is not made again unawares', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, TOMATOES)
  // The payment service takes the money, and tells nobody.
  await backend.trouble({ name: 'demoPay', body: { code: 0 } })
  await page.clock.install()
  await button(page, '提交订单').tap()
  await cashier(page, '支付')
  await expect(page.getByText('正在生成订单，请稍等...')).toBeVisible()
  await page.clock.runFor(11_000)
  await expect(page.locator('uni-page-body:visible')).toContainText(/支付结果确认中.*请勿重复支付.*支付结果：确认中/)
  await expect.poll(() => backend.calls('getFindBookInfoState')).toHaveLength(4)

  await button(page, '查看订单').tap()
  await button(page, '去支付').first().tap()
  await button(page, '立即支付').tap()
  await expect(page.locator('uni-modal')).toContainText('您刚才已经付过款')
  await page.locator('uni-modal').getByText('取消').tap()
  expect(await backend.calls('payBook')).toHaveLength(1)
})

test('a make-up amount: a failed payment can be tried again, a paid one brings a red envelope; a link without digits pays nothing', async ({ page, backend }) => {
  const order = ordersOfBuyer(backend.world, buyers.shop).find(({ lines }) => lines[0].adjustment?.type === '1' && lines[0].adjustment.status === 1)!
  await loginAs(page, buyers.shop.mobile)
  await page.goto(`/#/pages/order/pay?type=1&bookCode=${order.bookCode}&bookPrice=1e3`)
  await button(page, '立即支付').tap()
  await expect(page.getByText('支付信息有误')).toBeVisible()

  await page.goto('/demo/blank')
  await page.goto('/#/pages/order/order?state=33')
  await button(page, '去补款').tap()
  await expect(page.locator('.due')).toContainText(`${(owedBy(backend, buyers.shop) / 100).toFixed(2)}元`)
  await button(page, '立即支付').tap()
  await cashier(page, '支付失败')
  await payOption(page, '支付宝支付').tap()
  await button(page, '立即支付').tap()
  await cashier(page, '支付')
  await button(page, '领取红包').tap()
  expect(await backend.calls('callBackBook')).toMatchObject([{ payStyle: 1, interfaceType: 32 }, { payStyle: 2, interfaceType: 22 }])
  expect(owedBy(backend, buyers.shop)).toBe(0)

  const envelope = page.locator('.red-envelope')
  await envelope.tap()
  await backend.trouble({ name: 'red_envelope_add', status: 500 })
  await page.getByText('￥2.5').tap()
  await agree(page, '知道了')
  await expect(page.locator('uni-modal')).toBeHidden()
  await page.touchscreen.tap(10, 10)
  await expect(envelope).toBeHidden()
  await button(page, '领取红包').tap()
  await envelope.tap()
  await expect(button(page, '去使用').first()).toBeVisible()
})

test('without an answer the wait page asks four times and then says that the order exists', async ({ page, backend }) => {
  await backend.trouble({ name: 'getFindBookInfoState', times: 2, body: { code: 0, data: null } })
  await backend.trouble({ name: 'getFindBookInfoState', times: 9, body: { code: 0 } })
  await loginAs(page, buyers.shop.mobile)
  await page.clock.install()
  await page.goto('/#/pages/cartPack/waitPay?payType=2&bookCode=B1&bookPrice=1250')
  await expect(page.getByText('正在生成订单，请稍等...')).toBeVisible()
  await page.clock.runFor(11_000)
  await expect(page.locator('uni-page-body')).toContainText(/订单已生成.*¥12\.5.*支付宝支付.*支付失败/)
  await expect.poll(() => backend.calls('getFindBookInfoState')).toHaveLength(4)
})
