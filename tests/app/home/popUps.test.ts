import { homeOf } from '../../../demo/areas/home/world'
import { button } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const SHOP_BUYER = '13800000002'
const OUTDATED = '13800000003'
const PERSONAL = '13800000004'
const NEVER_ORDERED = '13800000005'

test('a new user claims the welcome coupons, also when an empty list of held ones comes last', async ({ page, backend }) => {
  homeOf(backend.world).interrupts = true
  await backend.trouble({ name: 'getUpWindowList', body: { code: 0, data: {} } })
  await backend.trouble({ name: 'findNewCouponsByParam', delay: 500 })
  await loginAs(page, NEVER_ORDERED)
  const held = page.waitForResponse(/findNewCouponsByParam/)
  await page.goto('/')
  await held
  await button(page, '领取全部优惠券').tap()
  await expect(page.getByText('领取成功，请前往我的-优惠券查看')).toBeVisible()
  await expect(button(page, '去使用')).toBeVisible()
  await expect(button(page, '领取全部优惠券')).toHaveCount(0)
  expect(await backend.calls('getNewCoupons')).toMatchObject([{ roleCode: 3, relationName: '个人用户', ids: [691, 692, 693] }])
})

test('the reminder waits for the advert, closes by itself, and comes once a day', async ({ page, backend }) => {
  homeOf(backend.world).interrupts = true
  await backend.trouble({ name: 'getWaitReviewBook', delay: 1000 })
  await loginAs(page, SHOP_BUYER)
  await page.clock.install()
  const waiting = page.waitForResponse(/getWaitReviewBook/)
  await page.goto('/')
  await waiting
  await expect(page.locator('.adverts')).toBeVisible()
  await expect(button(page, '去评价')).toHaveCount(0)
  await page.getByLabel('关闭').tap()
  await expect(button(page, '去评价')).toBeVisible()
  await page.clock.fastForward(21_000)
  await expect(button(page, '去评价')).toHaveCount(0)

  await backend.trouble({ name: 'getUpWindowList', body: { code: 0, data: {} } })
  const again = page.waitForResponse(/getWaitReviewBook/)
  await page.reload()
  await again
  await page.locator('.mall-menu').getByText('水产').tap()
  await expect(page).toHaveURL(/goods\/goods/)
  await page.clock.setSystemTime(Date.now() + 24 * 3600_000)
  await page.getByText('首页', { exact: true }).filter({ visible: true }).tap()
  await expect(button(page, '去评价')).toBeVisible()
})

test('shared goods are bought from the home page; a guest logs in first', async ({ page, backend }) => {
  const link = `/#/pages/index/index?id=2002&timeInfo=${encodeURIComponent('{"isActivity":1,"instanceId":77}')}`
  await page.goto(link)
  await button(page, '立即购买').tap()
  await expect(page).toHaveURL(/login\/login/)

  await loginAs(page, SHOP_BUYER)
  await page.goto(link)
  await expect(page.locator('.shared')).toContainText('小青菜')
  await button(page, '立即购买').tap()
  await expect(page).toHaveURL(/cart\/cart/)
  expect(await backend.calls('addCart')).toMatchObject([{ productId: 2002, productNormId: 20020, amount: 1, instanceId: 77 }])
})

test('goods that a shop has shared are bought by a personal user too', async ({ page, backend }) => {
  await loginAs(page, PERSONAL)
  await page.goto('/#/pages/index/index?id=2002&role=2')
  await button(page, '立即购买').tap()
  await expect(page).toHaveURL(/cart\/cart/)
  // The backend would refuse a personal user who asks for goods as a shop.
  expect((await backend.calls('findWebChartById'))[0]).toMatchObject({ relationCode: '', roleCode: 3 })
})

test('a user who closes the shared goods before they are in the cart is not taken there', async ({ page, backend }) => {
  await loginAs(page, SHOP_BUYER)
  await page.goto('/#/pages/index/index?id=2002')
  await expect(page.locator('.shared')).toContainText('小青菜')
  const letGo = await backend.hold('addCart')
  await button(page, '立即购买').tap()
  await expect.poll(() => backend.calls('addCart')).toHaveLength(1)
  await page.getByLabel('关闭').tap()
  await page.locator('.tab-bar:visible').getByText('分类').tap()
  letGo()
  await rest(page)
  await expect(page).toHaveURL(/goods\/goods/)
})

test('a forced upgrade is offered even if the version service answers after the home page is there', async ({ page, backend }) => {
  await backend.trouble({ name: 'kelvarversion', body: { data: { number: '99999', versionName: '第三版', upgradeInstall: true } } })
  await page.goto('/')
  await expect(page.getByText('第三版')).toBeVisible()
  await expect(page.getByLabel('关闭')).toHaveCount(0)
})

test('a newer version is downloaded and installed', async ({ page, backend }) => {
  homeOf(backend.world).interrupts = true
  await loginAs(page, OUTDATED)
  await page.goto('/')
  await button(page, '立即更新').tap()
  await expect(page.getByText('新版本已安装')).toBeVisible()
  await expect(page.getByText('发现新版本')).toHaveCount(0)
})

for (const { name, address } of [
  { name: 'can\'t be fetched', address: (host: string) => `${host}/upload/none.apk` },
  { name: 'comes from a foreign host without https', address: (host: string) => `${host.replace('127.0.0.1', 'localhost')}/pictures/fire.svg` },
]) {
  test(`a forced upgrade whose package ${name} can be tried again, and not closed`, async ({ page, backend }) => {
    const fetched: string[] = []
    page.on('request', request => fetched.push(request.url()))
    await backend.trouble({ name: 'upgrade', body: { code: 0, data: { versionName: '2.0', upgradeInstall: 1, downloadUrl: address(backend.url) } } })
    await page.goto('/')
    await button(page, '立即更新').tap()
    await expect(page.getByText('更新失败')).toBeVisible()
    await expect(button(page, '立即更新')).toBeVisible()
    await expect(page.getByLabel('关闭')).toHaveCount(0)
    expect(fetched.filter(url => url.includes('localhost'))).toEqual([])
  })
}
