import { agree, button, cards, field, hammer, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, test } from '../support'

const QUOTATIONS = '/pages/supplier/selfOperatedQuotation/selfOperatedQuotation'

test('a price is quoted and withdrawn, and another product declined', async ({ page, backend }) => {
  await openAsSupplier(page, backend, QUOTATIONS)
  await press(cards(page).first(), '报价')
  await press(page, '确认价格无误')
  await told(page, '结算单价必须大于0')
  for (const price of await topSheet(page).locator('input').all())
    await price.fill('2.5')
  await hammer(button(page, '确认价格无误'))
  await expect(cards(page)).toHaveCount(2)
  expect(await backend.calls('supplierBidding')).toHaveLength(1)

  await press(cards(page).first(), '不报')
  await agree(page)
  await expect(cards(page)).toHaveCount(1)

  await page.getByText('已报价', { exact: true }).click()
  await expect(cards(page).first()).toContainText(/待确认.*2\.50元/s)
  await press(cards(page).first(), '撤销报价')
  await expect(cards(page)).toHaveCount(4)
})

test('a chosen supplier raises its quantity and applies to stop', async ({ page, backend }) => {
  await openAsSupplier(page, backend, QUOTATIONS)
  await page.getByText('已报价', { exact: true }).click()
  const chosen = cards(page).nth(1)
  await press(chosen, '改库存')
  await field(page, '增加可用量').first().fill('7')
  await press(topSheet(page), '确定')
  await expect(page.locator('.wd-popup:visible')).toHaveCount(2)
  await hammer(topSheet(page).locator('.wd-button').last())
  expect(await backend.calls('increateAndReduceNormStockCount')).toHaveLength(1)
  await expect(chosen).toContainText(/剩余可用量：\s*\d*7/)

  await press(chosen, '申请终止供货')
  await topSheet(page).locator('textarea').fill('基地停产')
  await press(topSheet(page), '确定')
  await expect(chosen).toContainText(/待审核.*基地停产/s)
  await expect(chosen).not.toContainText('申请终止供货')
})

test('inspections are filtered by state, and a cleared period sends no dates', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/qualityDetail/qualityDetail')
  await expect(cards(page)).toHaveCount(4)
  await page.getByLabel('清除').click()
  await expect(cards(page)).toHaveCount(7)
  await page.getByText('请选择质检状态').click()
  await topSheet(page).getByText('质检异常').click()
  await expect(cards(page)).toHaveCount(3)

  const [first, , last] = await backend.calls('checkTaskInspectionList')
  expect(first).toMatchObject({ startDate: expect.stringMatching(/\d 00:00:00$/), endDate: expect.stringMatching(/\d 23:59:59$/) })
  expect(last).toMatchObject({ supplierId: '501', inspectionState: '2' })
  expect(Object.keys(last).filter(name => name.endsWith('Date'))).toEqual([])
})

test('complaints and their totals follow the filters, a cleared role too', async ({ page, backend }) => {
  const asked = () => backend.calls('findSupplierSaleAndCusStaCountVo')
  await openAsSupplier(page, backend, '/pages/supplier/customerComplaintStatistics/customerComplaintStatistics')
  await expect.poll(asked).toMatchObject([{ roleCode: 2, custCompType: 1, dateType: 1, startTime: expect.stringMatching(/\d 00:00:00$/), currentMonth: '', supplierId: '501' }])

  await page.getByLabel('清除').click()
  await expect.poll(asked).toMatchObject([{}, { roleCode: '', dateType: 1 }])
  await page.getByText('月', { exact: true }).click()
  await expect.poll(asked).toMatchObject([{}, {}, { roleCode: '', dateType: 2, startTime: '', endTime: '', currentMonth: expect.stringMatching(/^\d{4}-\d\d$/) }])
  await expect(cards(page).first()).toContainText('新鲜度不合格')

  await page.getByText('仓后', { exact: true }).click()
  await expect.poll(asked).toMatchObject([{}, {}, {}, { custCompType: 2, performaceState: '' }])
  await expect.poll(async () => (await backend.calls('findSupplierSaleAndCusStaCusDetailListPage')).map(({ search }) => search)).toEqual(await asked())
})
