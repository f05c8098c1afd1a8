import type { Page } from '@playwright/test'
import { allow } from '../gestures'
import { loginAs } from '../support'

export async function openAsShop(page: Page, route: string) {
  await loginAs(page, '13800000002')
  await allow(page, 'READ_EXTERNAL_STORAGE', 'RECORD_AUDIO')
  await page.goto(`/#${route}`)
}

export const word = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last()
