import { touch } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, storeState, test } from '../support'
import { connectPrinter, dropLink, printedLabels } from './support'

const SLOW = { timeout: 20_000 }

test.beforeEach(({ page, backend }) => openAsSupplier(page, backend, '/pages/supplier/newPrintTag'))

for (const type of ['other', 'GP', 'velmor'] as const) {
  test(`a printer of the type "${type}" is connected and prints the two test labels`, async ({ page, backend }) => {
    await connectPrinter(page, type)
    await page.locator('.connector').getByText('打印测试').tap()
    await expect(page.getByText('关闭弹窗')).toBeVisible(SLOW)
    expect(await printedLabels(page)).toEqual([expect.stringContaining('B99'), expect.stringContaining('C99')])
    expect(await backend.calls('carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds')).toEqual([])

    await page.locator('.demo-tab').tap()
    await expect(page.getByAltText('标签')).toHaveCount(2)
  })
}

test('after a restart the printer is back by itself, and takes a dropped link up again', async ({ page }) => {
  await connectPrinter(page)
  await page.reload()
  await expect(page.locator('.connector')).toContainText('已连接', SLOW)
  await page.locator('.connector').getByText('打印测试').tap()
  await expect(page.getByText('关闭弹窗')).toBeVisible(SLOW)

  await dropLink(page)
  // It stands there only while the printer is linked.
  await expect(page.locator('.demo-tab')).toContainText('2', SLOW)
})

test('a slider of the settings follows the finger, and its value is saved', async ({ page }) => {
  const dialog = page.locator('.wd-popup', { hasText: '设置标签纸尺寸' })
  await page.getByLabel('打印设置').tap()
  for (const name of ['打印间隔', 'MTU']) {
    const setting = dialog.locator('.slider', { hasText: name })
    const { x, y, width } = (await setting.locator('.wd-slider__bar-wrapper').boundingBox())!
    await touch(setting.locator('.wd-slider__button'), async (moveTo) => {
      await moveTo(x + width / 3, y)
      await moveTo(x + width / 2, y)
    })
  }
  await dialog.locator('uni-button', { hasText: '保存设置' }).tap()
  await expect(dialog).toBeHidden()
  const { printParams } = await storeState(page)
  // Half-way between the ends.
  expect(Math.abs(Number(printParams?.printDelayValue) - 104)).toBeLessThan(3)
  expect(Math.abs(Number(printParams?.printMtuValue) - 60)).toBeLessThan(3)
})

test('the settings keep a write size beyond their slider, and a reset keeps the paper size', async ({ page, backend }) => {
  const dialog = page.locator('.wd-popup', { hasText: '设置标签纸尺寸' })
  await expect.poll(() => backend.calls('kelvarversion'), SLOW).not.toEqual([])
  await connectPrinter(page, 'GP')
  await page.getByLabel('打印设置').tap()
  await dialog.locator('uni-button', { hasText: '保存设置' }).tap()
  await expect(dialog).toBeHidden()
  expect(await storeState(page)).toMatchObject({ printPaperSize: 99, printParams: { printMtuValue: 128, printDelayValue: 20, enableControl: true } })

  await page.getByLabel('打印设置').tap()
  await dialog.getByText('60X40', { exact: true }).tap()
  await dialog.locator('uni-button', { hasText: '恢复初始设置' }).tap()
  await page.locator('uni-modal').getByText('确定', { exact: true }).tap()
  await expect(dialog).toBeHidden()
  const { printPaperSize, printParams } = await storeState(page)
  expect([printPaperSize, printParams]).toEqual([6, { printPaperSize: 6, printDivisionPage: false }])
})
