import { agree, press } from '../gestures'
import { SHOP_USER } from '../order/support'
import { expect, loginAs, storeState, test } from '../support'

test('a coupon of the points mall is received for the person, who then shops with it; the shop\'s coupons lead back to the shop', async ({ page, backend }) => {
  const roleCode = async () => (await storeState(page)).chooseRole?.code
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/coupons/couponsReceive')
  await page.getByText('积分商城券').click()
  const offer = page.locator('.coupon', { hasText: /积分商城券.*领取并使用/s }).first()

  await backend.trouble({ name: 'couponsSendRecordSendSave', body: { code: 500, desc: '优惠券已领完' } })
  await press(offer, '领取并使用')
  await expect(page.getByText('优惠券已领完')).toBeVisible()
  expect(await roleCode()).toBe(2)

  await press(offer, '领取并使用')
  await expect(page).toHaveURL(/pages\/goods\/goods/)
  expect(await roleCode()).toBe(3)
  expect((await backend.calls('couponsSendRecordSendSave')).at(-1)).toEqual({ roleCode: 3, couponsId: expect.any(Number) })

  await page.goto('/#/pages/coupons/allCoupons')
  await press(page.locator('.coupon', { hasText: '蔬菜专享券' }), '去使用')
  await expect(page).toHaveURL(/pages\/goods\/goods/)
  expect(await roleCode()).toBe(2)
})

test('the catalogue that a coupon has opened is one of the tabs', async ({ page }) => {
  const tabBar = page.locator('.tab-bar:visible')
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/coupons/allCoupons')
  await page.getByText('积分商城优惠券').tap()
  await press(page.locator('.coupon').first(), '去使用')
  for (const tab of ['首页', '分类', '首页', '分类']) {
    await tabBar.getByText(tab).tap()
    await expect(tabBar.locator('.on')).toHaveText(tab)
  }
})

test('a shop receives a coupon, finds it among its own and sees what it is for', async ({ page }) => {
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/coupons/allCoupons')
  await page.locator('.coupon', { hasText: '蔬菜专享券' }).getByText('适用指定分类').click()
  await expect(page.locator('.wd-popup').getByText('蔬菜', { exact: true })).toBeVisible()
  await page.reload()

  await press(page, '领取新优惠券')
  const offer = page.locator('.coupon', { hasText: '领取并使用' }).first()
  const name = (await offer.locator('.name').textContent())!.trim()
  await offer.locator('uni-button').last().click()
  await expect(page.getByText('领取成功！')).toBeVisible()
  await page.goBack()
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    await expect(page.locator('.coupon', { hasText: name })).toContainText('到期时间：', { timeout: 1000 })
  }).toPass()
})

test('a coupon that was received although the answer was lost can be used at once', async ({ page, backend }) => {
  await loginAs(page, SHOP_USER)
  await page.goto('/#/pages/coupons/couponsReceive')
  const name = (await page.locator('.coupon', { hasText: '领取并使用' }).first().locator('.name').textContent())!.trim()
  const offer = page.locator('.coupon', { hasText: name })
  await backend.trouble({ name: 'couponsSendRecordSendSave', lost: true })
  await press(offer, '领取')
  await agree(page, '知道了')
  await expect(offer).toContainText('去使用')
})

for (const [mobile, linked, roleCode] of [[SHOP_USER, 3, 3], [SHOP_USER, 1, 2], ['13800000004', 2, 3]] as const) {
  test(`a link for role ${linked} lists the coupons of role ${roleCode} for ${mobile}`, async ({ page, backend }) => {
    await loginAs(page, mobile)
    await page.goto(`/#/pages/coupons/myCoupons?role=${linked}`)
    await expect(page.getByText(/可使用\(\d+\)/)).toBeVisible()
    await expect.poll(async () => (await backend.calls('myCouponPage'))[0]).toMatchObject({ search: { roleCode, sendState: 1 } })
  })
}

test('the home page follows when the coupon centre has made the buyer a shop again', async ({ page }) => {
  await loginAs(page, SHOP_USER)
  await page.goto('/')
  await expect(page.locator('.product-card').first()).toBeVisible()
  await page.getByText('积分商城', { exact: true }).tap()
  await expect(page.getByText('好货严选 低价任选')).toBeVisible()
  await page.goto('/#/pages/coupons/couponsReceive')
  await press(page, '领取并使用')
  await page.locator('.tab-bar:visible').getByText('首页').tap()
  await expect(page.locator('.tab-row .tab').first()).toBeVisible()
})
