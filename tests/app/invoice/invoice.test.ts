import type { Page } from '@playwright/test'
import { invoiceableOrders, invoicesOf } from '../../../demo/areas/invoice/world'
import { byMonth, totalOf } from '../../../demo/areas/order/world'
import { yuanText } from '../../../src/models/common/money'
import { cards, press, told, topSheet } from '../gestures'
import { SHOP_USER } from '../order/support'
import { expect, loginAs, test } from '../support'

const field = (page: Page, label: string) => page.locator('.form-row', { hasText: label })

test.beforeEach(async ({ page }) => {
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/invoice/index')
})

test('a shop asks for an invoice over a month with a new company title', async ({ page, backend }) => {
  const [, orders] = byMonth(invoiceableOrders(backend.world, 'R0001'))[1]
  const amount = yuanText(totalOf(orders))
  await press(page, '立即开票')
  await press(page, '下一步')
  await told(page, '请选择开票订单!')
  await page.locator('.month .tick-box').nth(1).click()
  await expect(page.getByText('已选金额')).toContainText(amount)

  // The personal title arrives after the switch, and must not become the company's.
  await backend.trouble({ name: 'openInvoicePlus_findInfoByParam', delay: 800 })
  const lateTitle = page.waitForResponse(/findInfoByParam.*upType=1/)
  await press(page, '下一步')
  await page.getByText('企业', { exact: true }).click()
  await lateTitle
  await field(page, '企业名称').locator('input').fill('李姐餐饮有限公司')
  await press(page, '保存')
  await expect(field(page, '纳税人识别号')).toContainText('请输入纳税人识别号')
  await field(page, '纳税人识别号').locator('input').fill('91520100')
  await expect(field(page, '纳税人识别号')).not.toContainText('请输入纳税人识别号')
  await press(page, '保存')
  await topSheet(page).getByLabel('关闭').click()
  await press(page, '保存')
  await expect(topSheet(page)).toContainText(amount)
  await press(page, '确认开票')
  await press(page, '确认')

  await expect(cards(page).first()).toContainText(new RegExp(`${amount}.*待开票.*李姐餐饮有限公司`))
  const { titles, applications } = invoicesOf(backend.world)
  expect(applications[0].orders).toEqual(orders)
  expect(titles.filter(({ owner }) => owner === 'R0001').map(({ title }) => title.name)).toEqual(['李红梅', '李姐餐饮有限公司'])
})

test('whoever goes back from a sent application is not offered its orders again', async ({ page }) => {
  await press(page, '立即开票')
  await page.locator('.month .tick-box').nth(1).click()
  await press(page, '下一步')
  await press(page, '保存')
  await press(page, '确认开票')
  await page.getByText('已收到您的开票申请').waitFor()
  await page.goBack()
  await expect(page.getByText('已选金额')).toContainText('0元')
  await press(page, '下一步')
  await told(page, '请选择开票订单!')
})

test('an issued invoice is saved only with the permission', async ({ page, backend }) => {
  await page.getByText('开票状态').click()
  await topSheet(page).getByText('已完成').click()
  await expect(cards(page)).toHaveCount(2)
  expect((await backend.calls('openInvoicePlus_finAppPageList')).map(({ search }) => search.state)).toEqual([undefined, 2])

  await press(page, '下载发票')
  await page.getByText('拒绝', { exact: true }).click()
  await told(page, '保存失败')

  await cards(page).first().getByText('发票金额').click()
  await expect(topSheet(page)).toContainText('139****0020')
  const download = page.waitForEvent('download')
  await press(topSheet(page), '下载发票')
  await page.getByText('允许', { exact: true }).click()
  await download
  await told(page, '已保存1张发票')
})
