import type { Locator } from '@playwright/test'
import { press } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

test('in a wide window the page, its bars and its sheets stand in one column', async ({ page }) => {
  const inColumn = (part: Locator) => expect.poll(() => part.boundingBox()).toMatchObject({ x: 480, width: 480 })
  await page.setViewportSize({ width: 1440, height: 900 })
  await loginAs(page, '13800000002')
  await page.goto('/')
  await inColumn(page.locator('uni-page-body'))
  await inColumn(page.locator('.tab-bar'))

  await page.goto('/#/pages/cart/cart')
  await inColumn(page.locator('.u-foot-bar'))

  await page.goto('/#/pages/minePack/systemSettings')
  await page.getByText('设置钥匙盒密码').tap()
  await inColumn(page.locator('.wd-popup'))
})

test('an unknown address leads home, at the start and later', async ({ page }) => {
  for (const address of ['/#/pages/nowhere', '/#/elsewhere']) {
    await page.goto(address)
    await expect(page).not.toHaveURL(/where/)
    await expect(page.locator('.tab-bar')).toBeVisible()
  }
})

test('a page with nothing to show says so', async ({ page }) => {
  for (const [route, text] of [
    ['/pages/otherModule/webview?url=javascript:alert(1)', '页面地址无效'],
    ['/pages/about/license?type=9', '暂无证照'],
    ['/pages/minePack/systemSettings', '登录后可查看设置'],
  ]) {
    await page.goto(`/#${route}`)
    await expect(page.getByText(text)).toBeVisible()
  }
})

test('a browser\'s back button declines the question of the page that it leaves', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/order/order')
  await page.getByText('取消订单').first().waitFor()
  await page.locator('.record').first().getByText('订单编号').tap()
  await press(page, '取消订单')
  await expect(page.locator('uni-modal')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/order\/order$/)
  await expect(page.locator('uni-modal')).toBeHidden()
  expect(await backend.calls('cancelBook')).toEqual([])
})

test('a tab page that the browser\'s back button has closed works again after its forward button', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await page.locator('.product-card .name').first().tap()
  await page.locator('.entry:visible', { hasText: '购物车' }).tap()
  await page.getByText('去凑单').last().tap()
  await expect(page).toHaveURL(/goods\/goods/)
  await page.goBack()
  await expect(page).toHaveURL(/goodsInfo/)
  await page.goForward()
  await expect(page).toHaveURL(/goods\/goods/)
  await page.locator('.tab-bar:visible').getByText('订单').tap()
  await expect(page).toHaveURL(/order\/order/)
})

test('the browser\'s back button finds each tab page as it was left, and keeps their order', async ({ page }) => {
  const tabBar = page.locator('.tab-bar:visible')
  const position = () => page.evaluate(() => history.state.position)
  async function goBack() {
    await rest(page)
    const before = await position()
    await page.goBack()
    await expect.poll(position).toBe(before - 1)
  }
  await loginAs(page, '13800000002')
  await page.goto('/')
  for (const _ of ['from the home page', 'from the catalogue']) {
    await rest(page)
    await page.locator('.fab:visible').tap()
    await page.getByText('去凑单').last().tap()
    await expect(page).toHaveURL(/goods\/goods/)
  }
  await goBack()
  await page.locator('.activity-line .name').first().tap()
  await page.locator('.uni-page-head-btn:visible').tap()
  await expect(tabBar.locator('.on')).toHaveText('分类')
  await goBack()
  await expect(tabBar.locator('.on')).toHaveText('首页')
  await tabBar.getByText('订单').tap()
  await expect(page).toHaveURL(/order\/order/)
})

test('who goes back before the next page has come finds the one before at work', async ({ page }) => {
  const tabBar = page.locator('.tab-bar:visible')
  await loginAs(page, '13800000002')
  await page.goto('/')
  await page.locator('.fab').tap()
  await page.getByText('去凑单').last().waitFor()
  let letCome!: () => void
  const coming = new Promise<void>(resolve => letCome = resolve)
  await page.route('**/assets/*.js', route => coming.then(() => route.continue()))
  await page.getByText('去凑单').last().tap()
  await expect(page).toHaveURL(/goods\/goods/)
  await page.goBack()
  await expect(tabBar.locator('.on')).toHaveText('首页')
  letCome()
  await rest(page)
  await tabBar.getByText('分类').tap()
  await expect(tabBar.locator('.on')).toHaveText('分类')
})

test('a page\'s arrow leads to the page below also when that one is not open any more', async ({ page }) => {
  const catalogue = page.locator('.tab-bar:visible .on', { hasText: '分类' })
  async function leaveByArrow() {
    await page.locator('.uni-page-head-btn:visible').tap()
    await expect(catalogue).toBeVisible()
  }
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/goods/goods')
  await page.locator('.activity-line .name').first().tap()
  await page.locator('.entry:visible', { hasText: '购物车' }).tap()
  await page.getByText('去凑单').last().tap()
  await expect(catalogue).toBeVisible()
  await page.goBack()
  await leaveByArrow()

  await page.locator('.activity-line .name').first().tap()
  await expect(page).toHaveURL(/goodsInfo/)
  await page.reload()
  await leaveByArrow()
})

test('each address shows its own product, also when it was typed', async ({ page }) => {
  const isShown = (name: string) => expect(page.getByText(name).filter({ visible: true }).first()).toBeVisible()
  await page.goto('/#/pages/goodsModule/goodsInfo?id=2004')
  await isShown('芥蓝')
  await page.goto('/#/pages/goodsModule/goodsInfo?id=2024')
  await isShown('圣女果')
  await page.goBack()
  await isShown('芥蓝')
})

test('a browser\'s back button closes the picture that lies over the page', async ({ page }) => {
  const viewer = page.locator('#u-a-p > *')
  await page.goto('/#/pages/goods/goods')
  await page.locator('.activity-line .name').first().tap()
  await page.locator('.wd-swiper:visible').tap()
  await expect(viewer).toBeVisible()
  await page.goBack()
  await expect(viewer).toHaveCount(0)
})
