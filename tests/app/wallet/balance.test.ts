import type { Page } from '@playwright/test'
import { balanceOf } from '../../../demo/areas/payment/accounts'
import { dayOf } from '../../../demo/clock'
import { buyers, cashier, checkOut, payOption, placedOrders } from '../checkout/support'
import { field, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const rows = (page: Page) => page.locator('.badge-row:visible')
const figures = (page: Page) => page.locator('.figure-card:visible')
const amountField = (page: Page) => topSheet(page).locator('input')

async function openRecharge(page: Page) {
  await loginAs(page, buyers.shop.mobile)
  await page.goto('/#/pages/minePack/balance')
  await rest(page)
  await press(page, '充值')
}

test('a main shop recharges by a tier and by a typed amount, and sees the movements', async ({ page, backend }) => {
  await openRecharge(page)
  await expect(figures(page)).toContainText('本月充值：******')
  await amountField(page).fill('600')
  await expect(topSheet(page)).toContainText('赠送：6.00')
  await page.getByText('1000元', { exact: true }).tap()
  await expect(amountField(page)).toHaveValue('')
  await expect(topSheet(page)).not.toContainText('赠送：')
  await press(page, '确定充值')
  await cashier(page, '支付')
  await told(page, '充值成功！')
  await expect(rows(page).first()).toContainText('+15 余额：¥2295.00')

  await press(page, '充值')
  await amountField(page).fill('0.29')
  await expect.poll(() => backend.calls('computeGiftAmount')).toContainEqual({ id: 9, amount: 29 })
  await press(page, '确定充值')
  await cashier(page, '支付')
  await expect(rows(page).first()).toContainText('+0.29')
  expect(await backend.calls('createRechargeOrder')).toMatchObject([{ amount: 100_000, rechargeId: 3, payType: '1' }, { amount: 29, rechargeId: 9 }])

  await page.getByLabel('显示金额').tap()
  await page.reload()
  await expect(figures(page)).toContainText('2,295.29')
  await page.getByText('全部').tap()
  await topSheet(page).getByText('赠送').tap()
  await expect(rows(page)).toHaveCount(1)
  const searches = (await backend.calls('restFindAppPageList')).map(({ search }) => search)
  expect(searches[0]).toEqual({ restaurantCode: 'R0001', yearMonth: dayOf(Date.now()).slice(0, 7) })
})

test('no recharge without its terms, of nothing or too much, and none without a payment', async ({ page, backend }) => {
  // The tap asks again, and fails too.
  await backend.trouble({ name: 'getRechargeConfigAll', times: 2, body: { code: 500, desc: '系统繁忙' } })
  await openRecharge(page)
  await rest(page)
  await expect(amountField(page)).toHaveCount(0)
  await press(topSheet(page), '重新加载')
  await amountField(page).fill('0')
  await told(page, '充值金额必须大于0')
  await press(page, '确定充值')
  await amountField(page).fill('200000')
  await told(page, '充值金额最大100000元')
  await expect(amountField(page)).toHaveValue('100000')
  await press(page, '确定充值')
  await cashier(page, '支付失败')
  await told(page, '支付失败')
  await expect(topSheet(page)).toBeHidden()
  expect(await backend.calls('createRechargeOrder')).toMatchObject([{ amount: 10_000_000 }])
  expect(balanceOf(backend.world, 'R0001').balance).toBe(128_000)
})

test('an order paid with a new password is found among the movements and in the spending', async ({ page, backend }) => {
  await loginAs(page, buyers.shop.mobile)
  await page.goto('/#/pages/minePack/balance')
  await press(page, '设置密码')
  await expect(rows(page).filter({ hasText: '花果园' })).toContainText('设置密码')
  await press(page, '修改密码')
  await field(page, '输入新密码').fill('135790')
  await field(page, '再次输入密码').fill('135790')
  await field(page, '再次输入密码').blur()
  await press(page, '确定修改')
  await told(page, '修改密码成功')

  await checkOut(page, backend, buyers.shop, { 普罗旺斯西红柿: 12 })
  await payOption(page, '余额支付(1280.00)').tap()
  await press(page, '提交订单')
  await page.locator('.keys input').fill('135790')
  await page.locator('.keys input').blur()
  await press(page, '确定支付')
  await expect.poll(() => placedOrders(backend)[0]?.payTime).toBeTruthy()
  const [{ bookPrice, bookTime }] = placedOrders(backend)

  await page.goto('/demo/blank')
  await page.goto('/#/pages/minePack/balance')
  await expect(rows(page).first()).toContainText(`-${bookPrice / 100}`)
  const answer = page.waitForResponse(/findExpenditureMoney/)
  await page.goto('/#/pages/minePack/consumerAnalysis')
  const { data } = await (await answer).json()
  expect(data.everyDay[dayOf(bookTime)]).toBeGreaterThanOrEqual(bookPrice)
  await expect(figures(page)).toContainText(`￥${(data.totalPrice / 100).toFixed(2)}`)
  await expect(page.locator('uni-canvas')).toHaveCount(2)
  await backend.trouble({ name: 'exportSpending', times: 2, status: 503 })
  await page.getByText('导出消费明细').tap()
  await told(page, '下载失败')
  await backend.expire()
  await page.getByText('导出消费明细').tap()
  await expect(page.locator('uni-modal')).toContainText('文件已保存')
})

test('a wallet entry leads to the goods of its order', async ({ page, backend }) => {
  const midMonth = new Date(2026, 4, 20, 12)
  backend.world.setClock(midMonth.getTime())
  await page.clock.setSystemTime(midMonth)
  await loginAs(page, buyers.shop.mobile)
  await page.goto('/#/pages/minePack/wallet')
  await expect(figures(page)).toContainText('36.00')
  await rows(page).filter({ hasText: '订单退款' }).first().tap()
  await expect(figures(page)).toContainText('收入 - 订单退款')
  const [, amount] = /\+([\d.]+)/.exec(await figures(page).textContent() ?? '')!
  await page.locator('.goods-strip').tap()
  await expect(page.locator('.u-foot-bar')).toContainText(`${amount}元`)
  await expect(page.locator('uni-page-body')).not.toContainText(/\*\*|\D0元/)
})
