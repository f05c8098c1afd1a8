import type { Locator, Page } from '@playwright/test'
import { agree, touch } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const CATEGORY = '/#/pages/goods/goods'
const SHOP = '13800000002'

const first = (page: Page, text: string) => page.locator('.strip .type', { hasText: text })
const entry = (page: Page, text: string) => page.locator('.type-column .entry', { hasText: text })
const chip = (page: Page, text: string) => page.locator('.chip', { hasText: text })
const goods = (page: Page) => page.locator('.product-line')
const activityGoods = (page: Page) => page.locator('.activity-line')
const tab = (page: Page, text: string) => page.locator('.tab-bar .item', { hasText: text }).filter({ visible: true })

test('a category that another page asks for opens on its first activity, whose goods go into the cart at their activity price', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await page.evaluate(() => localStorage.setItem('goodsPageParams', JSON.stringify({ type: 'object', data: { id: 11003 } })))
  await page.goto(CATEGORY)
  await expect(first(page, '水产')).toHaveClass(/on/)
  await expect(entry(page, '限时促销')).toHaveClass(/on/)
  await expect(activityGoods(page)).toHaveCount(2)
  expect(await page.evaluate(() => localStorage.getItem('goodsPageParams'))).toBeNull()

  const plus = activityGoods(page).first().locator('.plus')
  await backend.trouble({ name: 'findWeChartNormRewrite', body: { code: 0, data: null } })
  await plus.tap()
  await expect(page.getByText('获取商品信息失败')).toBeVisible()
  await plus.tap()
  await expect(page.getByText('加入购物车成功')).toBeVisible()
  const [added, ...others] = await backend.calls('addCart')
  expect(others).toEqual([])
  expect(added).toMatchObject({ amount: 1, instanceId: added.productId + 50_000, productNormId: added.productId * 10 })
})

test('an activity is read to its end', async ({ page, backend }) => {
  const list = Array.from({ length: 10 }, (_, n) => ({ id: n + 1, productId: n + 1, productName: `商品${n}`, truePrice: 100 }))
  await backend.trouble({ name: 'getActivityProductListByType', body: { code: 0, data: { list, total: 11 } } })
  await backend.trouble({ name: 'getActivityProductListByType', body: { code: 500, desc: '系统繁忙' } })
  await page.goto(CATEGORY)
  await expect(activityGoods(page)).toHaveCount(10)
  await activityGoods(page).last().scrollIntoViewIfNeeded()
  await page.getByText('加载失败').tap()
  await expect(page.getByText('到底了，切换左侧分类查看下个分类')).toBeVisible()
  expect((await backend.calls('getActivityProductListByType')).map(({ current }) => current)).toEqual([1, 2, 2])
})

test('a category shows all its goods, page by page', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await entry(page, '全部').tap()
  await expect(async () => {
    await page.mouse.wheel(0, 2000)
    await expect(page.getByText('没有更多了')).toBeInViewport({ timeout: 200 })
  }).toPass()
  const pages = (await backend.calls('findWebChartPageListReWrite')).map(({ current }) => current)
  expect(pages.length).toBeGreaterThan(5)
  expect(pages).toEqual(pages.map((_, n) => n + 1))
})

test('a page that is pulled down keeps its activity; one that has ended gives way to goods of the whole category', async ({ page, backend }) => {
  const pullDown = () => touch(activityGoods(page).first(), async (moveTo) => {
    for (let y = 400; y < 700; y += 30)
      await moveTo(250, y)
  })
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await entry(page, '瓜茄类').tap()
  await expect(goods(page).first()).toContainText('西红柿')
  await entry(page, '专享特价').tap()
  await expect(activityGoods(page).first()).toBeVisible()
  const asked = (await backend.calls('getActivityProductListByType')).length
  await pullDown()
  await expect.poll(() => backend.calls('getActivityProductListByType')).toHaveLength(asked + 1)
  await expect(entry(page, '专享特价')).toHaveClass(/on/)

  await backend.trouble({ name: 'getActivityTypeList', times: Infinity, body: { code: 0, data: null } })
  const answer = await backend.hold('findWebChartPageListReWrite')
  // The spinner of the first pull has to go.
  await expect(async () => {
    await pullDown()
    await expect(entry(page, '全部')).toHaveClass(/on/, { timeout: 1000 })
  }).toPass()
  await expect(page.locator('.goods .u-shape').first()).toBeVisible()
  answer()
  await expect(goods(page).first()).toBeVisible()
})

test('of several quick changes the last one counts, whichever answer comes late', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await expect(activityGoods(page)).toHaveCount(5)
  await backend.trouble({ name: 'getActivityTypeList', delay: 600 })
  await first(page, '水产').tap()
  await first(page, '肉禽').tap()
  await expect(entry(page, '猪肉')).toHaveClass(/on/)
  await expect(goods(page).first()).toContainText('五花肉')

  await backend.trouble({ name: 'findWebChartPageListReWrite', delay: 600 })
  await backend.trouble({ name: 'product_type', delay: 600 })
  await entry(page, '牛羊肉').tap()
  await entry(page, '禽类').tap()
  await chip(page, '鸭鹅').tap()
  await expect(goods(page)).toHaveCount(4)
  await page.waitForTimeout(700)
  await expect(goods(page)).toHaveCount(4)
  await expect(chip(page, '牛肉')).toBeHidden()
  await chip(page, '鸭鹅').tap()
  await expect(goods(page).first()).toContainText('鸡')
})

test('what was chosen, unfolded and scrolled to is there after a look at the details, with the goods read anew', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await entry(page, '瓜茄类').tap()
  await chip(page, '椒类').tap()
  await page.getByText('价格').tap()
  await expect(goods(page).nth(4)).toContainText('小米辣')
  const line = goods(page).nth(3)
  await line.getByText('选规格').tap()
  await line.locator('.norm-rows .plus').first().tap()
  await expect(page.getByText('加入购物车成功！')).toBeVisible()
  expect(await backend.calls('addCart')).toMatchObject([{ trafficSource: 902 }])

  await page.evaluate(() => scrollTo(0, 150))
  await line.locator('.name').tap()
  await expect(page).toHaveURL(/goodsInfo/)
  const asked = await backend.calls('findWebChartPageListReWrite')
  await page.goBack()
  await expect(line.locator('.norm-rows .count')).toBeVisible()
  expect(await page.evaluate(() => scrollY)).toBe(150)
  await expect.poll(async () => (await backend.calls('findWebChartPageListReWrite')).slice(asked.length)).toEqual([asked.at(-1)])
  expect(asked.at(-1).search).toMatchObject({ parentIds: '11001,110012', sortType: 2, lowOrHigh: 1, typeId: expect.any(Number) })

  // The details are left before what was added there has its answer, or before that is lost.
  for (const lost of [false, true]) {
    await line.locator('.norm-rows .plus').first().tap()
    await rest(page)
    await line.locator('.name').tap()
    let answer!: () => void
    await backend.trouble({ name: 'addCart', lost, delay: new Promise<void>(resolve => answer = resolve) })
    const { length } = await backend.calls('addCart')
    await page.locator('.u-foot-bar .plus').tap()
    await expect.poll(() => backend.calls('addCart')).toHaveLength(length + 1)
    await page.goBack()
    await expect(line.locator('.norm-rows .count')).toBeVisible()
    answer()
    if (lost)
      await agree(page, '知道了')
    await expect(line.locator('.norm-rows .count')).toBeHidden()
  }
})

test('floating buttons leave the last row free, and the panel of all categories covers them', async ({ page }) => {
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await entry(page, '瓜茄类').tap()
  const isFree = (control: Locator) => control.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })
  await expect(async () => {
    await page.evaluate(() => scrollTo(0, 1e6))
    await page.waitForTimeout(300)
    expect(await page.evaluate(() => scrollY + innerHeight + 1 >= document.documentElement.scrollHeight)).toBe(true)
    expect(await isFree(goods(page).last().getByText('选规格'))).toBe(true)
  }).toPass()
  await expect(page.locator('.wd-backtop')).toBeVisible()

  expect(await isFree(tab(page, '首页'))).toBe(true)
  await page.locator('.type-strip .all').tap()
  await expect(page.getByText('全部分类')).toBeVisible()
  expect([await isFree(tab(page, '首页')), await isFree(page.locator('.fab'))]).toEqual([false, false])
})

test('another kind of buyer begins at the first category; what fails can be asked for again', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await page.goto(CATEGORY)
  await first(page, '肉禽').tap()
  await expect(entry(page, '猪肉')).toHaveClass(/on/)
  await tab(page, '首页').tap()
  await rest(page)
  await page.getByText('积分商城').tap()
  await expect(page.getByText('好货严选')).toBeVisible()

  await backend.trouble({ name: 'product_type', body: { code: 500, desc: '系统繁忙' } })
  await tab(page, '分类').tap()
  await page.locator('uni-button', { hasText: '重新加载' }).tap()
  await expect(first(page, '蔬菜')).toHaveClass(/on/)
  await expect(activityGoods(page).first()).toBeVisible()
  expect((await backend.calls('product_type')).at(-1)).toEqual({ parentId: 11001, state: 1, roleCode: 3 })
})
