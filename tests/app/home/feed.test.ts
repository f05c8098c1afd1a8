import { expect, loginAs, rest, test } from '../support'

const SHOP_BUYER = '13800000002'
const TABS = 'findAllBbyRoleCode'
const COUPONS = 'findTagCouByRestaurantCode'
const GOODS = 'findWebChartPageIndexNavigationList'
const refused = { name: GOODS, body: { code: 500, desc: '稍后再试' } }

test('the first tab\'s goods are asked for beside the tabs, and wait for nothing else', async ({ page, backend }) => {
  const cards = page.locator('.product-card')
  const asked = async () => (await backend.calls(GOODS)).map(({ search }) => search.navigationId)
  await loginAs(page, SHOP_BUYER)
  await backend.trouble({ name: COUPONS, delay: 60_000 })
  await page.goto('/')
  await expect(cards.first()).toBeVisible()
  const [first] = await backend.calls(GOODS)

  let letThrough = () => {}
  const held = new Promise<void>(resolve => letThrough = resolve)
  await page.route(`**/${TABS}*`, route => held.then(() => route.continue()))
  await page.reload()
  await expect.poll(asked).toHaveLength(2)
  await expect(cards).toHaveCount(0)
  letThrough()
  await expect(cards.first()).toBeVisible()
  expect(await backend.calls(GOODS)).toEqual([first, first])

  // A failure of the early call is told only when its tab is still the first one.
  await rest(page)
  await backend.trouble(refused)
  await page.reload()
  await expect(page.getByText('稍后再试')).toBeVisible()
  expect(await asked()).toHaveLength(3)
  // The blocks ask for tabs too.
  await rest(page)

  await backend.trouble(refused)
  await backend.trouble({ name: TABS, body: { code: 0, data: [{ id: 33, navigationName: '本地直采' }] } })
  await page.reload()
  await expect(cards.first()).toBeVisible()
  await expect(page.getByText('稍后再试')).toHaveCount(0)
  expect((await asked()).slice(3)).toEqual([first.search.navigationId, 33])
})

test('coupons of a person that come after the switch to the shop don\'t show there', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await rest(page)
  let letGo!: () => void
  await backend.trouble({ name: COUPONS, delay: new Promise<void>(resolve => letGo = resolve) })
  await page.getByText('积分商城').tap()
  await expect.poll(() => backend.calls(COUPONS)).toHaveLength(2)
  await expect(page.locator('.product-card').first()).toBeVisible()

  const letLatestGo = await backend.hold(COUPONS)
  await page.getByText('店铺进货').tap()
  letGo()
  await expect.poll(() => backend.calls(COUPONS)).toHaveLength(3)
  await expect(page.locator('.product-card').first()).toBeVisible()
  await expect(page.locator('.coupons')).toHaveCount(0)
  letLatestGo()
  await expect(page.locator('.coupons')).toBeVisible()
})

test('the cart button is there after the home page was left before its first goods', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  const letGo = await backend.hold(GOODS)
  await page.goto('/')
  await page.locator('.tab-bar:visible').getByText('分类').tap()
  await expect(page).toHaveURL(/goods\/goods/)
  letGo()
  await rest(page)
  await page.locator('.tab-bar:visible').getByText('首页').tap()
  await expect(page.locator('.fab:visible')).toBeInViewport()
})
