import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { barCodeOf, holdingsOf, onRacks } from '../../../demo/areas/warehouse/world'
import { allow, pickFiles, picture, topSheet } from '../gestures'
import { expect, loginAs } from '../support'

export const openTool = (page: Page, tool: string) => page.goto(`/#/pages/shippingOrder/${tool}`)

/** Starts the app as a member of staff, who lands in the zone, and goes on to a tool. */
export async function openAsStaff(page: Page, tool?: string) {
  await loginAs(page, '13800000007')
  await page.goto('/')
  await expect(page.locator('.consignable').first()).toBeVisible({ timeout: 40_000 })
  if (tool)
    await openTool(page, tool)
}

/** The product that lies on three racks: 40 in all, 35 of them available. */
export function firstHolding({ world }: Backend) {
  const [holding] = holdingsOf(world)
  return { holding, barCode: barCodeOf(holding.goods), numbers: () => [holding.available, onRacks(holding)] }
}

export async function scan(page: Page, code: string) {
  await page.getByText('输入其他码').click()
  await page.locator('uni-modal').locator('textarea, input').fill(code)
  await page.locator('uni-modal .uni-modal__btn_primary').click()
}

export async function addPhotos(page: Page, count: number) {
  await allow(page, 'READ_EXTERNAL_STORAGE')
  await pickFiles([topSheet(page).getByText('选择图片'), page.getByText('从相册选择')], Array.from({ length: count }, (_, n) => picture(`${n}.png`)))
}

export const photos = (page: Page) => topSheet(page).locator('.wd-upload__preview')
