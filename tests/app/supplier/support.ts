import type { Locator, Page } from '@playwright/test'
import type { Route } from '../../../src/config/pageTable'
import type { RouteParams } from '../../../src/models/common/route'
import type { Backend } from '../support'
import { supplierById, suppliersOf } from '../../../demo/areas/supplier/world'
import { buildRoute } from '../../../src/models/common/route'
import { expect, loginAs } from '../support'

export const SUPPLIER_MOBILE = '13800000005'

/** Logs the test supplier in and opens a page as the home's menu would. The parameter `id` 502 is its government-side supplier. */
export async function openAsSupplier(page: Page, backend: Backend, route: Route, params: RouteParams = {}) {
  const { loginPassword: _, ...supplier } = supplierById(backend.world, params.id ?? 501)
  suppliersOf(backend.world).inUse.set(SUPPLIER_MOBILE, supplier.id)
  await loginAs(page, SUPPLIER_MOBILE)
  await page.evaluate(data => localStorage.setItem('supplierInfo', JSON.stringify({ type: 'object', data })), supplier)
  await page.goto(`/#${buildRoute(route, { id: supplier.id, areaCode: supplier.areaCode, ...params })}`)
}

/** The kit's buttons take their taps themselves, not their texts. */
export function press(within: Page | Locator, text: string) {
  return within.locator('.wd-button').filter({ hasText: new RegExp(`^\\s*${text}\\s*$`), visible: true }).first().click()
}

export const agree = (page: Page, text = '确定') => page.locator('uni-modal').getByText(text, { exact: true }).click()
export const cards = (page: Page) => page.locator('.record').filter({ visible: true })
export const topSheet = (page: Page) => page.locator('.wd-popup').filter({ visible: true }).last()
export const told = (page: Page, text: string) => expect(page.locator('uni-toast')).toContainText(text)

/** Adds a picture from the album to the form that is open. */
export async function addPicture(page: Page, within: Page | Locator = page, file?: string) {
  await page.evaluate(() => localStorage.setItem('permissionAnswers', JSON.stringify({ type: 'object', data: { READ_EXTERNAL_STORAGE: 1 } })))
  const chooser = page.waitForEvent('filechooser')
  await within.locator('.wd-upload__evoke, .wd-upload__evoke-slot').first().click()
  await page.getByText('从相册选择').click()
  await (await chooser).setFiles(file ?? { name: 'proof.png', mimeType: 'image/png', buffer: await page.screenshot({ clip: { x: 0, y: 0, width: 20, height: 20 } }) })
}
