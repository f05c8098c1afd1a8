import { ordersOf } from '../../../demo/areas/order/world'
import { button, pickFiles } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, test } from '../support'
import { connectPrinter, loadPaper, printedLabels, PRINTING } from './support'

const REPORT = 'carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds'

test.describe.configure({ timeout: 120_000 })

test('a line is weighed, its difference reaches the order, and its one label is printed', async ({ page, backend }) => {
  const sheet = page.locator('.wd-popup', { hasText: '重要提醒' })
  const toast = page.locator('uni-toast')
  const save = () => button(sheet, '保存并打印').tap()

  await openAsSupplier(page, backend, '/pages/supplier/weighPrint/weighPrint')
  await page.getByText('展开所有订单').first().tap()
  await button(page, '称重打印').first().tap()
  await expect(toast).toContainText('请先连接蓝牙打印机')
  await connectPrinter(page)
  await button(page, '称重打印').first().tap()

  const field = sheet.locator('input').first()
  await field.fill('99')
  await field.blur()
  await expect(sheet).toContainText('注：实际重量高于上限值，请重新调整')

  const [{ voucherId }] = await backend.calls('carDSCWeightPrint_findWeightPrinterProductDetailList')
  const line = ordersOf(backend.world).flatMap(({ lines }) => lines).find(({ id }) => id === Number(voucherId))!
  const makeUp = Math.round(line.price * 3 / 10)
  await field.fill(`${line.amount},39`)
  await field.blur()
  await expect(sheet).toContainText(new RegExp(`退补金额：\\s*-${(makeUp / 100).toFixed(2)}元`))
  await save()
  await expect(toast).toContainText('请上传称重图片')

  await pickFiles([sheet.locator('.wd-upload__evoke'), page.getByText('从相册选择'), page.getByText('允许', { exact: true })], 'src/static/map/driver.png')
  await expect(sheet.locator('.wd-upload__preview')).toHaveCount(1)
  await save()
  await expect.poll(() => backend.calls('carDSCWeightPrint_updateWeightPrint')).toHaveLength(1)

  await expect.poll(() => backend.calls(REPORT), PRINTING).toMatchObject([{ printCountList: [{ voucherId: line.id, isScatteredRecord: 2 }] }])
  expect(await printedLabels(page)).toEqual([expect.stringContaining(`实重:${line.amount}.3斤`)])
  expect(line.adjustment).toMatchObject({ type: '1', amount: makeUp, quantity: 0.3 })
  await expect(page.locator('.state-tabs')).toContainText('已打印(1)')
})

test('a sample counts as printed only when its label has come out', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/sampleInspect/sampleInspect')
  await connectPrinter(page)
  await loadPaper(page, 0)
  await button(page, '打印标签').first().tap()
  await expect(page.locator('uni-toast')).toContainText('打印机缺纸', PRINTING)
  await page.locator('uni-modal .uni-modal__btn').last().tap()
  expect(await backend.calls('sendQualificationsRecord_updatePrintStatus')).toEqual([])

  await loadPaper(page)
  const answer = await backend.hold('sendQualificationsRecord_updatePrintStatus', 1)
  await button(page, '打印标签').first().tap()
  await expect(button(page, '补打标签')).toBeVisible(PRINTING)
  await button(page, '打印标签').first().tap()
  await expect(page.locator('.state-tabs')).toContainText('待打印(3)', PRINTING)
  await expect(button(page, '补打标签')).toBeVisible()
  answer()
  await expect(page.locator('.state-tabs')).toContainText('待打印(2)')
  expect(await printedLabels(page)).toEqual([expect.stringContaining('500克以上'), expect.stringContaining('300克以上')])

  await page.locator('.state-tabs').getByText('已打印').tap()
  await expect(page.locator('.state-tabs')).toContainText('已打印(5)')
  await expect(button(page, '检测报告')).toHaveCount(1)
  expect(await backend.calls(REPORT)).toEqual([])

  await backend.trouble({ name: 'sendQualificationsRecord_updatePrintStatus', body: { code: 500, desc: '系统繁忙' } })
  await button(page, '补打标签').first().tap()
  await expect(page.locator('uni-modal')).toContainText('已打印的标签未能登记', PRINTING)
  await expect(page.locator('uni-toast')).toBeHidden()
})

test('a product without a barcode of its own prints its product code', async ({ page, backend }) => {
  await openAsSupplier(page, backend, '/pages/supplier/printBarcode/printBarcode')
  await connectPrinter(page)
  const card = page.locator('.record').first()
  const [productCode] = /SP\d+/.exec(await card.textContent() ?? '')!
  await button(card, '打印条码').tap()
  await expect(page.locator('uni-toast')).toContainText('打印成功！', PRINTING)
  expect(await printedLabels(page)).toEqual([expect.stringContaining(productCode)])
})
