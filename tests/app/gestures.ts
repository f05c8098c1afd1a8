/** What a user does and sees on any screen. */
import type { FileChooser, Locator, Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { expect } from '@playwright/test'
import { sleep } from '../../src/models/common/throttle'

type Within = Page | Locator

export const button = (within: Within, text: string) => within.locator('uni-button:visible', { hasText: text })

/** Taps the first button with just this text, once it is no longer busy. A tap on the text alone doesn't reach a button of the UI library. */
export function press(within: Within, text: string) {
  const first = within.locator('.wd-button').filter({ hasText: new RegExp(`^\\s*${text}\\s*$`), visible: true }).first()
  return first.locator(':scope:not(.is-loading)').click()
}

/** Lays a finger on something, and lifts it when the work is done. */
export async function touch(target: Locator, work: (moveTo: (x: number, y: number) => Promise<unknown>) => Promise<unknown>) {
  const page = target.page()
  const cdp = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number, y: number }[]) => cdp.send('Input.dispatchTouchEvent', { type, touchPoints })
  const { x, y, width, height } = (await target.boundingBox())!
  await send('touchStart', { x: x + width / 2, y: y + height / 2 })
  await work((x, y) => send('touchMove', { x, y }))
  // Lifted in full swing, the finger would set the page going, and the next tap would only stop it.
  await sleep(100)
  await send('touchEnd')
}

/** Taps the same place again and again until its sheet is gone, as impatient fingers do. */
export async function hammer(target: Locator) {
  // Waits until the sheet has reached its place.
  await target.click({ trial: true })
  await target.evaluate(element => new Promise<void>((resolve) => {
    (document.activeElement as HTMLElement | null)?.blur()
    const { x, y, width, height } = element.getBoundingClientRect()
    const timer = setInterval(() => {
      const hit = document.elementFromPoint(x + width / 2, y + height / 2) as HTMLElement | null
      // The page below is not meant.
      if (!hit?.closest('.wd-popup, .wd-overlay')) {
        clearInterval(timer)
        return resolve()
      }
      hit.click()
    }, 10)
  }))
}

/** Picks a place on the demo's map, until the form shows it: a tap on a list that is still rising may be lost. */
export async function pickPlace(shownIn: Locator, name = '人民广场') {
  const place = shownIn.page().locator('.uni-actionsheet').getByText(name, { exact: true })
  await place.tap()
  await expect(async () => {
    if (!(await shownIn.textContent())?.includes(name))
      await place.tap({ timeout: 1000 })
    await expect(shownIn).toContainText(name, { timeout: 1000 })
  }).toPass()
}

/** Puts the whole app into the background or fetches it back, in the order given. */
export function switchApp(page: Page, ...states: ('hidden' | 'visible')[]) {
  return page.evaluate((states) => {
    for (const state of states) {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: state })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  }, states)
}

/** Leaves the app for a moment, as a call or a photo does. */
export const takeCall = (page: Page) => switchApp(page, 'hidden', 'visible')

/** Answers the system's dialog. */
export const agree = (page: Page, text = '确定') => page.locator('uni-modal').getByText(text, { exact: true }).click()
export const told = (page: Page, text: string) => expect(page.locator('uni-toast')).toContainText(text)

export const cards = (page: Page) => page.locator('.record:visible')
/** The topmost open sheet; with a text, the topmost that holds it. */
export const topSheet = (page: Page, text?: string) => page.locator('.wd-popup:visible', { hasText: text }).last()

export const formRow = (within: Within, label: string) => within.locator('.form-row').filter({ hasText: new RegExp(`^\\s*${label}`) })
export const field = (within: Within, label: string) => formRow(within, label).locator('input, textarea')

export async function pickDay(page: Page, day: Locator) {
  await day.click()
  await press(topSheet(page, '选择日期'), '确定')
  await expect(topSheet(page, '选择日期')).toBeHidden()
}

/** As if the user had granted these permissions earlier. */
export function allow(page: Page, ...permissions: string[]) {
  const data = Object.fromEntries(permissions.map(name => [name, 1]))
  return page.evaluate(text => localStorage.setItem('permissionAnswers', text), JSON.stringify({ type: 'object', data }))
}

const PIXEL = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64')
export const picture = (name = 'proof.png') => ({ name, mimeType: 'image/png', buffer: PIXEL })

type Files = Parameters<FileChooser['setFiles']>[0]

/** Taps these one after the other, which opens the album, and picks the files there. */
export async function pickFiles(taps: Locator[], files: Files = picture()) {
  const chooser = taps[0].page().waitForEvent('filechooser')
  for (const target of taps)
    await target.click()
  await (await chooser).setFiles(files)
}

/** Adds pictures to a field that offers camera and album. */
export async function addPicture(page: Page, within: Within = page, files?: Files) {
  await allow(page, 'READ_EXTERNAL_STORAGE')
  await pickFiles([within.locator('.wd-upload__evoke, .wd-upload__evoke-slot').first(), page.getByText('从相册选择')], files)
}
