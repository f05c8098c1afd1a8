import { readFileSync } from 'node:fs'
import { chunks } from '../../src/models/common/lists'
import { expect, sessionOf, test } from './support'

const routes: string[] = JSON.parse(readFileSync('src/pages.json', 'utf8')).pages.map(({ path }: { path: string }) => `/${path}`)
const visitors = [
  { mobile: '13800000005', routes: routes.filter(route => route.includes('/supplier/')), query: '?id=501&areaCode=520100' },
  { mobile: '13800000002', routes: routes.filter(route => !route.includes('/supplier/')), query: '' },
]

for (const { mobile, routes, query } of visitors) {
  for (const some of chunks(routes, 12)) {
    test(`pages open without an exception, from ${some[0]} on`, async ({ phone, request }) => {
      test.slow()
      await phone.start({ lifeData: await sessionOf(request, mobile) })
      await expect((await phone.view()).locator('.product-card').first()).toBeVisible()
      await phone.rest()
      for (const route of some) {
        await phone.run(`uni.reLaunch({ url: '${route}${query}' })`)
        await expect.poll(async () => (await phone.view()).locator('#app *').count().catch(() => 0), route).toBeGreaterThan(0)
        await phone.rest()
        expect.soft(phone.errors.splice(0), route).toEqual([])
      }
    })
  }
}
