import type { Phone } from './shell'
import { expect, sessionOf, test } from './support'

/** The stand-in's status bar, and the bar that a page draws below it. */
const OWN_BAR = 44 + 44

async function open(phone: Phone, route: string) {
  await phone.run(`uni.navigateTo({ url: '${route}?id=501&areaCode=520100' })`)
  await expect.poll(() => phone.route).toBe(route)
  await phone.rest()
}

/** How far below the top of its page an iPhone's spinner comes out, or nothing where a pull does nothing. */
function spinner(phone: Phone): number | undefined {
  const { bounce, pullToRefresh: { style, offset = 0 } } = phone.run('getCurrentPages().slice(-1)[0].$getAppWebview().getStyle()')
  // The usual spinner hangs on the bounce.
  return style === 'circle' ? offset : bounce === 'none' ? undefined : 0
}

test('an iPhone\'s pages can be pulled down, and the spinner comes out below their bar', async ({ phone, request }) => {
  phone.system = 'iOS'
  await phone.start({ lifeData: await sessionOf(request, '13800000005') })
  await phone.rest()
  expect(spinner(phone)).toBeGreaterThanOrEqual(OWN_BAR)
  for (const [route, bar] of [['/pages/supplier/index', OWN_BAR], ['/pages/supplier/invoiceManage', 0]] as const) {
    await open(phone, route)
    expect(spinner(phone), route).toBeGreaterThanOrEqual(bar)
  }
})

test('a tablet in dark mode shows a wheel as light, and a text as small, as a phone does', async ({ phone, request }) => {
  await phone.start({ lifeData: await sessionOf(request, '13800000005') })
  await phone.rest()
  await open(phone, '/pages/supplier/addInventory')
  const page = await phone.view()
  await page.getByText('商品分类').first().tap()
  const shade = () => page.locator('.uni-picker-view-mask').first().evaluate(mask => getComputedStyle(mask).backgroundImage)
  const light = await shade()
  await page.emulateMedia({ colorScheme: 'dark' })
  expect(await shade()).toBe(light)

  const title = page.getByText('商品分类').first()
  const width = async () => (await title.boundingBox())!.width
  const onPhone = await width()
  await page.setViewportSize({ width: 800, height: 1280 })
  await expect.poll(width).toBeGreaterThan(onPhone)
  expect(await width()).toBeLessThan(1.4 * onPhone)
})
