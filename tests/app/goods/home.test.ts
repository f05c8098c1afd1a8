import type { Page, Route } from '@playwright/test'
import type { StoreState } from '../../../src/store/state'
import { couponsOf } from '../../../demo/areas/coupon/world'
import { expect, loginAs, rest, test } from '../support'

const SHOP_BUYER = '13800000002'
const ENTERPRISE_BUYER = '13800000003'
const PERSONAL_USER = '13800000004'
const GOODS = 'findWebChartPageIndexNavigationList'

const cards = (page: Page) => page.locator('.product-card')
const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).tap()
const saved = (page: Page): Promise<StoreState> => page.evaluate(() => JSON.parse(localStorage.lifeData).data)

/** Changes the stored state that the app finds at its next start. */
async function save(page: Page, change: Partial<StoreState>) {
  await page.evaluate((change) => {
    const { type, data } = JSON.parse(localStorage.lifeData)
    localStorage.lifeData = JSON.stringify({ type, data: { ...data, ...change } })
  }, change)
}

/** Scrolls to the goods: they stand below the blocks, and are drawn only near the screen. */
async function firstPage(page: Page) {
  await expect(cards(page).first()).toBeAttached()
  await expect(async () => {
    await page.locator('#mallMain').evaluate(mall => window.scrollBy(0, mall.getBoundingClientRect().top - 300))
    await expect(cards(page)).toHaveCount(10, { timeout: 1000 })
  }).toPass({ timeout: 10_000 })
}

async function scrollOn(page: Page, times: number) {
  for (let n = 0; n < times; n++) {
    await page.mouse.wheel(0, 1500)
    await page.waitForTimeout(50)
  }
}

test('who has just logged in comes back from goods to their place in the list', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await save(page, { chooseRole: undefined })
  await page.goto('/')
  await firstPage(page)
  await scrollOn(page, 10)
  await rest(page)
  const asked = await backend.calls(GOODS)
  expect(asked.length).toBeGreaterThan(1)
  await page.goto('/#/pages/minePack/systemSettings')
  await expect(page.getByText('退出登录')).toBeVisible()
  await page.goBack()
  await expect(cards(page).first()).toBeVisible()
  await rest(page)
  expect(await backend.calls(GOODS)).toHaveLength(asked.length)
})

test('a shop buyer finds the goods of the tab tapped last, and a failed page again', async ({ page, backend }) => {
  couponsOf(backend.world).held.set('R0001', [])
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await expect(page.getByText('待领取').first()).toBeVisible()
  await firstPage(page)

  await backend.trouble({ name: GOODS, delay: 800 })
  await tap(page, '今日特价')
  await tap(page, '本地直采')
  await firstPage(page)
  const shown = await cards(page).allTextContents()
  await page.waitForTimeout(1000)
  expect(await cards(page).allTextContents()).toEqual(shown)
  expect((await backend.calls(GOODS)).map(({ current, search }) => [current, search.navigationId, search.relationCode])).toEqual([[1, 31, 'R0001'], [1, 32, 'R0001'], [1, 33, 'R0001']])

  await backend.trouble({ name: GOODS, status: 500 })
  await scrollOn(page, 2)
  await tap(page, '知道了')
  await tap(page, '点击重试')
  await expect(page.getByText('点击重试')).toBeHidden()
  await scrollOn(page, 30)
  await expect(page.getByText('没有更多了')).toBeVisible()
  const pages = (await backend.calls(GOODS)).slice(3).map(({ current }) => current)
  expect(pages).toEqual([2, ...pages.slice(1).map((_, n) => n + 2)])

  // Another tab begins with its first goods.
  await tap(page, '厨房必备')
  await expect(cards(page).first()).toBeInViewport()
})

test('next-day goods that are often bought lead from a norm to its details, once', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await firstPage(page)
  await backend.trouble({ name: GOODS, body: { code: 0, data: { records: [{ id: 2049, productNormId: 20490, productName: '粉藕', isNextDayProduct: 1 }], total: 1 } } })
  await tap(page, '常购清单')
  await tap(page, '选规格')
  await page.locator('uni-button', { hasText: '购买' }).last().tap()
  await expect(page).toHaveURL(/goodsInfo\?id=2049&normId=20491/)
  await page.waitForTimeout(500)
  await page.goBack()
  await expect(page).toHaveURL(/#\/$/)
})

test('products that come into view are recorded under their tab', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await firstPage(page)
  const exposed = async () => (await backend.calls('addAction')).flatMap(({ userActionList }) => userActionList).filter(({ actionType }) => actionType === 8)
  // The feed stands below the blocks, and records leave in batches.
  await expect.poll(async () => {
    await page.mouse.wheel(0, 400)
    return (await exposed()).length
  }, { intervals: [400] }).toBeGreaterThan(4)
  const records = await exposed()
  expect(records[0]).toMatchObject({ actionPosition: '100', srcId: 31, srcType: 1, productId: expect.any(Number) })
  expect(new Set(records.map(({ productId }) => productId)).size).toBe(records.length)
})

test('a shop waits while its buyer acts as personal user, also over a restart', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  const firstGoods = new Promise<Route>(resolve => page.route(/IndexNavigationList/, resolve, { times: 1 }))
  await page.goto('/')
  const held = await firstGoods
  await tap(page, '积分商城')
  await expect(page.getByText('亲亲~ 正在为您拼命加载，请稍等....')).toBeVisible()
  await held.continue()
  await firstPage(page)

  await tap(page, '积分商城')
  await expect(page.getByText('好货严选 低价任选')).toBeVisible()
  await firstPage(page)
  await tap(page, '白菜')
  await expect(cards(page)).toHaveCount(3)
  const searches = (await backend.calls(GOODS)).slice(-2).map(({ search }) => search)
  expect(searches[0]).toMatchObject({ navigationId: 11001, roleCode: 3 })
  expect(searches[0]).not.toHaveProperty('typeId')
  expect(searches[1]).toMatchObject({ navigationId: 11001, typeId: expect.any(Number) })
  expect(await saved(page)).toMatchObject({ chooseRole: { code: 3 }, userRole: { id: 'R0001' } })

  await page.reload()
  await expect(page.getByText('李姐酸汤鱼')).toBeVisible()
  expect(await backend.calls('switchRestaurant')).toHaveLength(1)
})

test('a lost connection takes nobody\'s enterprise away, but a user without one is logged out', async ({ page, backend }) => {
  await loginAs(page, ENTERPRISE_BUYER)
  await backend.trouble({ name: 'findByUserTel', status: 500 })
  await page.goto('/')
  await page.locator('uni-button', { hasText: '重新加载' }).tap()
  await firstPage(page)
  expect((await backend.calls('findByUserTel'))[0]).toMatchObject({ noTip: 'true' })
  expect(await saved(page)).toMatchObject({ chooseRole: { code: 1, id: 101 }, hideProductPrice: false })
  // The goods of the first tab, as shops see them.
  expect((await backend.calls(GOODS))[0].search).toMatchObject({ navigationId: 31, roleCode: 1, relationCode: 101 })

  await loginAs(page, PERSONAL_USER)
  const { userInfo } = await saved(page)
  await save(page, { userInfo: { ...userInfo, roleCode: 1 }, loginRole: 1 })
  await page.goto('/')
  await expect(page.getByText('您没有该角色，请返回重新选择角色')).toBeVisible()
  await tap(page, '确定')
  await expect(page).toHaveURL(/login\/login/)
  expect((await saved(page)).tokenData).toBeUndefined()
})

test('a shop buyer without a shop sees the goods without prices', async ({ page }) => {
  await loginAs(page, PERSONAL_USER)
  const { userInfo } = await saved(page)
  await save(page, { userInfo: { ...userInfo, roleCode: 2 }, loginRole: 2, chooseRole: undefined, hideProductPrice: false })
  await page.goto('/')
  await expect(page.getByText('开通店铺可见').first()).toBeVisible()
  expect(await saved(page)).toMatchObject({ chooseRole: { id: '', name: '欢迎使用Tarsel进货' }, hideProductPrice: true })
})

for (const { name, mobile, query, after } of [
  { name: 'lets a shop buyer buy as personal user', mobile: SHOP_BUYER, query: 'id=5&recommentUserCode=U9&role=3', after: { chooseRole: { code: 3 }, userRole: { id: 'R0001' }, recommentUserCode: 'U9' } },
  { name: 'makes nobody the buyer of a shop that they don\'t have', mobile: PERSONAL_USER, query: 'scene=U8&role=2', after: { chooseRole: { code: 3 }, recommentUserCode: 'U8' } },
]) {
  test(`a shared link ${name}`, async ({ page, backend }) => {
    await loginAs(page, mobile)
    await page.goto(`/#/pages/index/index?${query}`)
    await firstPage(page)
    expect(await saved(page)).toMatchObject(after)
    expect((await backend.calls('findAllBbyRoleCode')).filter(({ isNavigation }) => !isNavigation)).toHaveLength(1)
  })
}

test('a personal user is asked for the position once, and can still allow it later', async ({ page }) => {
  await loginAs(page, '13800000005')
  await save(page, { locationAuthInited: undefined })
  await page.goto('/')
  await tap(page, '暂不授权')
  await page.reload()
  await expect(page.getByText('贵阳市')).toBeVisible()
  await tap(page, '开启')
  await tap(page, '允许')
  await expect(page.getByText('中山路')).toBeVisible()
  await expect(page.getByText('开启定位权限')).toHaveCount(0)
})

test('consignment staff are not asked for their position on the way to their own zone', async ({ page, backend }) => {
  await loginAs(page, '13800000007')
  await save(page, { locationAuthInited: undefined })
  await backend.trouble({ name: 'checkPuhuoUser', delay: 3000 })
  await page.goto('/')
  await expect(page.getByText('铺货专区')).toBeVisible()
  await expect(page.getByText('开启定位权限')).toHaveCount(0)
})

test('a link opens a page of the app on top of the home page, and no foreign site', async ({ page }) => {
  await page.goto(`/#/pages/index/index?jump=${encodeURIComponent('https://example.com/')}`)
  await firstPage(page)
  await expect(page).not.toHaveURL(/webview/)

  await page.goto('/demo/blank')
  await page.goto(`/#/pages/index/index?jump=${encodeURIComponent('/pages/goodsModule/goodsInfo?id=2001')}`)
  await expect(page.locator('.summary')).toBeVisible()

  await page.reload()
  await page.locator('.uni-page-head-btn').tap()
  await firstPage(page)
  await rest(page)
  await expect(page).toHaveURL(/index\/index/)
})

test('goods whose lists are null are shown and opened, and a page of null is an empty one', async ({ page, backend }) => {
  const bare = { id: 2001, productName: '白菜', tagList: null, proList: null, picList: null, normWeChartVo: null }
  await backend.trouble({ name: GOODS, body: { code: 0, data: { records: [bare], total: 1 } } })
  await backend.trouble({ name: 'findWebChartById', body: { code: 0, data: bare } })
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await cards(page).getByText('白菜').tap()
  await expect(page.locator('.summary')).toContainText('白菜')

  await backend.trouble({ name: GOODS, body: { code: 0, data: { records: null, total: null } } })
  await page.goBack()
  await expect(page.getByText('SORRY~什么都没有')).toBeVisible()
})

test('a personal user\'s tap on a category is recorded, that on a menu is not; no call asks for silence', async ({ page, backend }) => {
  await loginAs(page, PERSONAL_USER)
  await page.goto('/')
  await firstPage(page)
  await page.locator('#mallMain').getByText('肉禽', { exact: true }).tap()
  await expect.poll(() => backend.calls('findThirdTypeListByNavigationId')).toHaveLength(2)
  const type = backend.world.categories.find(({ parentId }) => parentId === 110021)!
  await tap(page, type.typeName)
  // Records wait on the phone until a few have come together, or some seconds have passed.
  const records = async () => [
    ...(await backend.calls('addAction')).flatMap(({ userActionList }) => userActionList),
    ...await page.evaluate(() => JSON.parse(localStorage.cacheQueue).data),
  ]
  const tapped = async () => (await records()).filter(({ actionPosition }) => actionPosition === '1007').map(({ productId }) => productId)
  await expect.poll(tapped).toEqual([type.id])
  for (const name of ['findThirdTypeListByNavigationId', 'findFrequentlyPurchaseId', 'findTagCouByRestaurantCode'])
    expect((await backend.calls(name))[0]).not.toHaveProperty('noTip')
})
