import type { Locator, Page } from '@playwright/test'
import { expect } from '../support'

export const button = (within: Page | Locator, text: string) => within.locator('uni-button', { hasText: text }).last()

/** The topmost open sheet that holds this text. */
export const sheet = (page: Page, text: string) => page.locator('.wd-popup:visible', { hasText: text }).last()

export const formRow = (within: Page | Locator, label: string) => within.locator('.form-row').filter({ hasText: new RegExp(`^\\s*${label}`) })

export const field = (within: Page | Locator, label: string) => formRow(within, label).locator('input, textarea')

export const productRow = (page: Page, name: string) => page.locator('.product', { hasText: name })

export function told(page: Page, text: string) {
  return expect(page.locator('uni-toast')).toContainText(text)
}

export async function reuseTemplate(page: Page, name: string) {
  await page.getByText('按模板建品').click()
  await page.locator('.wd-search input').fill(name.slice(0, 2))
  await page.locator('.entry', { hasText: name }).first().click()
  await button(page, '修改复用').click()
  await expect(formRow(page, '产地')).toBeVisible()
}
