import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { APPROVAL_TAKES } from '../../../demo/areas/supplierMarketing/norms'
import { formRow, press, topSheet } from '../gestures'
import { expect } from '../support'

export const normRows = (page: Page) => page.locator('.norm-row:visible')

export function passApproval({ world }: Backend) {
  world.setClock(world.now() + APPROVAL_TAKES)
}

/** Takes the time at which the wheels start, or one step on with the first wheel. */
export async function confirmTime(page: Page, { later = false } = {}) {
  const wheel = topSheet(page).locator('uni-picker-view-column').first()
  await wheel.hover()
  if (later) {
    const before = await wheel.locator('.wd-picker-view-column__item--active').textContent()
    const { width, height } = (await wheel.boundingBox())!
    await wheel.click({ position: { x: width / 2, y: height / 2 + 40 } })
    await expect(wheel.locator('.wd-picker-view-column__item--active')).not.toHaveText(before!)
  }
  await press(topSheet(page), '确定')
  await expect(page.locator('.wd-popup:visible')).toHaveCount(0)
}

/** From now until a year from now. */
export async function choosePeriod(page: Page) {
  await formRow(page, '活动开始时间').click()
  await confirmTime(page)
  await formRow(page, '活动结束时间').click()
  await confirmTime(page, { later: true })
}

/** Picks the first rows of the picker that this text opens. */
export async function pickFirst(page: Page, opener: string, count = 1) {
  await page.locator('.add-line, .wd-button').filter({ hasText: opener, visible: true }).click()
  await expect(page.getByText('已选商品0件')).toBeVisible()
  for (let n = 0; n < count; n++)
    await normRows(page).nth(n).click()
  await press(page, '确定已选商品')
  await expect(page.getByText('确定已选商品')).toBeHidden()
}
