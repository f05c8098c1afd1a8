/** What a user does and sees on any screen. */
import type { Locator, Page } from '@playwright/test'
import { expect } from '@playwright/test'

type Within = Page | Locator

export const button = (within: Within, text: string) => within.locator('uni-button:visible', { hasText: text })

/** Taps the first button with just this text. The kit's buttons take their taps themselves, not their texts. */
export function press(within: Within, text: string) {
  return within.locator('.wd-button').filter({ hasText: new RegExp(`^\\s*${text}\\s*$`), visible: true }).first().click()
}

/** Answers the system's dialog. */
export const agree = (page: Page, text = '确定') => page.locator('uni-modal').getByText(text, { exact: true }).click()
export const told = (page: Page, text: string) => expect(page.locator('uni-toast')).toContainText(text)

export const cards = (page: Page) => page.locator('.record:visible')
/** The topmost open sheet; with a text, the topmost that holds it. */
export const topSheet = (page: Page, text?: string) => page.locator('.wd-popup:visible', { hasText: text }).last()

export const formRow = (within: Within, label: string) => within.locator('.form-row').filter({ hasText: new RegExp(`^\\s*${label}`) })
export const field = (within: Within, label: string) => formRow(within, label).locator('input, textarea')

/** Picks a day of the open calendar, which tells its sheet by a timer of 50 ms: a longer one in the page comes after it. */
export async function pickDay(page: Page, day: Locator) {
  await day.click()
  await page.evaluate(() => new Promise(resolve => setTimeout(resolve, 100)))
  await press(topSheet(page, '选择日期'), '确定')
  await expect(topSheet(page, '选择日期')).toBeHidden()
}
