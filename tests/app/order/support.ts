import type { Locator, Page } from '@playwright/test'
import type { Order } from '../../../demo/areas/order/world'
import type { Backend } from '../support'
import { ordersOf } from '../../../demo/areas/order/world'
import { loginAs } from '../support'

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

export function tap(within: Page | Locator, text: string) {
  return within.locator('uni-button', { hasText: text }).click()
}

export function answerDialog(page: Page, text = '确定') {
  return page.locator('uni-modal').getByText(text, { exact: true }).click()
}
