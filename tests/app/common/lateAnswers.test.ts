/** Whatever a button sends, its answer may come late or never, and the user may have gone on. */
import type { Page } from '@playwright/test'
import type { Trouble } from '../../../demo/server'
import { OrderState } from '../../../src/models/order/order'
import { buyers } from '../checkout/support'
import { agree, button, cards, press, switchApp, told, topSheet } from '../gestures'
import { cardOf, latestOrder, openOrders } from '../order/support'
import { expect, loginAs, rest, storeState, test } from '../support'
import { openAsStaff, openTool } from '../warehouse/support'

interface Sheet {
  call: Trouble['name']
  open: (page: Page) => Promise<void>
  reopen: (page: Page) => Promise<void>
  /** It shows figures that a lost write may have changed. */
  closesWhenLost?: boolean
}

const sheets: Record<string, Sheet> = {
  'a lottery ticket': {
    call: 'addLotteryTicket',
    async open(page) {
      await loginAs(page, buyers.personal.mobile)
      await page.goto('/#/pages/points/integral/integral?id=4&points=20')
    },
    reopen: page => press(page, '参与商品抽奖'),
  },
  'a change of stock': {
    call: 'bankStorageProduct_editsStock',
    open: page => openAsStaff(page, 'warehouseManage'),
    reopen: page => press(cards(page).first(), '修改可用量'),
    closesWhenLost: true,
  },
}

for (const [name, { call, open, reopen, closesWhenLost }] of Object.entries(sheets)) {
  test(`${name}: after a lost answer the button asks before it sends again, and its sheet waits for a late one`, async ({ page, backend }) => {
    await open(page)
    await reopen(page)
    const sheet = topSheet(page)
    await backend.trouble({ name: call, lost: true })
    await press(sheet, '确定')
    await agree(page, '知道了')
    if (closesWhenLost) {
      await expect(sheet).toBeHidden()
      await reopen(page)
    }
    await press(sheet, '确定')
    await expect(page.locator('uni-modal')).toContainText('可能已经成功')
    expect(await backend.calls(call)).toHaveLength(1)

    const answer = await backend.hold(call)
    await agree(page, '继续')
    await expect.poll(() => backend.calls(call)).toHaveLength(2)
    await sheet.getByLabel('关闭').tap()
    await told(page, '正在提交，请稍候')
    await expect(button(sheet, '确定')).toHaveClass(/is-loading/)
    answer()
    await expect(sheet).toBeHidden()
  })
}

test('a late answer of another page leaves an open sheet as it is', async ({ page, backend }) => {
  await openAsStaff(page)
  const answer = await backend.hold('addCart')
  await press(page, '加入购物车')
  await expect.poll(() => backend.calls('addCart')).toHaveLength(1)
  await openTool(page, 'warehouseManage')
  await press(cards(page).first(), '修改可用量')
  const sheet = topSheet(page)
  await sheet.locator('input').fill('7')
  answer()
  await rest(page)
  await press(sheet, '确定')
  await told(page, '操作成功！')
  expect(await backend.calls('bankStorageProduct_editsStock')).toMatchObject([{ num: '+7' }])
})

test('goods that reach the cart after their list was left count in the list that is opened next', async ({ page, backend }) => {
  await openAsStaff(page)
  const answer = await backend.hold('addCart')
  await press(page, '加入购物车')
  await expect.poll(() => backend.calls('addCart')).toHaveLength(1)
  await openTool(page, 'warehouseManage')
  await expect(cards(page).first()).toBeVisible()
  await openTool(page, 'shippingOrder')
  await expect(page.getByText('去购物车(0)')).toBeVisible()
  answer()
  await expect(page.getByText('去购物车(1)')).toBeVisible()
})

interface Leading { call: Trouble['name'], tap: (page: Page) => Promise<void> }

const leadings: Record<string, Leading> = {
  'a coupon of the person to shop with': {
    call: 'couponsSendRecordSendSave',
    async tap(page) {
      await page.goto('/#/pages/coupons/couponsReceive')
      await page.getByText('积分商城券').click()
      await press(page.locator('.coupon', { hasText: /积分商城券.*领取并使用/s }).first(), '领取并使用')
    },
  },
  'an invitation code': {
    call: 'promoteBinding',
    async tap(page) {
      await page.goto('/#/pages/minePack/inviteCode')
      await page.locator('input:visible').fill('ABCD1234')
      await button(page, '绑定该邀请码').tap()
    },
  },
}

for (const [name, { call, tap }] of Object.entries(leadings)) {
  test(`${name}: a late answer leaves the user and the buyer where they are`, async ({ page, backend }) => {
    await loginAs(page, buyers.shop.mobile)
    const answer = await backend.hold(call)
    await tap(page)
    await expect.poll(() => backend.calls(call)).toHaveLength(1)
    await page.goto('/#/pages/minePack/systemSettings')
    await expect(button(page, '退出登录')).toBeVisible()
    const { chooseRole } = await storeState(page)
    answer()
    await rest(page)
    // As long as a page stays after its success.
    await page.waitForTimeout(2000)
    await expect(page).toHaveURL(/systemSettings/)
    expect((await storeState(page)).chooseRole?.id).toBe(chooseRole?.id)
  })
}

test('a tap goes on while the whole app is in the background', async ({ page, backend }) => {
  const order = latestOrder(backend, OrderState.Finished)
  await openOrders(page)
  const answer = await backend.hold('buyAgain')
  await press(cardOf(page, order), '再次购买')
  await expect.poll(() => backend.calls('buyAgain')).toHaveLength(1)
  await switchApp(page, 'hidden')
  answer()
  await agree(page, '知道了')
  await expect(page).toHaveURL(/cart\/cart/)
})
