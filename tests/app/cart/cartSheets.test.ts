import type { Page } from '@playwright/test'
import { button } from '../gestures'
import { expect, loginAs, rest, storeState, test } from '../support'

async function select(page: Page, ...names: string[]) {
  for (const name of names)
    await page.locator('.line-row', { hasText: name }).locator('.check-mark').tap()
}

test('goods for today and for tomorrow are settled apart, as the buyer chose them before noon', async ({ page }) => {
  await page.clock.install({ time: new Date('2026-03-04T11:59') })
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/cart/cart')
  await select(page, '普罗旺斯西红柿', '黄心土豆', '三黄鸡')
  await button(page, '去结算').tap()

  const group = (name: string) => page.locator('.group', { hasText: name })
  const chosen = page.locator('.group.chosen')
  await expect(chosen).toContainText('预计今日14:00-18:00可送达')
  await group('次日达商品').tap()
  await expect(chosen).toHaveText(/^\s*次日达商品\s*预计次日05:00-09:00可送达\s*x3\s*共1种\s*$/)
  await group('当日达商品').tap()
  await rest(page)
  await page.clock.fastForward('05:00')
  await button(page, '继续结算').tap()
  await expect(group('当日达商品')).toBeHidden()
  const { sureOrderData } = await storeState(page)
  expect(sureOrderData?.wareList.map(({ amount }: { amount: number }) => amount)).toEqual([12, 2])
})

test('goods that a promotion asks for are found and added', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/cart/cart')
  await expect(page.locator('.lines .line-row')).toHaveCount(4)
  // No entry leads to these sheets at present: they are opened as an entry would.
  const open = (operation: 'openPromotion' | 'openPromotionPrice', item: object) => page.evaluate(([operation, item]) => {
    const find = ({ component, children }: any): any => component
      ? component.exposed?.[operation] ?? find(component.subTree)
      : Array.isArray(children) && children.map(find).find(Boolean)
    return find((document.querySelector('#app') as any)._vnode)(item)
  }, [operation, item] as const)
  const sheet = page.locator('.wd-popup:visible')
  const searches = async () => (await backend.calls('findFrontFullPricePageList')).map(({ current, search }) => [current, search.supplierId, search.productName])

  await open('openPromotion', { productNormId: 20251 })
  await expect(sheet).toContainText('*至少选择一种关联商品')
  await sheet.locator('.product-line').first().getByText('选规格').tap()
  await sheet.locator('.norm-rows .plus').first().tap()
  await expect(page.getByText('加入购物车成功！')).toBeVisible()
  await sheet.getByLabel('关闭').tap()
  await expect(page.locator('.lines .line-row')).toHaveCount(5)
  await expect(sheet).toBeHidden()

  await open('openPromotionPrice', { fullPrice: 20000 })
  await expect(sheet.locator('.product-line').first()).toBeVisible()
  await expect(sheet).toContainText('*本店铺商品金额需满200.00元以上(不含促销商品)')
  await sheet.locator('input').fill('没有这种商品')
  await sheet.getByText('搜索').tap()
  await expect(sheet.locator('.product-line')).toHaveCount(0)
  expect(await searches()).toEqual([[1, '4', ''], [1, '4', '没有这种商品']])
})

test('selected lines go to the cart of a person who is searched by shop', async ({ page, backend }) => {
  await loginAs(page, '13800000002')
  await page.goto('/#/pages/cart/cart')
  await select(page, '黄心土豆', '三黄鸡')
  await page.getByText('一键分享').tap()
  await expect(page.getByText('分享2种商品，共5件')).toBeVisible()
  await button(page, '确认').tap()
  await expect(page.getByText('请先选择需要分享的用户')).toBeVisible()
  await page.locator('.person').first().tap()

  const searches = async () => (await backend.calls('findRestaurantOrWaiterByBdTelPageList')).map(({ search }) => search.restaurantName)
  await page.locator('.wd-search input').pressSequentially('花果园', { delay: 50 })
  await expect(page.locator('.shop')).toHaveCount(1)
  expect(await searches()).toEqual(['', '花果园'])
  await button(page, '确认').tap()
  await expect(page.getByText('请先选择需要分享的用户')).toBeVisible()

  await page.locator('.person', { hasText: '周小满' }).tap()
  await backend.trouble({ name: 'oneClickSharing', body: { code: 500, desc: '分享失败' } })
  for (const answer of ['分享失败', '分享成功！']) {
    await button(page, '确认').tap()
    await page.getByText('确定', { exact: true }).tap()
    await expect(page.getByText(answer)).toBeVisible()
  }
  await expect(page.locator('.shop')).toBeHidden()
  const [, shared] = await backend.calls('oneClickSharing')
  expect(shared).toMatchObject({ relationCode: 'R0002', mobile: '13900000101', list: [{ productName: expect.stringContaining('黄心土豆') }, { productName: expect.stringContaining('三黄鸡') }] })
})
