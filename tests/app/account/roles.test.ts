import type { Page } from '@playwright/test'
import type { StoreState } from '../../../src/store/state'
import { agree } from '../gestures'
import { expect, loginAs, rest, test } from '../support'

const saved = (page: Page): Promise<StoreState> => page.evaluate(() => JSON.parse(localStorage.lifeData).data)
const tab = (page: Page, name: string) => page.locator('.tab-bar').getByText(name, { exact: true })
const confirm = (page: Page) => page.getByText('确定', { exact: true }).tap()
/** The home page refuses to switch roles until its first goods are there. */
async function switchRole(page: Page, name: string) {
  await tab(page, '首页').tap()
  await expect(page.locator('.product-card').first()).toBeVisible()
  await page.getByText(name).tap()
}

const item = (page: Page, text: string) => page.getByText(text, { exact: true })

test('a shop buyer goes over to the other shop, buys for themselves and comes back, and every screen follows', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await page.getByText('李姐酸汤鱼').tap()
  await expect(page.locator('.role', { hasText: '李姐酸汤鱼' })).toContainText('当前')

  await backend.trouble({ name: 'switchRestaurant', body: { code: 500, desc: '店铺繁忙' } })
  await page.getByText('李姐肠旺面花果园店').tap()
  await expect(page.getByText('店铺繁忙')).toBeVisible()
  expect((await saved(page)).chooseRole).toMatchObject({ id: 'R0001', name: '李姐酸汤鱼' })

  const before = await saved(page)
  await backend.trouble({ name: 'findByResTel', delay: 1500 })
  await page.getByText('李姐肠旺面花果园店').tap()
  await expect(page).toHaveURL(/#\/$/)
  await expect(page.getByText('李姐肠旺面花果园店')).toBeVisible()
  expect((await saved(page)).tokenData?.token).not.toBe(before.tokenData?.token)
  await tab(page, '我的').tap()
  await expect(page.getByText('李姐肠旺面花果园店')).toBeVisible()
  await expect(item(page, '我的账单')).toBeVisible()

  await switchRole(page, '积分商城')
  await tab(page, '我的').tap()
  await expect(item(page, '助力抢好货')).toBeVisible()
  await expect(item(page, '账户余额')).toBeHidden()
  await expect(page.getByText('李姐肠旺面花果园店')).toBeVisible()
  // The user's staff record in the shop has arrived by now; its name doesn't belong to the personal role.
  await expect.poll(async () => (await saved(page)).chooseRole).not.toHaveProperty('waiterName')

  await switchRole(page, '店铺进货')
  await expect(page.getByText('李姐肠旺面花果园店')).toBeVisible()
  expect(await saved(page)).toMatchObject({ chooseRole: { code: 2, id: 'R0002' }, hideProductPrice: false })
})

test('a buyer who goes back before the other shop has been taken sees its goods there', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await page.getByText('李姐酸汤鱼').tap()
  const answer = await backend.hold('switchRestaurant')
  await page.getByText('李姐肠旺面花果园店').tap()
  await expect.poll(async () => (await backend.calls('switchRestaurant')).at(-1)).toMatchObject({ restaurantCode: 'R0002' })
  await page.goBack()
  answer()
  await expect.poll(async () => (await backend.calls('getAmount')).at(-1)).toMatchObject({ relationCode: 'R0002' })
})

test('a buyer whose chosen shop is not in the list any more goes on with the first one', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.evaluate(() => localStorage.lifeData = localStorage.lifeData.replace(/R0001/g, 'R0009'))
  await page.goto('/#/pages/minePack/chooseRole')
  await expect(page).toHaveURL(/#\/$/)
  await expect.poll(async () => (await saved(page)).chooseRole).toMatchObject({ id: 'R0001', waiterName: '李红梅' })
})

test('who buys for themselves becomes the buyer of a shop only by a tap on it', async ({ page }) => {
  await loginAs(page, '13800000002')
  await page.goto('/')
  await switchRole(page, '积分商城')
  await page.goto('/#/pages/minePack/chooseRole')
  await page.getByText('李姐肠旺面花果园店').tap()
  await expect(page).toHaveURL(/#\/$/)
  await expect.poll(async () => (await saved(page)).chooseRole).toMatchObject({ id: 'R0002' })
})

for (const [late, what] of [['getUserRestaurantList', 'their shops are looked up'], ['switchRestaurant', 'their first shop is taken']]) {
  test(`who has gone from the goods for shops to their own orders buys for themselves, also when ${what} late`, async ({ page, backend }) => {
    await loginAs(page, '13800000004')
    const [, shopBuyer, , user] = backend.world.users
    user.shops = shopBuyer.shops
    await page.goto('/')
    const answer = await backend.hold(late)
    await switchRole(page, '店铺进货')
    await expect.poll(() => backend.calls(late)).toHaveLength(1)
    await tab(page, '订单').tap()
    await expect.poll(async () => (await saved(page)).chooseRole).toMatchObject({ code: 3 })
    answer()
    await rest(page)
    expect(await saved(page)).toMatchObject({ chooseRole: { code: 3 } })
  })
}

test('an enterprise buyer picks another unit and sees its prices', async ({ page, backend }) => {
  await loginAs(page, '13800000003')
  await page.goto('/')
  await expect(page.getByText('添加')).toBeVisible()
  await page.getByText('欢迎使用Tarsel进货').tap()
  await page.getByText('观山湖区机关食堂').tap()
  await expect(page).toHaveURL(/#\/$/)
  await expect.poll(() => saved(page)).toMatchObject({ chooseRole: { code: 1, id: 102, receiver: '王建国' }, hideProductPrice: false })
  expect(await backend.calls('getUserRestaurantList')).toHaveLength(1)
  await tab(page, '我的').tap()
  await expect(page.getByText('观山湖区机关食堂')).toBeVisible()
  await expect(page.getByText('我的积分(分)')).toBeHidden()
})

test('an expired session that can not be renewed ends with a logout, by the user or, when that has failed, by itself', async ({ page, backend }) => {
  for (const way of ['user', 'itself']) {
    await loginAs(page, '13800000004')
    await page.goto('/#/pages/minePack/systemSettings')
    await backend.trouble({ name: 'loginOut', status: way === 'user' ? 401 : 503 })
    await page.locator('uni-button', { hasText: '退出登录' }).tap()
    await confirm(page)
    if (way === 'itself') {
      await agree(page, '知道了')
      await backend.trouble({ name: 'getSupplierByUser', times: Infinity, status: 401 })
      await page.goto('/#/pages/mine/mine')
      await agree(page, '取消')
      await tab(page, '首页').tap()
      await expect(page).toHaveURL(/#\/$/)
      await tab(page, '我的').tap()
      await expect(page).toHaveURL(/mine/)
    }
    await expect(page).toHaveURL(/#\/$/)
    expect(await saved(page)).toMatchObject({ hideProductPrice: true, autoLogin: false })
    expect(JSON.stringify(await saved(page))).not.toMatch(/token"|陈|13800000004/)
  }
})

test('an account is given up only when the customer service knows of it', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/minePack/systemSettings')
  await backend.trouble({ name: 'submitFeedback', status: 500, body: { desc: '客服繁忙' } })
  await item(page, '注销账号').tap()
  await confirm(page)
  await expect(page.getByText('客服繁忙')).toBeVisible()
  await agree(page, '知道了')
  expect(await saved(page)).toMatchObject({ tokenData: { userCode: 'U13800000002' } })

  await backend.trouble({ name: 'loginOut', status: 500 })
  await item(page, '注销账号').tap()
  await confirm(page)
  await expect(page).toHaveURL(/#\/$/)
  expect((await backend.calls('submitFeedback')).at(-1)).toMatchObject({ issueType: '3', problemDescription: '申请注销账号 U13800000002 13800000002' })
  expect(JSON.stringify(await saved(page))).not.toMatch(/token"|R0001|李/)
})

test('an account whose session has expired is not given up: its user is told, and logs in again', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/minePack/systemSettings')
  await backend.trouble({ name: 'submitFeedback', body: { code: 401, desc: '登录已过期' } })
  await item(page, '注销账号').tap()
  await confirm(page)
  await expect(page.getByText('登录已过期')).toBeVisible()
  await expect(page).toHaveURL(/login\/login/)
})

test('a shop buyer changes the password of the key box once it is known, and may leave it empty', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await backend.trouble({ name: 'findInfoByRestaurantCode', status: 503 })
  await page.goto('/#/pages/minePack/systemSettings')
  await agree(page, '知道了')
  await item(page, '设置钥匙盒密码').tap()
  await expect(item(page, '******')).toBeVisible()
  const field = page.getByRole('textbox')
  await expect(field).toHaveValue('8866')
  await field.fill('')
  const save = page.locator('uni-button', { hasText: '确定' })
  await backend.trouble({ name: 'updateResKeyPasswordById', body: { code: 500, desc: '' } })
  await save.tap()
  await expect(page.getByText('操作失败')).toBeVisible()
  await save.tap()
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(item(page, '******')).toBeHidden()
  expect((await backend.calls('updateResKeyPasswordById')).at(-1)).toMatchObject({ restaurantCode: 'R0001', keyPassword: '' })
})

for (const { mobile, says } of [{ mobile: '13800000004', says: '【您还没有成为供应商！】' }, { mobile: '13800000006', says: '【您的账号已被禁用，请联系管理员！】' }]) {
  test(`the supplier entry tells ${mobile}: ${says}`, async ({ page }) => {
    await loginAs(page, mobile)
    await page.goto('/#/pages/mine/mine')
    await page.waitForLoadState('networkidle')
    await item(page, '供应商管理').tap()
    await expect(page.getByText(says)).toBeVisible()
  })
}

for (const trouble of [{ delay: 3000 }, { status: 503 }]) {
  test(`a supplier gets to the workspace although the question who they are has ${JSON.stringify(trouble)}`, async ({ page, backend }) => {
    await loginAs(page, '13800000005')
    await backend.trouble({ name: 'getSupplierByUser', ...trouble })
    await page.goto('/#/pages/mine/mine')
    await item(page, '供应商管理').tap()
    await expect(page).toHaveURL(/supplier\/index/)
  })
}

test('a user without an adviser is told so', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/mine/mine')
  await backend.trouble({ name: 'findInfoByRelationCode', body: { code: 0, data: null } })
  await item(page, '企微客服').tap()
  await expect(page.getByText('抱歉，没有获取到数据！')).toBeVisible()
})

test('a pick-up order is handed out once, by its code', async ({ page, backend }) => {
  await loginAs(page, '13800000004')
  await page.goto('/#/pages/mine/mine')
  await item(page, '核销').tap()
  await page.getByText('陈晨的取货码 ZT20260001').tap()
  await expect(page.getByText('核销成功')).toBeVisible()
  const answer = await backend.hold('checkDestroy')
  await item(page, '核销').tap()
  await page.getByText('输入其他码').tap()
  await page.getByRole('textbox').fill('ZT20260001,ZTD001,1')
  await confirm(page)
  // The first order's success says nothing of the second.
  await expect(page.getByText('加载中')).toBeVisible()
  answer()
  await expect(page.getByText('核销失败，请联系管理员！')).toBeVisible()
  expect(await backend.calls('checkDestroy')).toMatchObject([{ bookCode: 'ZT20260001', storageCode: 'ZTD001' }, {}])
})
