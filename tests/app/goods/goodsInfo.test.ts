import type { Page } from '@playwright/test'
import { shelfOf } from '../../../demo/areas/cart/world'
import { agree, press } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const SHOP = '13800000002'
const PERSONAL = '13800000004'

const open = (page: Page, params: Record<string, unknown>) => page.goto(`/#/pages/goodsModule/goodsInfo?${new URLSearchParams(params as Record<string, string>)}`)
const bar = (page: Page) => page.locator('.u-foot-bar')
const add = (page: Page) => bar(page).locator('uni-button', { hasText: '加入购物车' })
const count = (page: Page) => bar(page).locator('.count')
const chosenRole = (page: Page) => page.evaluate(() => JSON.parse(localStorage.lifeData).data.chooseRole)

/** What a link to a sale's goods carries, for a sale that ends so many seconds from now. */
function sale(page: Page, seconds: number) {
  return page.evaluate((seconds) => {
    const now = new Date()
    return JSON.stringify({ endTime: now.getHours() * 3600 + now.getMinutes() * 60 + now.getSeconds() + seconds, productId: 2019, limiting: 3, instanceId: 5, isActivity: 1 })
  }, seconds)
}

async function type(page: Page, text: string) {
  if (!await count(page).locator('input').count())
    await count(page).tap()
  await count(page).locator('input').fill(text)
}

test('a buyer picks a norm, adds it, types an amount and takes one away', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001, trafficSource: 901 })
  await expect(page.locator('.summary')).toContainText('¥2.80/斤')
  await page.locator('.norm', { hasText: '每袋(10斤)' }).tap()
  await expect(page.locator('.summary')).toContainText('¥26.00/袋')

  await add(page).tap()
  await expect(count(page)).toHaveText('1')
  await type(page, '4')
  await expect(page.getByText('操作成功！')).toBeVisible()
  await type(page, '20')
  await expect(page.getByText('当前可购买数量:6')).toBeVisible()
  await expect(count(page).locator('input')).toHaveValue('6')
  await page.locator('.name').first().tap()
  await expect.poll(() => backend.calls('addAmount')).toHaveLength(2)

  await backend.trouble({ name: 'addAmount', body: { code: 500, desc: '库存锁定' } })
  await type(page, '0')
  await expect(page.getByText('最少购买1件')).toBeVisible()
  await expect(page.getByText('库存锁定')).toBeVisible()
  await page.locator('.name').first().tap()
  await expect(count(page)).toHaveText('6')

  await bar(page).locator('.plus').tap()
  await expect(page.getByText('当前可购买数量:6')).toBeVisible()
  await bar(page).locator('.minus').tap()
  await expect(count(page)).toHaveText('5')
  expect((await backend.calls('addAmount')).map(({ amount }) => amount)).toEqual([4, 6, 1])
  expect(await backend.calls('addCart')).toMatchObject([{ productNormId: 20011, amount: 1, trafficSource: '901' }, { productNormId: 20011, amount: -1 }])
  expect(await backend.calls('addLackRecord')).toMatchObject([{ productId: 2001, stockCount: 60 }])
})

test('the count follows what the buyer changes in the cart, also when it arrives after a further tap', async ({ page }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001 })
  await expect(bar(page)).toContainText('19')
  await add(page).tap()
  await expect(count(page)).toHaveText('1')
  await bar(page).getByText('购物车').tap()
  const line = page.locator('.line', { hasText: '上海青' })
  await line.locator('.plus').tap()
  await expect(line.locator('.count')).toHaveText('2')
  await rest(page)

  let arrive!: () => void
  const late = new Promise<void>(resolve => arrive = resolve)
  await page.route('**/findWebChartById*', async (route) => {
    const response = await route.fetch()
    await late
    await route.fulfill({ response })
  })
  await page.goBack()
  // Sooner, the tap would be a second one on the button.
  await page.waitForTimeout(800)
  const added = page.waitForResponse(/addCart/)
  await bar(page).locator('.plus').tap()
  await added
  arrive()
  await rest(page)
  await expect(count(page)).toHaveText('3')
})

test('who begins to buy as a person in the cart comes back to prices and a collection of their own', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  const [id] = shelfOf(backend.world, { roleCode: 2, relationCode: 'R0001' }).collected
  await open(page, { id })
  await expect(bar(page).locator('.collected')).toBeVisible()
  await bar(page).getByText('购物车').first().tap()
  await page.getByText('返回个人购物车').tap()
  await page.goBack()
  await expect(bar(page).locator('.collected')).toBeHidden()
  await expect.poll(async () => (await backend.calls('findWebChartById')).at(-1).roleCode).toBe(3)
})

test('after a lost answer the count tells whether the goods went into the cart', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001 })
  await backend.trouble({ name: 'addCart', lost: true })
  await add(page).tap()
  await agree(page, '知道了')
  await rest(page)
  await expect(count(page)).toHaveText('1')

  await backend.trouble({ name: 'addAmount', lost: true })
  await type(page, '4')
  await agree(page, '知道了')
  await rest(page)
  await expect(count(page)).toHaveText('4')
})

test('the count is right when the answers leave it out', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001 })
  await expect(add(page)).toBeVisible()
  for (const name of ['addCart', 'addAmount'] as const)
    await backend.trouble({ name, lost: true, times: 2, body: { code: 0 } })
  const answer = await backend.hold('findWebChartById')
  await add(page).tap()
  await expect(count(page)).toHaveText('1')
  await type(page, '4')
  await page.locator('.name').first().tap()
  // The line that the typed amount is for is known only now.
  answer()
  await expect(page.getByText('操作成功！')).toBeVisible()
  await expect(count(page)).toHaveText('4')
  // Sooner, the tap would be a second one on the button.
  await page.waitForTimeout(800)
  await bar(page).locator('.plus').tap()
  await rest(page)
  await expect(count(page)).toHaveText('5')
  expect(await backend.calls('addAmount')).toMatchObject([{ id: expect.any(Number), amount: 4 }])
})

test('an amount stays as it is being typed, whatever arrives meanwhile', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001 })
  await expect(add(page)).toBeVisible()
  await backend.trouble({ name: 'addCart', lost: true, body: { code: 0 } })
  const answer = await backend.hold('findWebChartById')
  await add(page).tap()
  await expect(count(page)).toHaveText('1')
  await type(page, '4')
  answer()
  await rest(page)
  const refuse = await backend.hold('addAmount', 1, { code: 500, desc: '库存锁定' })
  const field = count(page).locator('input')
  await field.press('0')
  await expect.poll(() => backend.calls('addAmount')).toMatchObject([{ amount: 40 }])
  // Emptied, to be typed anew.
  await field.fill('')
  refuse()
  await expect(page.getByText('库存锁定')).toBeVisible()
  await field.press('7')
  await expect.poll(() => backend.calls('addAmount')).toMatchObject([{ amount: 40 }, { amount: 7 }])
})

test('next-day goods are confirmed once', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2049 })
  await add(page).tap()
  await page.getByText('取消').tap()
  await add(page).tap()
  await expect(page.getByText('粉藕 炖汤用为隔日达商品，后天开始配送')).toBeVisible()
  await page.getByText('确定购买').tap()
  await expect(count(page)).toHaveText('1')
  await page.waitForTimeout(800)
  await bar(page).locator('.plus').tap()
  await expect(count(page)).toHaveText('2')
  await expect.poll(() => backend.calls('addCart')).toHaveLength(2)
})

test('a visitor sees no price and is asked to log in', async ({ page }) => {
  await open(page, { id: 2011 })
  await expect(page.locator('.summary')).toContainText('**')
  await expect(page.locator('.summary')).not.toContainText('3.57')
  await bar(page).getByText('收藏').tap()
  await expect(page.getByText('请先登录！')).toBeVisible()
  await expect(page).toHaveURL(/login/)
  await page.goBack()
  await add(page).tap()
  await expect(page).toHaveURL(/login/)
})

test('a second tap on the star waits for the first', async ({ page, backend }) => {
  await loginAs(page, PERSONAL)
  await open(page, { id: 2001 })
  await expect.poll(() => backend.calls('collectionProduct')).toHaveLength(1)
  await backend.trouble({ name: 'collectionProduct', delay: 3000 })
  const star = bar(page).getByText('收藏')
  await star.tap()
  await star.tap()
  await expect(page.getByText('点击太频繁了！')).toBeVisible()
  await expect(page.getByText('收藏成功！')).toBeVisible()
  await expect(bar(page).locator('.collected')).toBeVisible()
  await star.tap()
  await expect(page.getByText('取消收藏！')).toBeVisible()
})

test('a refused product is asked for as the buyer\'s other role, a lost connection only can be tried again', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await backend.trouble({ name: 'findWebChartById', status: 503 })
  await open(page, { id: 2003, role: 4 })
  await expect(page.getByText('加载失败，请重试')).toBeVisible()
  expect(await backend.calls('findWebChartById')).toHaveLength(1)
  expect((await chosenRole(page)).code).toBe(2)

  await backend.trouble({ name: 'findWebChartById', body: { code: 500, desc: '该商品只对个人销售' } })
  await page.locator('uni-button', { hasText: '重新加载' }).tap()
  await expect(page.locator('.summary')).toContainText('菜心')
  expect((await chosenRole(page)).code).toBe(3)

  // The role of the shop is parked; a link to goods for shops brings it back.
  await page.goto('/demo/blank')
  await open(page, { id: 2003, role: 2 })
  await expect(page.locator('.summary')).toContainText('¥3.91')
  expect(await chosenRole(page)).toMatchObject({ code: 2, id: 'R0001' })
})

test('a role that the user does not have is ignored', async ({ page, backend }) => {
  await loginAs(page, PERSONAL)
  await backend.trouble({ name: 'findWebChartById', body: { code: 500, desc: '该商品只对店铺销售' } })
  await open(page, { id: 2003, role: 2 })
  await expect(page.locator('.summary')).toContainText('开通店铺可见')
  expect((await backend.calls('findWebChartById')).map(({ roleCode }) => roleCode)).toEqual([3, 2])
  expect((await chosenRole(page)).code).toBe(3)
})

test('goods that are gone are told from a lost connection, however the backend says so', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  for (const data of [null, {}]) {
    await backend.trouble({ name: 'findWebChartById', body: { code: 0, data, desc: '成功' } })
    await backend.trouble({ name: 'findWebChartById', body: { code: 0, data, desc: '成功' } })
    await page.goto('/demo/blank')
    await open(page, { id: 2003 })
    await expect(page.getByText('暂无商品信息！').first()).toBeVisible()
    await expect(page.getByText('成功')).toHaveCount(0)
  }
  expect((await chosenRole(page)).code).toBe(2)
})

test('a group purchase shows how far it is, and is asked for again when it was not found out', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  for (const [groupId, state, people] of [[2, '已满团', '已满团'], [3, '已结束', '剩余7人满团'], [4, '已拼过', '剩余7人满团'], [1, '立即参加团购', '剩余7人满团']]) {
    await page.goto('/demo/blank')
    await open(page, { id: 2001 + Number(groupId) * 10, groupId })
    await expect(bar(page).locator('uni-button')).toHaveText(String(state))
    await expect(page.locator('.offer')).toContainText(String(people))
  }
  await expect(page.locator('.offer')).toContainText(/距离活动介绍\s*\d\d天\s*\d\d:\d\d:\d\d/)
  await expect(page.locator('.norm')).toHaveCount(0)

  await backend.trouble({ name: 'getInfo', status: 503 })
  await page.reload()
  await agree(page, '知道了')
  await press(page, '重新加载')
  await expect(bar(page).locator('uni-button')).toHaveText('立即参加团购')
})

test('goods open on a norm that is in stock, a group purchase always on the first', async ({ page, backend }) => {
  const [first, second] = backend.world.goods[10].normWeChartVo
  Object.assign(first, { offered: 0 })
  Object.assign(second, { offered: 7 })
  await loginAs(page, SHOP)
  await open(page, { id: 2011 })
  await expect(page.getByText('剩余库存：7')).toBeVisible()
  await page.goto('/demo/blank')
  await open(page, { id: 2011, groupId: 1 })
  await expect(bar(page)).toContainText('立即参加团购')
  await expect(page.getByText('剩余库存')).toHaveCount(0)
})

test('the page of a sale closes with it, but not what was opened on top', async ({ page }) => {
  await loginAs(page, SHOP)
  await page.clock.install()
  await page.goto('/')
  await open(page, { timeInfo: await sale(page, 40) })
  await expect(page.locator('.sale')).toContainText('秒杀限购3件')
  await page.goto('/#/pages/about/about')
  await expect(page.locator('uni-page[data-page="pages/about/about"] uni-page-body')).toContainText('Tarsel')
  await page.clock.runFor(41_000)
  await expect(page).toHaveURL(/about/)
  await page.goBack()
  await expect(page).toHaveURL(/#\/$/)
  await expect(page.getByText('限时秒杀已结束')).toBeVisible()
})

test('a poster is drawn and saved; without its pictures the user is told', async ({ page, backend }) => {
  await loginAs(page, SHOP)
  await open(page, { id: 2001 })
  const save = page.locator('uni-button', { hasText: '保存海报分享' })
  await backend.trouble({ name: 'generateWechatQrCodeById', body: { code: 0, data: { wechatQrCode: 'pictures/none.png' } } })
  await page.locator('.mark').first().tap()
  await expect(page.getByText('图片加载失败')).toBeVisible()
  await expect(page.locator('.poster .wd-loading')).toHaveCount(0)
  await page.locator('.wd-overlay').last().tap({ position: { x: 10, y: 100 } })

  await page.locator('.mark').first().tap()
  await expect(save).not.toHaveClass(/is-disabled/)
  const download = page.waitForEvent('download')
  await save.tap()
  await page.getByText('允许', { exact: true }).tap()
  expect((await download).suggestedFilename()).toMatch(/\.jpe?g$/)
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(save).toHaveCount(0)
})

test('a double tap adds once and takes nothing out; without a source in the link the goods go as ordinary ones', async ({ page, backend }) => {
  const { id } = backend.world.goods.find(({ bookProductSource, stockSale }) => bookProductSource === 1 && !stockSale)!
  await loginAs(page, PERSONAL)
  await open(page, { id })
  await expect(add(page)).toBeVisible()
  await page.clock.setFixedTime(Date.now())
  await add(page).tap()
  await bar(page).locator('.minus').tap()
  await page.clock.setFixedTime(Date.now() + 1000)
  await bar(page).locator('.plus').tap()
  await expect.poll(() => backend.calls('addCart')).toMatchObject([{ amount: 1, bookProductSource: 2 }, { amount: 1 }])
})

test('the platform\'s own goods have the shop card but lead to no shop, and a name loads no picture', async ({ page, backend }) => {
  backend.world.goods[0].productName = `白菜<img src="${backend.url}/spy.png">`
  await loginAs(page, SHOP)
  await open(page, { id: backend.world.goods[0].id })
  await expect(page.locator('.summary')).toContainText('白菜')
  await expect(page.getByText('商品数量')).toBeVisible()
  await expect(page.getByText('进店逛逛')).toBeHidden()
  expect(await page.locator('.summary').innerHTML()).not.toContain('spy.png')
})
