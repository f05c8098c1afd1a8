import type { Locator, Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { loginAs } from '../support'

const PIXEL = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64')

export async function openAsShop(page: Page, route: string) {
  await loginAs(page, '13800000002')
  await page.evaluate(() => localStorage.setItem('permissionAnswers', JSON.stringify({ type: 'object', data: { READ_EXTERNAL_STORAGE: 1, RECORD_AUDIO: 1 } })))
  await page.goto(`/#${route}`)
}

export const word = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last()

/** Taps what opens the album, and picks these. */
export async function pickPictures(opener: Locator, ...names: string[]) {
  const chooser = opener.page().waitForEvent('filechooser')
  await opener.click()
  await (await chooser).setFiles(names.map(name => ({ name, mimeType: 'image/png', buffer: PIXEL })))
}
