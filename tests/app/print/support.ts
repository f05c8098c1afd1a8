import type { Page } from '@playwright/test'
import type { PrinterType } from '../../../src/models/print/printer'
import type { Machine } from '../../../src/platform/printer/demo/machine'
import type { Backend } from '../support'
import { printerTypes } from '../../../src/models/print/printer'
import { button } from '../gestures'
import { expect } from '../support'

declare const demoPrinter: Machine

/** A printer of each type. The first two confirm each label, as the demo's settings ask of them. */
const USUAL = { other: 'GP-3120TUC', GP: 'GP-3120', velmor: 'DL-886BW' }

/** Connects the simulated printer through the bar of the open page, as a user does. */
export async function connectPrinter(page: Page, type: PrinterType = 'other', name: string = USUAL[type]) {
  const bar = page.locator('.connector')
  const sheet = page.locator('.wd-popup', { hasText: '搜索蓝牙设备' })
  if (type !== 'other') {
    await bar.getByText(printerTypes.other).tap()
    await page.locator('.uni-actionsheet__cell', { hasText: printerTypes[type] }).tap()
  }
  await bar.getByText('配置蓝牙').tap()
  await sheet.locator('uni-button', { hasText: '搜索蓝牙设备' }).tap()
  await sheet.getByText(name, { exact: true }).tap()
  if (type === 'other') {
    await sheet.getByText('服务2').waitFor()
    await sheet.locator('uni-button', { hasText: '确定' }).tap()
  }
  await expect(bar).toContainText('已连接')
  await expect(sheet).toBeHidden()
}

/** What the simulated printer has printed, oldest first: each label's texts, barcodes and QR contents, one a line. Use it with `expect.poll`. */
export function printedLabels(page: Page): Promise<string[]> {
  return page.evaluate(() => demoPrinter.printed.map(({ marks }) => marks.flatMap(mark => 'content' in mark ? [mark.content] : []).join('\n')))
}

/** Puts in a roll of so many labels; without a number, one that doesn't end. A label without paper is refused after 5 s. */
export function loadPaper(page: Page, labels?: number) {
  return page.evaluate(count => demoPrinter.loadPaper(count), labels)
}

/** Drops the link; the printer can be reached again at once. */
export function dropLink(page: Page) {
  return page.evaluate(() => demoPrinter.dropLink())
}

/** Switches the printer on or off; while it is off, it has no link and can't be reached. */
export function switchPrinter(page: Page, on: boolean) {
  return page.evaluate(state => demoPrinter.power(state), on)
}

/** A label takes about a second; one without paper is refused after five. */
export const PRINTING = { timeout: 45_000 }

export const FETCH = 'carDSCNewPrint_findBatchPrinterBookDetailList'

export async function search(page: Page, text: string) {
  const field = page.locator('.search-field input')
  await field.fill(text)
  await field.press('Enter')
  await expect(page.locator('.print-card')).toHaveText([new RegExp(text)])
}

export const lineOf = (page: Page, bookCode: string) => page.locator('.print-line', { hasText: bookCode })

export async function startBatch(page: Page, backend: Backend) {
  const before = (await backend.calls(FETCH)).length
  await button(page, '批量').tap()
  await expect.poll(() => backend.calls(FETCH)).toHaveLength(before + 1)
}
