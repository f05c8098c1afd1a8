import type { Page } from '@playwright/test'
import { isOnAccount } from '../../../demo/areas/bill/world'
import { ordersOfBuyer } from '../../../demo/areas/order/world'
import { cashierOf } from '../../../demo/areas/payment/cashier'
import { cashier } from '../checkout/support'
import { agree, press, told, topSheet } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const BILL_PAYER = '13800000012'

const bills = (page: Page) => page.locator('.bill')

/** Opens the bills. Because one is overdue, the page starts with a notice and on the tab of the bills. */
async function openBills(page: Page) {
  await loginAs(page, BILL_PAYER)
  await page.goto('/#/pages/myBill/index')
  await topSheet(page).getByLabel('关闭').click()
  await expect(bills(page).first()).toContainText('待结算')
}

test('a shop makes a bill and pays two at once with Alipay', async ({ page, backend }) => {
  await openBills(page)
  await backend.trouble({ name: 'findRestaurantAccountTotalStaVo', times: 2, body: { code: 500, desc: '系统繁忙' } })
  await page.getByText('账单明细', { exact: true }).click()
  await rest(page)
  await page.getByText('合计加载失败，点击重试').click()
  await expect(page.locator('.totals:visible')).toContainText(/[1-9]\d*单/)
  await page.getByText('全选').click()
  await press(page, '生成账单（[1-9]\\d*）')
  await expect(bills(page).nth(2)).toContainText('已逾期')
  await expect(page.getByText('已生成账单(3)')).toBeVisible()

  for (const n of [0, 2])
    await bills(page).nth(n).locator('.tick-box').click()
  const shown = Number((await page.getByText('合计待结算').locator('.u-price').textContent())!.replace('.', ''))
  await press(page, '去结算（2）')
  await topSheet(page).getByText('支付宝').click()
  await press(topSheet(page), '确定')
  await cashier(page, '支付')

  await told(page, '您已支付成功')
  for (const [n, state] of ['已结算', '待结算', '已结算'].entries())
    await expect(bills(page).nth(n).locator('.state')).toHaveText(state)
  await expect(page.getByText('已生成账单(1)')).toBeVisible()
  expect(cashierOf(backend.world).paid).toMatchObject([{ amount: shown }])
  await press(page, '去结算（0）')
  await told(page, '请勾选账单')
})

test('a cancelled or failed payment is not confirmed; a paid bill is not offered again when the list fails', async ({ page, backend }) => {
  async function payFirst(choice: string) {
    await press(bills(page).first(), '立即支付')
    await press(topSheet(page), '确定')
    await cashier(page, choice)
    await expect(page.locator('.paying')).toBeHidden()
  }
  await openBills(page)
  await payFirst('取消')
  await expect(page.locator('uni-toast')).toBeHidden()
  await payFirst('支付失败')
  await told(page, '支付失败，请稍候重试！')
  expect(await backend.calls('paySuccessChangeSettlement')).toEqual([])

  await expect.poll(() => backend.calls('findFrontPageList')).toHaveLength(2)
  await backend.trouble({ name: 'findFrontPageList', body: { code: 500, desc: '系统繁忙' } })
  await payFirst('支付')
  await expect(bills(page).first()).toContainText('结算中')
  await expect(bills(page).first()).not.toContainText('立即支付')
})

test('a bill whose payment the backend has not heard of is being settled, and confirmed again at each refresh and start of the app', async ({ page, backend }) => {
  await openBills(page)
  await backend.trouble({ name: 'demoPay', body: { code: 0 } })
  await backend.trouble({ name: 'paySuccessChangeSettlement', times: 3, body: { code: 500, desc: '系统繁忙' } })
  await press(bills(page).first(), '立即支付')
  await press(topSheet(page), '确定')
  await cashier(page, '支付')
  await agree(page, '知道了')
  await rest(page)
  await expect(bills(page).first()).toContainText('结算中')
  await expect(bills(page).first()).not.toContainText('立即支付')

  await page.getByText('账单明细', { exact: true }).click()
  await page.getByText('已生成账单').click()
  await expect.poll(() => backend.calls('paySuccessChangeSettlement')).toHaveLength(3)
  await rest(page)
  await page.reload()
  await expect(bills(page).first()).toContainText('结算中')
  await expect.poll(() => backend.calls('paySuccessChangeSettlement')).toHaveLength(4)
  const codes = (await backend.calls('paySuccessChangeSettlement')).map(({ payCode }) => payCode)
  expect(new Set(codes).size).toBe(1)
  expect(await backend.calls('restaurantAccountPay')).toHaveLength(1)
})

test('a sub-shop sees only its own lines, filters them and opens an order', async ({ page, backend }) => {
  backend.world.users.find(({ info }) => info.mobile === BILL_PAYER)!.shops.reverse()
  const own = ordersOfBuyer(backend.world, { roleCode: 2, relationCode: 'R0122' }).filter(isOnAccount)
  await loginAs(page, BILL_PAYER)
  await page.goto('/#/pages/myBill/gateBill')
  const lines = page.locator('.bill-line')
  await expect(lines).toContainText(own.slice(0, 20).map(({ bookCode }) => bookCode))

  await page.getByLabel('筛选').click()
  await topSheet(page).locator('input').first().pressSequentially('.5')
  await topSheet(page).locator('input').first().blur()
  await press(page, '查询')
  await expect.poll(async () => (await backend.calls('findSubAccountPageList')).at(-1)).toMatchObject({ current: 1, size: 20, search: { startPayPrice: '.5' } })

  await lines.first().click()
  await expect(page.getByText('发票须知')).toBeVisible()
  expect(page.url()).toContain(`id=${own[0].id}`)
})
