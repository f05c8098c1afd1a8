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
