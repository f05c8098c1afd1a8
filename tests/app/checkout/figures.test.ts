import type { Page } from '@playwright/test'
import type { Trouble } from '../../../demo/server'
import dayjs from 'dayjs'
import { memberDeliveriesOf } from '../../../demo/areas/checkout/terms'
import { button, told, topSheet } from '../gestures'
import { expect, rest, test } from '../support'
import { buyers, cashier, checkOut, expectPayable, owedBy, payOption, placedOrders, row } from './support'

const TOMATOES = { 普罗旺斯西红柿: 12 }
const CABBAGES = { 圆包菜: 10 }
const FAILURE = { code: 500, desc: '系统繁忙' }
const CHANGED = '订单金额已更新，请核对后再次提交'

const day = (ahead: number) => dayjs().add(ahead, 'day').format('YYYY-MM-DD')

test('a tap before the fee is known waits for it, and orders once the buyer has seen it', async ({ page, backend }) => {
  const letGo = await backend.hold('findDeliveryFee')
  const atRest = checkOut(page, backend, buyers.shop, TOMATOES)
  await page.getByText('请确认订单信息').waitFor()
  await expect(row(page, '配送费')).toContainText('待确认')
  await button(page, '提交订单').tap()
  await expect(button(page, '提交订单')).toHaveClass(/is-loading/)
  letGo()
  await told(page, CHANGED)
  await atRest
  expect(await backend.calls('addOrder')).toEqual([])

  await expectPayable(page, 3840 + 800 + owedBy(backend, buyers.shop))
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryPrice: 800 }])
})

interface Failure {
  buyer: 'shop' | 'personal'
  name: Trouble['name']
  /** What the page shows too much; without a number, the debts are missing. */
  excess?: number
  failedRow?: string
  tomatoes?: number
}

const failures: Failure[] = [
  { buyer: 'shop', name: 'findBigBookPriceAndAreaCode', excess: 800 },
  { buyer: 'shop', name: 'getWaitBookProductAdjustedList' },
  { buyer: 'personal', name: 'myCouponPage', excess: 300, failedRow: '优惠券' },
  { buyer: 'personal', name: 'getPointsAccount', excess: 1280, failedRow: '积分抵扣' },
  { buyer: 'personal', name: 'member_equity_findListByParam', excess: 600, tomatoes: 12 },
]
for (const { buyer, name, excess, failedRow, tomatoes = 40 } of failures) {
  test(`what a ${buyer} buyer saves or owes by ${name} is asked for again when it failed`, async ({ page, backend }) => {
    memberDeliveriesOf(backend.world).set(buyers.personal.relationCode, 1)
    const debts = owedBy(backend, buyers[buyer])
    const payable = 320 * tomatoes + (buyer === 'shop' ? debts - 500 : -300 - 1280)
    await backend.trouble({ name, body: FAILURE })
    await checkOut(page, backend, buyers[buyer], { 普罗旺斯西红柿: tomatoes })
    await expectPayable(page, payable + (excess ?? -debts))
    if (failedRow)
      await expect(row(page, failedRow)).toContainText('加载失败，点击重试')
    await button(page, '提交订单').tap()
    await told(page, CHANGED)
    await expectPayable(page, payable)
    await button(page, '提交订单').tap()
    await expect.poll(() => placedOrders(backend)).toMatchObject([{ bookPrice: payable }])
  })
}

test('who has no coupons, debts or balance orders with one tap, which waits for no balance', async ({ page, backend }) => {
  for (const name of ['coupons_send_record_list', 'coupons_send_record_appPageFromSupplier', 'getWaitBookProductAdjustedList'] as const)
    await backend.trouble({ name, times: Infinity, body: { code: 0, data: null } })
  const letGo = await backend.hold('getRestAccount')
  const atRest = checkOut(page, backend, buyers.shop, TOMATOES)
  await expectPayable(page, 3840 + 800)
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend), { timeout: 5000 }).toHaveLength(1)
  letGo()
  await atRest
})

for (const [buyer, shown] of [['shop', '预计次日'], ['personal', dayjs().add(1, 'day').format('MM月DD日')]] as const) {
  test(`after midnight a ${buyer} buyer is told of the new day before it is ordered`, async ({ page, backend }) => {
    await page.clock.install({ time: dayjs().endOf('day').subtract(5, 'minute').toDate() })
    await checkOut(page, backend, buyers[buyer], TOMATOES)
    await page.locator('.delivery-time').getByText('送达时间').tap()
    await expect(row(page, '送达时间')).toContainText(shown)
    // A call that is under way would run out of time.
    await rest(page)
    await page.clock.fastForward('10:00')
    await button(page, '提交订单').tap()
    await told(page, `送达日期已变为${dayjs().add(2, 'day').format('MM月DD日')}`)
    expect(await backend.calls('addOrder')).toEqual([])
    await button(page, '提交订单').tap()
    await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate: day(2) }])
  })
}

test('in the evening nothing is ordered for the afternoon that the page promised in the morning', async ({ page, backend }) => {
  const morning = dayjs().add(1, 'day').hour(9).valueOf()
  backend.world.setClock(morning)
  await page.clock.install({ time: morning })
  await checkOut(page, backend, buyers.shop, TOMATOES)
  await expect(row(page, '送达时间')).toContainText('预计今日14:00-18:00')
  await page.clock.fastForward('10:00:00')
  await button(page, '提交订单').tap()
  await told(page, '送达时间已不能预订，请返回重新结算')
  expect(await backend.calls('addOrder')).toEqual([])
})

test('stock-out choices and days that failed are asked for again by the tap, which goes on', async ({ page, backend }) => {
  for (const name of ['set_stockout', 'set_send_time', 'storageCalLogisticsFee'] as const)
    await backend.trouble({ name, body: FAILURE })
  await checkOut(page, backend, buyers.personal, TOMATOES)
  await expect(row(page, '送达时间')).toHaveCount(0)
  await button(page, '提交订单').tap()
  await cashier(page, '支付')
  expect(placedOrders(backend)).toMatchObject([{ deliveryDate: day(1), lackGoodName: '电话沟通', deliveryPrice: 0 }])
})

test('what fails again is told: without the fee the next tap orders, without the stock-out choices it asks again', async ({ page, backend }) => {
  await backend.trouble({ name: 'findDeliveryFee', times: Infinity, body: FAILURE })
  await backend.trouble({ name: 'set_stockout', times: 2, body: FAILURE })
  await checkOut(page, backend, buyers.shop, TOMATOES)
  await button(page, '提交订单').tap()
  await told(page, '订单信息加载失败，请再次提交')
  await button(page, '提交订单').tap()
  await told(page, '配送费或优惠获取失败，请核对金额后再次提交')
  expect(await backend.calls('addOrder')).toEqual([])
  await button(page, '提交订单').tap()
  await expect.poll(() => backend.calls('addOrder')).toMatchObject([{ deliveryAddDto: { lackGoodName: '电话沟通' } }])
})

test('a shop orders also while the backend offers no stock-out choices', async ({ page, backend }) => {
  await backend.trouble({ name: 'set_stockout', times: Infinity, body: { code: 0, data: null } })
  await checkOut(page, backend, buyers.shop, TOMATOES)
  await expect(row(page, '如遇缺货')).toHaveCount(0)
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toHaveLength(1)
})

test('a tap on the balance waits for its record, and the order for both', async ({ page, backend }) => {
  const letGo = await backend.hold('getRestAccount')
  const atRest = checkOut(page, backend, buyers.shop, TOMATOES)
  await expectPayable(page, 3840 + 800 + owedBy(backend, buyers.shop))
  await payOption(page, '余额支付').tap()
  await button(page, '提交订单').tap()
  letGo()
  await atRest
  await expect(page.getByText('请输入支付密码')).toBeVisible()
})

test('a sheet whose answer came late does not meet the buyer who has been elsewhere meanwhile', async ({ page, backend }) => {
  const letGo = await backend.hold('getPointsAccount')
  const atRest = checkOut(page, backend, buyers.personal, TOMATOES)
  await row(page, '积分抵扣').tap()
  await row(page, '买家留言').tap()
  await expect(page.locator('textarea')).toBeVisible()
  letGo()
  await atRest
  await page.goBack()
  await expect(row(page, '积分抵扣')).toContainText('-12.80元')
  await expect(topSheet(page, '积分抵扣')).toBeHidden()
})

test('next-day goods of a shop are ordered only for a time that the buyer has confirmed', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.shop, CABBAGES)
  await button(page, '选择送达时间').tap()
  await topSheet(page, '送达时间').getByLabel('关闭').tap()
  await button(page, '提交订单').tap()
  await told(page, '请选择送达时间')
  await row(page, '送达时间').tap()
  await button(page, '确定').tap()
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate: day(2), deliveryPrice: 800 }])
})

test('next-day goods of a person keep their confirmed day after a look at the goods, and have no instant delivery', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, CABBAGES)
  await button(page, '选择送达时间').tap()
  await page.locator('.send-day').last().tap()
  await button(page, '确定').tap()
  await page.locator('.goods-strip').tap()
  await page.goBack()
  await rest(page)
  await expect(page.getByText('即刻配送', { exact: true })).toHaveCount(0)
  await button(page, '提交订单').tap()
  await expect.poll(() => placedOrders(backend)).toMatchObject([{ deliveryDate: day(3), deliveryPrice: 0 }])
})

const choices = [
  { buyer: 'shop', goods: CABBAGES, start: (page: Page) => button(page, '选择送达时间') },
  { buyer: 'personal', goods: TOMATOES, start: (page: Page) => row(page, '送达时间') },
] as const
for (const { buyer, goods, start } of choices) {
  test(`a time that a ${buyer} buyer has chosen, and that passes while the page is open, has to be chosen anew`, async ({ page, backend }) => {
    await page.clock.install()
    await checkOut(page, backend, buyers[buyer], goods)
    await start(page).tap()
    await button(page, '确定').tap()
    await expect(row(page, '送达时间')).toContainText('05:00-09:00')
    await page.clock.fastForward(3 * 24 * 3_600_000)
    await expect(row(page, '送达时间')).toContainText('请选择')
    await button(page, '提交订单').tap()
    await told(page, '请选择送达时间')
  })
}

const unseen = [
  { what: 'address', name: 'restaurant_receive', offers: false, order: { receiveGoodAddDto: { receiveAdress: '中华南路50号-A座-1203' } } },
  { what: 'free instant delivery', name: 'storageCalLogisticsFee', offers: true, order: { storageCode: 'ZTD001', deliveryPrice: 0 } },
] as const
for (const { what, name, offers, order } of unseen) {
  test(`a tap before the ${what} shows orders only once the buyer has seen it`, async ({ page, backend }) => {
    if (!offers)
      await backend.trouble({ name: 'storageCalLogisticsFee', times: Infinity, body: { code: 0, data: null } })
    const letGo = await backend.hold(name)
    const atRest = checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 40 })
    await expect(row(page, '送达时间')).toContainText('05:00-09:00')
    await button(page, '提交订单').tap()
    letGo()
    await told(page, '配送信息已更新，请核对后再次提交')
    await atRest
    expect(await backend.calls('addOrder')).toEqual([])
    await button(page, '提交订单').tap()
    await expect.poll(() => backend.calls('addOrder')).toMatchObject([order])
  })
}

test('the fee counts the coupon, however late that comes; declined instant delivery and points stay declined', async ({ page, backend }) => {
  await backend.trouble({ name: 'myCouponPage', delay: 1000 })
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 31 })
  await expectPayable(page, 9920 - 300 + 600 - 1280)
  await page.locator('.delivery-time').getByText('送达时间').tap()
  await row(page, '积分抵扣').tap()
  await page.getByText('不使用积分抵扣').tap()
  await page.locator('.goods-strip').tap()
  await page.goBack()
  await rest(page)
  await expectPayable(page, 9920 - 300)
})

test('a coupon that comes only with a tap on a pay type counts for the instant fee too', async ({ page, backend }) => {
  await backend.trouble({ name: 'myCouponPage', body: FAILURE })
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 31 })
  await expectPayable(page, 9920 - 1280)
  await payOption(page, '支付宝支付').tap()
  await expectPayable(page, 9920 - 300 + 600 - 1280)
})

test('an instant fee that failed after another choice of coupon is asked for again by the tap', async ({ page, backend }) => {
  await checkOut(page, backend, buyers.personal, { 普罗旺斯西红柿: 31 })
  await backend.trouble({ name: 'storageCalLogisticsFee', body: FAILURE })
  await row(page, '新人满减券').tap()
  await page.getByText('新人满减券').tap()
  await rest(page)
  await expectPayable(page, 9920 + 600 - 1280)
  await button(page, '提交订单').tap()
  await told(page, CHANGED)
  await expectPayable(page, 9920 - 1280)
})

const answers: [string, Partial<Trouble> | undefined][] = [
  ['is refused one', { body: FAILURE }],
  ['is offered none', { body: { code: 0, data: null } }],
  ['has no position', undefined],
]
for (const [what, trouble] of answers) {
  test(`an instant delivery holds for its address, not for another one that ${what}`, async ({ page, backend }) => {
    const [address] = backend.world.addresses.get(buyers.personal.relationCode)!
    if (!trouble)
      Object.assign(address, { lat: '', lng: '' })
    await checkOut(page, backend, buyers.personal, TOMATOES)
    await expect(row(page, '配送费')).toContainText('6.00元')
    if (trouble)
      await backend.trouble({ name: 'storageCalLogisticsFee', ...trouble })
    await page.getByText('收货地址').tap()
    await page.getByText('世纪城龙泉苑').tap()
    await expect(page.locator('.address')).toContainText('世纪城龙泉苑')
    await rest(page)
    await button(page, '提交订单').tap()
    await expect.poll(() => backend.calls('addOrder')).toMatchObject([{ deliveryPrice: 0, deliveryAddDto: { deliveryDate: day(1) } }])
    expect((await backend.calls('addOrder'))[0].storageCode).toBeUndefined()
  })
}

test('a tap on a pay type leaves the buyer\'s coupons as they are; the bill clears them', async ({ page, backend }) => {
  const reduced = 16000 - 1000 + owedBy(backend, buyers.billShop)
  await checkOut(page, backend, buyers.billShop, { 普罗旺斯西红柿: 25, 小青菜: 25 })
  await payOption(page, '微信支付').tap()
  await rest(page)
  await expectPayable(page, reduced - 500 - 300)
  await row(page, '平台券').tap()
  await page.getByText('蔬菜专享券').tap()
  await row(page, '商家券').tap()
  await button(page, '不使用').tap()
  await payOption(page, '支付宝支付').tap()
  await rest(page)
  await expectPayable(page, reduced - 1500)
  await payOption(page, '账单支付').tap()
  await expectPayable(page, reduced)
  await payOption(page, '微信支付').tap()
  await expectPayable(page, reduced - 500 - 300)
})
