import type { AddressInfo } from 'node:net'
import { once } from 'node:events'
import { get } from 'node:http'
import { openDemo } from '../../../demo/index'
import { expect, loginAs, test } from '../support'

test('the app opens on its first page, with the tab bar and without a failure', async ({ page }) => {
  const failures: string[] = []
  page.on('pageerror', error => failures.push(String(error)))
  // Two call tables share a name, which the app logs at every start.
  page.on('console', message => message.type() === 'error' && !message.text().includes('请勿重复命名') && failures.push(message.text()))

  await page.goto('/')
  await expect(page.locator('.tab-bar')).toHaveText(/首页.*分类.*订单.*我的/s)
  await page.waitForLoadState('networkidle')
  expect(failures).toEqual([])
})

test('an expired session is renewed once and the call repeated, unseen by the user', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  const earlier = (await backend.log()).length
  await backend.expire()
  await page.goto('/')

  const sent = async () => (await backend.log()).slice(earlier).filter(({ name }) => name === 'findTagCouByRestaurantCode')
  await expect.poll(sent, { timeout: 10_000 }).toHaveLength(2)
  const [first, repeated] = await sent()
  expect(repeated.data).toEqual(first.data)
  expect(repeated.headers['x-access-token']).not.toBe(first.headers['x-access-token'])
  await expect(page.locator('uni-toast, uni-modal')).toHaveCount(0)
  await expect(page.locator('.tab-bar')).toBeVisible()
})

test('what npm start serves opens at any page\'s address, and holds no file beside the app', async ({ page }) => {
  const server = await openDemo('dist/test')
  const { port } = server.address() as AddressInfo
  await page.goto(`http://localhost:${port}/#/pages/goodsModule/goodsInfo?id=2002`)
  await expect(page.locator('.summary')).toContainText('小青菜')
  await page.reload()
  await expect(page.locator('.summary')).toContainText('小青菜')

  const statusOf = async (path: string) => (await once(get({ port, path }), 'response'))[0].statusCode
  expect(await statusOf('/index.html')).toBe(200)
  for (const path of ['/../../package.json', '/%2e%2e/%2e%2e/package.json', '/..%2f..%2fpackage.json', '/..\\..\\package.json', '/.env.demo', '/@fs/etc/hosts?import&raw??'])
    expect(await statusOf(path), path).toBe(404)
  server.close()
  server.closeAllConnections()
})
