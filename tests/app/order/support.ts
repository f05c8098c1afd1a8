import type { Locator, Page } from '@playwright/test'
import type { Order } from '../../../demo/areas/order/world'
import type { Backend } from '../support'
import { ordersOf } from '../../../demo/areas/order/world'
import { pickFiles, press, topSheet } from '../gestures'
import { expect, loginAs } from '../support'

export const SHOP_USER = '13800000002'

/** A buyer's latest order in a state. */
export function latestOrder({ world }: Backend, state: number, relationCode = 'R0001'): Order {
  return ordersOf(world).find(order => order.state === state && order.buyer.relationCode === relationCode)!
}

export async function openOrders(page: Page, state: number | '' = '', mobile = SHOP_USER) {
  await loginAs(page, mobile)
  await page.goto(`/#/pages/order/order?state=${state}`)
}

export function cardOf(page: Page, { bookCode }: Order): Locator {
  return page.locator('.order-card', { hasText: bookCode })
}

export async function addPhoto(row: Locator) {
  await pickFiles([row.locator('.wd-upload__evoke')])
  await expect(row.locator('.wd-upload__preview')).toHaveCount(1)
}

/** Fills in a claim of the first type, or one for missing goods, which needs no photos. */
export async function fillClaim(page: Page, claim: Locator, { missing = false } = {}) {
  await claim.getByText('请选择售后类型').click()
  if (missing) {
    await expect(async () => {
      // The wheel's shade lies over its entries and takes the tap.
      const wheel = topSheet(page).locator('uni-picker-view-column').first()
      const y = await wheel.getByText('未送达').evaluate(entry => entry.getBoundingClientRect().y - entry.closest('uni-picker-view-column')!.getBoundingClientRect().y)
      await wheel.click({ position: { x: 50, y: y + 15 } })
      await expect(topSheet(page)).toContainText('商品缺货', { timeout: 1000 })
    }).toPass()
  }
  await press(topSheet(page), '确定')
  await claim.getByText('请选择售后诉求').click()
  await page.locator('.wd-popup .option', { hasText: '退款' }).click()
  for (const row of missing ? [] : await claim.locator('.photo-row').all())
    await addPhoto(row)
  await claim.locator('textarea').fill('不能用 ')
}
