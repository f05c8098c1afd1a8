import type { APIRequestContext } from '@playwright/test'
import type { Phone } from './shell'
import { sleep } from '../../src/models/common/throttle'
import { buyers, fillCart } from '../app/checkout/support'
import { expect, sessionOf, test } from './support'

/** Opens a page on top of the home page. */
async function open(phone: Phone, request: APIRequestContext, mobile: string, route: string) {
  test.slow()
  await phone.start({ lifeData: await sessionOf(request, mobile) })
  await expect((await phone.view()).locator('.product-card').first()).toBeVisible()
  await phone.run(`uni.navigateTo({ url: '${route}' })`)
  await expect.poll(() => phone.route).toBe(route.replace(/\?.*/, ''))
  return phone.view()
}

test('the plus of a listed product adds it, and the product stays closed', async ({ phone, backend, request }) => {
  const list = await open(phone, request, '13800000002', '/pages/activity/moduleList?id=33&role=4')
  await list.locator('.goods-cards .plus').first().tap()
  await expect.poll(() => phone.toast).toBe('添加成功')
  expect(await backend.calls('addCart')).toHaveLength(1)
  await phone.rest()
  expect(phone.route).toBe('/pages/activity/moduleList')
})

test('each page that is asked for while another one opens is opened too; a second tap on the way to one counts for nothing, until the user has gone back', async ({ phone, request }) => {
  await open(phone, request, '13800000002', '/pages/minePack/question')
  await phone.rest()
  phone.run(`['exclusiveCode', 'systemSettings', 'systemSettings', 'systemSettings', 'address'].forEach(page => uni.navigateTo({ url: '/pages/minePack/' + page }))`)
  await expect.poll(() => phone.route).toBe('/pages/minePack/address')
  const pages = () => phone.run('getCurrentPages().map(({ route }) => route.split("/").pop()).join()')
  expect(pages()).toBe('index,question,exclusiveCode,systemSettings,address')
  await phone.rest()
  const openWallet = () => phone.run(`uni.navigateTo({ url: '/pages/minePack/wallet' })`)
  openWallet()
  await expect.poll(() => phone.route, { intervals: [10] }).toBe('/pages/minePack/wallet')
  phone.pressBack()
  openWallet()
  await expect.poll(pages).toBe('index,question,exclusiveCode,systemSettings,address,wallet')
  phone.run(`['redirectTo', 'reLaunch'].forEach(step => uni[step]({ url: '/pages/login/login' }))`)
  await expect.poll(pages).toBe('login')
})

for (const isLate of [false, true]) {
  test(`taps on a page count for nothing once another one ${isLate ? 'waits for its web view' : 'comes'}; those on the new page do`, async ({ phone, context, backend, request }) => {
    let views = 0
    let lift!: () => void
    const tapped = new Promise<void>(resolve => lift = resolve)
    // The third view is the first that opens above the cart.
    await context.route('file:///**/*.html', async (route) => {
      if (isLate && ++views > 2)
        await tapped
      await route.fallback()
    })
    fillCart(backend, buyers.shop, { 普罗旺斯西红柿: 25, 小青菜: 25 })
    const cart = await open(phone, request, buyers.shop.mobile, '/pages/cart/cart')
    await cart.getByText('全选').tap()
    await expect(cart.getByText('去结算(50)')).toBeVisible()
    if (!isLate)
      await phone.rest()
    for (const part of [cart.locator('.name').first(), cart.locator('.name').nth(1), cart.locator('.settle')])
      await part.tap()
    await expect.poll(async () => (await backend.calls('validPage')).filter(({ search }) => search.shoppingCartIdList)).toHaveLength(1)
    lift()
    await expect.poll(() => phone.route).toBe('/pages/goodsModule/goodsInfo')
    await (await phone.view()).locator('.entry', { hasText: '购物车' }).tap()
    await phone.rest()
    expect(phone.run('getCurrentPages().map(({ route }) => route.split("/").pop()).join()')).toBe('index,cart,goodsInfo,cart')
  })
}

test('a success that closes its page is told on the page below', async ({ phone, request }) => {
  const form = await open(phone, request, '13800000005', '/pages/supplier/qualificationManage?id=501&areaCode=520100')
  await form.locator('uni-button', { hasText: '提交' }).tap()
  await expect.poll(() => phone.route).toBe('/pages/index/index')
  expect(phone.toast).toBe('上传成功！')
})

for (const [name, mobile, route, row] of [
  ['the home page', '13800000002', '/pages/index/index', '.product-card'],
  ['a page that exposes a function', '13800000007', '/pages/shippingOrder/warehouseManage', '.record'],
]) {
  test(`${name} whose web process the system has ended is drawn again, and its list goes on`, async ({ phone, request }) => {
    test.slow()
    phone.system = 'iOS'
    await phone.start({ lifeData: await sessionOf(request, mobile) })
    await phone.rest()
    if (phone.route !== route)
      await phone.run(`uni.navigateTo({ url: '${route}' })`)
    await expect.poll(() => phone.route).toBe(route)
    const page = await phone.view()
    const rows = page.locator(row)
    await expect(rows.first()).toBeVisible()
    await phone.rest()

    phone.endWebProcess()
    await phone.rest()
    const shown = await rows.count()
    expect(shown).toBeGreaterThan(0)
    await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
    await expect.poll(() => rows.count()).toBeGreaterThan(shown)
  })
}

test('the back key does what a tap on the topmost mask does, and leaves the page only without one', async ({ phone, request }) => {
  const page = await open(phone, request, '13800000005', '/pages/supplier/driverManage/driverManage?id=501&areaCode=520100')
  const sheets = page.locator('.wd-popup')
  await page.locator('uni-button', { hasText: '新增' }).tap()
  await page.getByText('请选择配送员').tap()
  await expect(sheets).toHaveCount(2)

  phone.pressBack()
  await phone.rest()
  await expect(sheets).toHaveCount(2)
  await sheets.last().getByLabel('关闭').tap()
  await expect(sheets).toHaveCount(1)

  phone.pressBack()
  await expect(sheets).toHaveCount(0)
  expect(phone.route).toBe('/pages/supplier/driverManage/driverManage')
  phone.pressBack()
  expect(phone.route).toBe('/pages/index/index')
})

test('the back key leads a guest from the login page to the home page', async ({ phone }) => {
  test.slow()
  await phone.start()
  await phone.rest()
  phone.run(`uni.switchTab({ url: '/pages/mine/mine' })`)
  await expect.poll(() => phone.route).toBe('/pages/login/login')
  await phone.rest()
  phone.pressBack()
  await expect.poll(() => phone.route).toBe('/pages/index/index')
})

test('whom the home page would send to the login again can leave the app from there', async ({ phone, backend, request }) => {
  test.slow()
  const session = await sessionOf(request, '13800000002')
  await backend.expire()
  // Were this the first call to find the session ended, a dialog would offer the login.
  await backend.trouble({ name: 'AddPushUser', body: { code: 0 } })
  await phone.start({ lifeData: { ...session, chooseRole: undefined } })
  await expect.poll(() => phone.route).toBe('/pages/login/login')
  await phone.rest()
  phone.pressBack()
  await expect.poll(() => phone.said).toContain('再按一次退出应用')
})

test('an iPhone\'s swipe from the edge closes no page under a sheet', async ({ phone, request }) => {
  phone.system = 'iOS'
  const page = await open(phone, request, '13800000005', '/pages/supplier/driverManage/driverManage?id=501&areaCode=520100')
  const sheet = page.locator('.wd-popup')
  await page.locator('uni-button', { hasText: '新增' }).tap()
  await expect(sheet).toBeVisible()
  await phone.rest()
  phone.swipeBack()
  await sheet.getByLabel('关闭').tap()
  await expect(sheet).toHaveCount(0)
  await phone.rest()
  phone.swipeBack()
  expect(phone.route).toBe('/pages/index/index')
})

test('the back key leaves a search only when no filter is being chosen', async ({ phone, request }) => {
  const search = await open(phone, request, '13800000002', '/pages/goodsModule/goodsSearch?keyword=土豆')
  await search.locator('.group').first().tap()
  await expect(search.getByText('重置')).toBeVisible()
  phone.pressBack()
  await phone.rest()
  expect(phone.route).toBe('/pages/goodsModule/goodsSearch')
  await search.locator('uni-button', { hasText: '确定' }).tap()
  await expect(search.getByText('重置')).toHaveCount(0)
  phone.pressBack()
  expect(phone.route).toBe('/pages/index/index')
})

test('a call leaves a page as it was, another page is a visit to it', async ({ phone, request }) => {
  const bills = await open(phone, request, '13800000012', '/pages/myBill/index')
  const notice = bills.getByLabel('关闭')
  const ticked = bills.getByText('去结算（1）')
  await notice.tap()
  await bills.locator('.bill .tick-box').first().tap()
  await expect(ticked).toBeVisible()
  phone.takeCall()
  await phone.rest()
  await expect(ticked).toBeVisible()
  await expect(notice).toHaveCount(0)

  phone.run('uni.navigateTo({ url: "/pages/minePack/question" })')
  await expect.poll(() => phone.route).toBe('/pages/minePack/question')
  await phone.rest()
  phone.pressBack()
  await expect(notice).toBeVisible()
  await expect(ticked).toHaveCount(0)
})

test('warehouse staff land in their zone, however late the first page comes', async ({ phone, context, request }) => {
  await context.route('file:///**/*.html', async (route) => {
    await sleep(3000)
    await route.fallback()
  })
  await phone.start({ lifeData: await sessionOf(request, '13800000007') })
  await expect.poll(() => phone.route, { timeout: 60_000 }).toBe('/pages/shippingOrder/shippingOrder')
})
