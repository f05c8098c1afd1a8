import type { Page } from '@playwright/test'
import { button, formRow } from '../gestures'
import { expect } from '../support'

/** Milliseconds after which a cover lets go of the user. */
export const COVERED = 10_100

export const productRow = (page: Page, name: string) => page.locator('.product', { hasText: name })

export async function reuseTemplate(page: Page, name: string) {
  await page.getByText('按模板建品').click()
  await page.locator('.search-field input').fill(name.slice(0, 2))
  await page.locator('.entry', { hasText: name }).first().click()
  await button(page, '修改复用').click()
  await expect(formRow(page, '产地')).toBeVisible()
}
