import { cards, press, told, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, rest, test } from '../support'

test('a stock-out is confirmed with the mode that was tapped', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/stockoutSure/stockoutSure')
  await press(cards(page).first(), '平台补采')
  await press(topSheet(page), '确定')
  await press(cards(page).first(), '查看反馈结果')
  await expect(topSheet(page)).toContainText('需要平台安排补采')
  expect(await backend.calls('supplierDeliveryReply_changeRepurchaseMode')).toMatchObject([{ repurchaseMode: '2' }])
})

test('a line that runs out under its dialog sends nothing, and leaves the other lines of its order open', async ({ page, backend }) => {
  const line = (id: number, hours: number) => ({ id, bookCode: '77', handleState: 1, timeoutValue: Date.now() + hours * 3_600_000 })
  await backend.trouble({ name: 'supplierDeliveryReply_findAppStockListPage', times: 2, body: { code: 0, data: { records: [line(1, 51.5), line(2, 0.5)], total: 2 } } })
  await page.clock.install()
  await openAsSupplier(page, backend, '/pages/supplier/stockoutSure/stockoutSure')
  await press(cards(page).last(), '自己送到仓')
  await rest(page)
  await page.clock.fastForward('01:00:00')
  await press(topSheet(page), '确定')

  await told(page, '反馈时间已结束')
  await expect(cards(page).last()).toContainText('已过期')
  await expect(cards(page).first()).toContainText(/待处理.*50时.*自己送到仓/s)
  expect(await backend.calls('supplierDeliveryReply_changeRepurchaseMode')).toEqual([])
})

test('a report of shortage opens into its lines, and loads them again when they have failed', async ({ page, backend }) => {
  await backend.trouble({ name: 'findSDReplyList', body: { code: 500, desc: '系统繁忙' } })
  await openAsSupplier(page, backend, '/pages/supplier/reportBackTask/reportBackTask')
  await expect(page.getByText('必须在23:30前反馈')).toBeVisible()
  await page.getByText('展开').click()
  await page.getByText('加载失败').click()
  await expect(page.getByText('缺货数量：')).toHaveCount(4)

  await page.getByText('回告状态查询').click()
  await topSheet(page).getByText('缺货', { exact: true }).click()
  await expect(cards(page)).toHaveCount(1)
  await page.getByText('展开').click()
  await expect(page.getByText('缺货数量：')).toHaveCount(4)
  expect((await backend.calls('findAppReplySupplierListPage')).at(-1).search)
    .toEqual({ performaceState: '2', reportStatusName: '缺货', startReportTime: '', endReportTime: '', supplierId: '501' })
})
