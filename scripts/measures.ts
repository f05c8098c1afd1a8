import type { Browser, BrowserContext, Page, Response } from '@playwright/test'
import type { StoreState } from '../src/store'
import { setFlagsFromString } from 'node:v8'
import { gzipSync } from 'node:zlib'
import { build } from 'esbuild'
import { fillAttrData } from '../src/models/print/label'
import { testLabels } from '../src/models/print/testLabels'
import { Phone } from '../tests/phone/shell'
import { seal } from './priceKey'

export interface Start {
  /** The size of scripts and styles, compressed. */
  kilobytes: number
  /** Milliseconds until the first screen shows what it is for; undefined when it never does. */
  first?: number
  /** Milliseconds until a second screen is open. */
  next?: number
}

interface App {
  url: string
  /** The selector of what the first screen is for. */
  first: string
  next: string
  /** What an earlier run has left in storage. */
  storageState?: StorageState
}

type StorageState = Awaited<ReturnType<BrowserContext['storageState']>>

/** Opens an app with nothing cached, then a second screen. */
export async function measureStart(browser: Browser, { url, first, next, storageState }: App): Promise<Start> {
  const page = await openPhone(browser, url, storageState)
  const loaded: Response[] = []
  page.on('response', response => /\.(?:js|css)$/.test(response.url()) && loaded.push(response))
  await page.addInitScript(tellWhenPainted, first)
  const [firstTime] = await Promise.all([painted(page), page.goto('/', { waitUntil: 'commit' })])
  const files = await Promise.all(loaded.map(response => response.body()))
  await comeToRest(page)
  const nextTime = await openScreen(page, next)
  await page.context().close()
  return { kilobytes: files.reduce((sum, file) => sum + gzipSync(file).length, 0) / 1000, first: firstTime, next: nextTime }
}

/** Milliseconds from the start of a phone's logic until its first call leaves. Its first view is ready by then. */
export async function measurePhoneStart(app: string, backend: string, lifeData: Partial<StoreState> = {}): Promise<number> {
  // Otherwise the engine would reuse the code that it compiled in the round before.
  setFlagsFromString('--no-compilation-cache')
  const noViews = { exposeFunction() {}, route() {}, newPage: () => new Promise(() => {}) } as unknown as BrowserContext
  const phone = new Phone(noViews, backend, app)
  await phone.start({ lifeData })
  phone.run('UniServiceJSBridge.subscribeHandler("onWebviewReady", {}, "1")')
  const time = await phone.startTime
  phone.stop()
  return time
}

/** Milliseconds for 100 enciphered prices, in a page that has deciphered none before. */
export async function measureDeciphering(browser: Browser): Promise<number> {
  const key = 'price-key-of-16!'
  const prices = Array.from({ length: 100 }, (_, n) => seal('aes-128-ecb', String(990 + n), key))
  const { outputFiles: [code] } = await build({ entryPoints: ['src/models/common/money.ts'], bundle: true, write: false, format: 'iife', globalName: 'money' })
  const page = await openPhone(browser)
  await page.addScriptTag({ content: code.text })
  const time = await page.evaluate(({ key, prices }) => {
    const { price, setPriceKey } = (window as any).money as typeof import('../src/models/common/money')
    setPriceKey(key)
    const start = performance.now()
    prices.forEach(price)
    return performance.now() - start
  }, { key, prices })
  await page.context().close()
  return time
}

/** Slows the page's processor down to that of a cheap phone. */
export async function slowDown(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
}

/** Scrolls the screen that is open; tells how many frames took over 50 ms. */
export async function measureScrolling(page: Page): Promise<string> {
  const slowFrames = await countSlowFrames(page)
  await page.mouse.move(200, 500)
  for (let turn = 0; turn < 50; turn++) {
    await page.mouse.wheel(0, 400)
    await page.waitForTimeout(80)
  }
  const slow = await slowFrames()
  await page.waitForTimeout(500)
  // A list that doesn't move or shows nothing has no slow frames either.
  const [distance, text] = await page.evaluate(() => [scrollY, document.elementFromPoint(200, 500)?.textContent?.trim()] as const)
  if (!distance || !text)
    return distance ? 'shows nothing' : 'does not scroll'
  return slow
}

/** Reads the assistant's whole history and asks; tells how many frames took over 50 ms from the answer's first words to its last. */
export async function measureStreaming(page: Page, lastWords: string): Promise<string> {
  while (await page.locator('.user-bubble').count() < 100) {
    await page.mouse.move(200, 400)
    await page.mouse.wheel(0, -3000)
    await page.waitForTimeout(200)
  }
  await page.locator('.input-bar textarea').fill('备货建议')
  await page.waitForTimeout(1000)
  await page.getByLabel('发送', { exact: true }).tap()
  const slowFrames = await countSlowFrames(page)
  await page.waitForFunction(words => document.querySelector('.answer-bubble')!.textContent!.includes(words), lastWords, { polling: 500, timeout: 120_000 })
  return slowFrames()
}

/** A screen that is still loading would slow down what is measured next. */
async function comeToRest(page: Page) {
  await page.waitForTimeout(2000)
}

/** Starts counting when the page has come to rest; the returned function tells the count so far. */
async function countSlowFrames(page: Page): Promise<() => Promise<string>> {
  await comeToRest(page)
  await page.evaluate(() => {
    const slow: number[] = (window as any).slowFrames = []
    new PerformanceObserver(list => slow.push(...list.getEntries().map(({ duration }) => duration))).observe({ type: 'long-animation-frame' })
  })
  return async () => {
    const slow = await page.evaluate(() => (window as any).slowFrames as number[])
    return `${slow.length}${slow.length ? `, the longest ${Math.round(Math.max(...slow))} ms` : ''}`
  }
}

export async function openPhone(browser: Browser, baseURL?: string, storageState?: StorageState): Promise<Page> {
  const context = await browser.newContext({ baseURL, storageState, viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true, locale: 'zh-CN' })
  return context.newPage()
}

export async function openScreen(page: Page, route: string): Promise<number | undefined> {
  const painting = painted(page)
  await page.evaluate(tellWhenPainted, `uni-page[data-page="${route.slice(1).split('?')[0]}"] uni-page-body`)
  const start = await page.evaluate((route) => {
    location.hash = route
    return performance.now()
  }, route)
  const end = await painting
  return end && end - start
}

/** Runs in the page and takes the time there: from outside, the answer would come only after all that the page does next. */
function tellWhenPainted(selector: string) {
  new MutationObserver((_, observer) => {
    if (!document.querySelector(selector)?.textContent?.trim())
      return
    observer.disconnect()
    requestAnimationFrame(() => setTimeout(() => console.log('painted', performance.now())))
  }).observe(document, { childList: true, characterData: true, subtree: true })
}

/** The time that `tellWhenPainted` reports; undefined when it reports none. */
function painted(page: Page): Promise<number | undefined> {
  return page.waitForEvent('console', { predicate: message => message.text().startsWith('painted '), timeout: 10_000 })
    .then(message => Number(message.text().split(' ')[1]), () => undefined)
}

/** Milliseconds to build the bytes of 500 labels, the first included: order and attribute labels on every paper size. */
export async function measureLabels(browser: Browser): Promise<number> {
  const { outputFiles: [code] } = await build({ entryPoints: ['src/models/print/templates/index.ts'], bundle: true, write: false, format: 'iife', globalName: 'templates' })
  const labels = testLabels().map(record => ({ ...record, proExtEntities: fillAttrData(record.proExtEntities) }))
  const page = await openPhone(browser)
  await page.addScriptTag({ content: code.text })
  const time = await page.evaluate((labels) => {
    const { getPrintDataByModel } = (window as any).templates as typeof import('../src/models/print/templates')
    const job = { now: new Date(), tracking: false, traceHost: '', gp3120: { count: 0 } }
    const start = performance.now()
    for (let n = 0; n < 500; n++)
      getPrintDataByModel(labels[n % 2], { paperSize: n % 8, isAttr: n % 3 === 0 }, job)
    return performance.now() - start
  }, labels)
  await page.context().close()
  return time
}
