import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { mailboxOf } from '../../../demo/areas/chat/mailbox'
import { agentOf } from '../../../demo/areas/chat/world'
import { expect, loginAs } from '../support'

export const SHOP_BUYER = '13800000002'

/** Opens the assistant on a new conversation; gives the demo's agent and what IM keeps for the user. */
export async function openAssistant(page: Page, backend: Backend, mobile = SHOP_BUYER, { fromTab = false } = {}) {
  const agent = agentOf(backend.world)
  agent.pace = { first: 50, next: 5 }
  await loginAs(page, mobile)
  await page.goto(fromTab ? '/#/pages/mine/mine' : '/#/pages/chat/vchat')
  if (fromTab)
    await page.getByText('找Orsie').tap()
  await expect(page.getByText('老板，您好！')).toBeVisible()
  const { userCode } = backend.world.users.find(({ info }) => info.mobile === mobile)!.info
  return { agent, mailbox: mailboxOf(backend.world, userCode) }
}

export async function ask(page: Page, text: string) {
  await page.locator('.input-bar textarea').fill(text)
  await expect(page.getByLabel('发送', { exact: true })).toHaveClass(/u-link/)
  await page.getByLabel('发送', { exact: true }).tap()
  await expect(page.locator('.input-bar textarea')).toHaveValue('')
}

/** The assistant's answers, the newest first. */
export const answers = (page: Page) => page.locator('.answer-bubble')

/** For a page's start: makes the browser lay out the whole list, and hold no place in it when it grows, as older iPhones do. */
export function withoutAnchors() {
  const supports: (...rule: string[]) => boolean = CSS.supports.bind(CSS)
  CSS.supports = (...rule: string[]) => rule[0] !== 'overflow-anchor' && supports(...rule)
  addEventListener('DOMContentLoaded', () => document.head.append(Object.assign(document.createElement('style'), { textContent: '* { overflow-anchor: none; content-visibility: visible !important }' })))
}
