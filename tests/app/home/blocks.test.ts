import type { Page } from '@playwright/test'
import { button, takeCall } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

const SHOP_BUYER = '13800000002'
const PERSONAL_USER = '13800000004'

const text = (page: Page, words: string) => page.getByText(words, { exact: true })
const feedTop = (page: Page) => page.locator('#mallMain').evaluate(mall => mall.getBoundingClientRect().top + window.scrollY)
const answer = (data: unknown) => ({ body: { code: 0, data } })

async function arrived(page: Page) {
  await expect(page.locator('.mall-menu')).toBeVisible()
  await expect(page.locator('.blocks .u-shape')).toHaveCount(0)
}

for (const { who, mobile, blocks } of [
  { who: 'a guest', mobile: '', blocks: ['.banner', '.exclusives'] },
  { who: 'a personal user', mobile: PERSONAL_USER, blocks: ['.banner', '.welfare', '.curated', '.exclusives', '.flash-goods'] },
  { who: 'a shop buyer', mobile: SHOP_BUYER, blocks: ['.banner', '.notices', '.curated', '.exclusives', '.flash-goods'] },
]) {
  test(`${who} sees the blocks that are meant for them, after the goods, and nothing jumps`, async ({ page, backend }) => {
    if (mobile)
      await loginAs(page, mobile)
    let letThrough = () => {}
    const held = new Promise<void>(resolve => letThrough = resolve)
    await page.route(/findFrontList|exclusive\/|findToFront|FlashSale|findWechatPageList|isNavigation/, route => held.then(() => route.continue()))
    await page.goto('/')
    await expect(page.locator('.product-card').first()).toBeAttached()
    const before = await feedTop(page)
    letThrough()
    await arrived(page)
    expect(Math.abs(await feedTop(page) - before)).toBeLessThan(5)
    for (const block of ['.banner', '.welfare', '.notices', '.curated', '.exclusives', '.flash-goods'])
      expect(await page.locator(block).count() > 0, block).toBe(blocks.includes(block))
    expect(await backend.calls('getUpWindowList')).toHaveLength(mobile ? 1 : 0)
  })
}

for (const [attempt, tryAgain] of Object.entries({ 'a tap': (page: Page) => button(page, '重新加载').tap(), 'a return from the settings': takeCall })) {
  test(`after a start without an answer, ${attempt} brings the blocks as well as the goods`, async ({ page, backend }) => {
    await backend.troubleAll({ code: 500 })
    await page.goto('/')
    await expect(button(page, '重新加载')).toBeVisible()
    await expect(page.locator('.blocks .u-shape')).toHaveCount(0)
    await backend.troubleAll()
    await tryAgain(page)
    await expect(page.locator('.product-card').first()).toBeVisible()
    await arrived(page)
    await expect(page.locator('.banner')).toBeVisible()
  })
}

test('a VIP shop has its own picture and menu, and no sales', async ({ page, backend }) => {
  backend.world.users.find(({ info }) => info.mobile === SHOP_BUYER)!.shops[0].restaurantType = 2
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await arrived(page)
  await expect(page.locator('.top-picture')).toBeVisible()
  await expect(page.locator('.banner, .exclusives, .flash-goods')).toHaveCount(0)
  expect(await backend.calls('product_type_findFirstTypeList')).toMatchObject([{ restaurantCode: 'R0001' }])
})

test('a block that fails keeps what it showed, and an empty one leaves', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/')
  await arrived(page)
  await page.locator('.mall-menu').getByText('水产').tap()
  await expect(page).toHaveURL(/goods\/goods/)
  await expect.poll(() => backend.calls('getActivityTypeList')).toMatchObject([{ firstProductType: expect.anything() }])
  expect(String((await backend.calls('getActivityTypeList'))[0].firstProductType)).toBe('11003')

  await backend.trouble({ name: 'home_page_adver', body: { code: 500, desc: '稍后再试' } })
  await backend.trouble({ name: 'getFlashSaleActivity', ...answer(null) })
  await text(page, '首页').filter({ visible: true }).tap()
  await expect(page.getByText('稍后再试')).toBeVisible()
  await expect(text(page, '限时秒杀')).toHaveCount(0)
  await expect(page.locator('.banner')).toBeVisible()
})

test('an advert opens a web page with its whole address, and nothing that is no page', async ({ page, backend }) => {
  const address = `${backend.url}/serviceLink/delivery?a=1&b=2`
  await backend.trouble({ name: 'home_page_adver', ...answer([{ id: 1, adverType: 3, adverLink: address }]) })
  await page.goto('/')
  await page.locator('.banner').tap()
  await expect(page.locator('iframe')).toHaveAttribute('src', address)

  await backend.trouble({ name: 'home_page_adver', ...answer([{ id: 2, adverType: 3, adverLink: 'javascript:alert(1)//https:', picUrl: 'pictures/fire.svg' }]) })
  await page.goBack()
  await page.locator('.banner img').tap()
  await expect(page.getByText('该页面暂时无法打开')).toBeVisible()
})

test('the flash sale is read again when it ends and every minute, but not behind another page', async ({ page, backend }) => {
  const asked = async () => (await backend.calls('getFlashSaleActivity')).length
  const productList = [{ activitySalePrice: 100 }]
  await backend.trouble({ name: 'getFlashSaleActivity', ...answer({ id: 1, countdownSeconds: 30, productList }) })
  await loginAs(page, SHOP_BUYER)
  await page.clock.install()
  await page.goto('/')
  await expect(page.getByText('距结束：')).toBeVisible()
  await backend.trouble({ name: 'getFlashSaleActivity', ...answer({ id: 2, nextStartCountdownSeconds: 900, productList }) })
  await rest(page)
  await page.clock.fastForward(31_000)
  await expect(page.getByText('距开始：')).toBeVisible()
  await rest(page)
  await page.clock.fastForward(30_000)
  await expect.poll(asked).toBe(3)

  await text(page, '我的订单').tap()
  await expect(page).toHaveURL(/order\/order/)
  await expect(page.locator('.order-card').first()).toBeVisible()
  await expect(page.locator('.blocks')).toHaveCount(0)
  await rest(page)
  await page.clock.fastForward(130_000)
  expect(await asked()).toBe(3)
})

test('a buyer from afar picks a region, and adds goods from their origin', async ({ page, backend }) => {
  await backend.trouble({ name: 'noReadNum', ...answer(3) })
  await loginAs(page, PERSONAL_USER)
  await page.goto('/')
  await arrived(page)
  await page.evaluate(() => Object.assign(Object.values((document.querySelector('#app') as any).__vue_app__.config.globalProperties.$pinia.state.value)[0]!, { islocalModel: false }))
  await expect(page.getByLabel('消息')).toHaveText('3')
  await page.locator('.region').tap()
  await text(page, '贵州省 · 遵义市').tap()
  await expect.poll(async () => (await backend.calls('findExclusiveProductList')).filter(({ search }) => search.saleCity === '贵州省,遵义市').length).toBe(3)

  const { shopCount } = await storeState(page)
  await page.locator('uni-button', { hasText: '加入购物车' }).first().tap()
  await expect(page.getByText('添加成功')).toBeVisible()
  await expect.poll(async () => (await storeState(page)).shopCount).toBeGreaterThan(shopCount)
  await expect(page).not.toHaveURL(/goodsInfo/)
})
