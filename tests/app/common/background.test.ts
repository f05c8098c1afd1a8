import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { assortment } from '../../../demo/areas/bigB/world'
import { membersOf } from '../../../demo/areas/member/world'
import { dayOf } from '../../../demo/clock'
import { buyers, checkOut, row } from '../checkout/support'
import { button, field, press, takeCall, topSheet } from '../gestures'
import { openAsSupplier } from '../supplier/support'
import { expect, loginAs, rest, test } from '../support'

/** What the user has done on a page; each returns a check that it is still there. */
const cases: Record<string, (page: Page, backend: Backend) => Promise<() => Promise<void>>> = {
  'bills ticked for a payment': async (page) => {
    await loginAs(page, '13800000012')
    await page.goto('/#/pages/myBill/index')
    await topSheet(page).getByLabel('关闭').click()
    await page.locator('.bill .tick-box').first().click()
    return async () => {
      await expect(button(page, '去结算（1）')).toBeVisible()
      await expect(topSheet(page)).toHaveCount(0)
    }
  },
  'a merchant coupon taken out of the choice': async (page, backend) => {
    await checkOut(page, backend, buyers.shop, { 普罗旺斯西红柿: 25, 小青菜: 25 })
    await row(page, '商家券').tap()
    await button(page, '不使用').tap()
    await row(page, '商家券').tap()
    await page.getByText('惠水鲜菜券').tap()
    return () => expect(page.getByText('已选择1张')).toBeVisible()
  },
  'a quantity that is being typed': async (page, backend) => {
    await loginAs(page, '13800000021')
    await page.goto('/#/pages/bigBRole/bigBRole')
    await press(page.locator('.goods-line', { hasText: assortment(backend.world)[0].productName }), '输入采购数量')
    await field(topSheet(page), '采购数量').fill('7')
    return () => expect(field(topSheet(page), '采购数量')).toHaveValue('7')
  },
  'the wave and the ticks of labels': async (page, backend) => {
    await openAsSupplier(page, backend, '/pages/supplier/newPrintTag')
    await page.locator('.filter', { hasText: '商家端' }).tap()
    await topSheet(page).getByText('客户端').tap()
    await rest(page)
    await page.getByText('全选').tap()
    const ticked = page.locator('.u-foot-bar', { hasText: /共[1-9]\d*种商品/ })
    return async () => {
      await expect(page.locator('.wave.chosen')).toHaveText('凌晨送')
      await expect(ticked).toBeVisible()
    }
  },
}

for (const [name, prepare] of Object.entries(cases)) {
  test(`a call or a photo takes nothing from the user: ${name}`, async ({ page, backend }) => {
    const isKept = await prepare(page, backend)
    await isKept()
    await takeCall(page)
    await rest(page)
    await isKept()
  })
}

test('a member who comes back the next day signs in and takes the dish of that day', async ({ page, backend }) => {
  const { dishDays } = membersOf(backend.world)
  dishDays.set(`U${buyers.shop.mobile}`, dayOf(backend.world.now()))
  await loginAs(page, buyers.shop.mobile)
  await page.clock.install()
  await page.goto('/#/pages/member/member')
  const signIn = page.locator('.day', { hasText: '签到' })
  const today = await signIn.textContent()
  await page.goto('/#/pages/memberCenter/memberCenter')
  await expect(button(page, '已领取过')).toHaveCount(3)

  dishDays.clear()
  await page.clock.setSystemTime(await page.evaluate(() => Date.now() + 86_400_000))
  await takeCall(page)
  await expect(button(page, '免费领取')).toHaveCount(3)
  await page.goBack()
  await expect(signIn).not.toHaveText(today!)
})

test('warehouse staff whose check has failed find their tools all the same', async ({ page, backend }) => {
  await backend.trouble({ name: 'checkPuhuoUser', status: 500 })
  await loginAs(page, '13800000007')
  await page.goto('/#/pages/shippingOrder/warehouseManage')
  await expect(page.getByText('可用量：').first()).toBeVisible({ timeout: 40_000 })
})
