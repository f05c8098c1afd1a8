import type { Page } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { expect, loginAs, requestsOf, test } from '../support'

const routes: string[] = JSON.parse(readFileSync('src/pages.json', 'utf8')).pages.map(({ path }: { path: string }) => `/${path}`)

const TROUBLES = {
  'answers': undefined,
  'answers null': { code: 0, data: null },
  'answers without a payload': { code: 0 },
  'fails': { code: 500, desc: '服务异常' },
}

for (const route of routes) {
  test(`${route} holds without parameters, whatever the backend does, and for a guest`, async ({ page, backend }) => {
    test.slow()
    await holds(page, route, 'a guest')
    await loginAs(page, route.includes('/supplier/') ? '13800000005' : '13800000002')
    for (const [name, body] of Object.entries(TROUBLES)) {
      await backend.troubleAll(body)
      await holds(page, route, `a backend that ${name}`)
    }
  })
}

async function holds(page: Page, route: string, occasion: string) {
  await page.goto(`/#${route}`)
  await expect.poll(async () => requestsOf(page).size ? 'calls under way' : page.evaluate(flaw), { message: occasion, intervals: [150] }).toBe('')
  await page.goto('/demo/blank')
}

/** What is wrong with the screen; empty when nothing is. */
function flaw(): string {
  const body = document.querySelector<HTMLElement>('uni-page-body')
  // eslint-disable-next-line unicorn/prefer-dom-node-text-content
  const text = body?.innerText.trim() ?? ''
  if (!text && !body?.querySelector('iframe, img, canvas, video') && !document.querySelector('iframe'))
    return 'a blank page'
  if (document.querySelector('uni-toast .uni-loading')?.checkVisibility())
    return 'a loading overlay'
  return /.{0,20}(?:undefined|null|NaN|Invalid Date).{0,20}/.exec(text)?.[0] ?? ''
}
