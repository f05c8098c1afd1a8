import type { Page } from '@playwright/test'
import type { Backend } from '../support'
import { newLine, shelfOf } from '../../../demo/areas/cart/world'
import { pendingMakeUps } from '../../../demo/areas/checkout/terms'
import { amountsOf, ordersOf } from '../../../demo/areas/order/world'
import { button } from '../gestures'
import { expect, loginAs, rest } from '../support'

export const buyers = {
  personal: { mobile: '13800000004', roleCode: 3, relationCode: 'U13800000004' },
  shop: { mobile: '13800000002', roleCode: 2, relationCode: 'R0001' },
  billShop: { mobile: '13800000002', roleCode: 2, relationCode: 'R0002' },
  enterprise: { mobile: '13800000003', roleCode: 1, relationCode: '101' },
}

type Buyer = typeof buyers.shop
/** Amounts of products' first norms, by the beginning of the product's name. */
export type Goods = Record<string, number>

export const row = (page: Page, text: string) => page.locator('.order-row', { hasText: text })
export const payOption = (page: Page, text: string) => page.locator('.pay-option', { hasText: text })
export const cashier = (page: Page, choice: string) => page.locator('.uni-actionsheet').getByText(choice, { exact: true }).filter({ visible: true }).tap()

/** Makes these goods all that the buyer's cart holds. */
export function fillCart({ world }: Backend, buyer: Buyer, goods: Goods) {
  shelfOf(world, buyer).wishes = []
  shelfOf(world, buyer).lines = Object.entries(goods).map(([name, amount]) => {
    const product = world.goods.find(({ productName }) => productName.startsWith(name))!
    return newLine(world, product, product.normWeChartVo[0], { amount, userCode: `U${buyer.mobile}` })
  })
}

/** Logs in and settles a cart of these goods. */
export async function checkOut(page: Page, backend: Backend, buyer: Buyer, goods: Goods) {
  const user = backend.world.users.find(({ info }) => info.mobile === buyer.mobile)!
  // The first shop is the one that the session starts with.
  user.shops.sort((a, b) => Number(b.restaurantCode === buyer.relationCode) - Number(a.restaurantCode === buyer.relationCode))
  fillCart(backend, buyer, goods)
  await loginAs(page, buyer.mobile)
  if (buyer.roleCode === 1) {
    await page.goto('/#/pages/minePack/chooseRole')
    await page.getByText(user.teams[0].name).tap()
    // Only the home page makes an enterprise's prices visible.
    await expect.poll(() => page.evaluate(() => JSON.parse(localStorage.lifeData).data)).toMatchObject({ chooseRole: { code: 1 }, hideProductPrice: false })
    await page.goto('/demo/blank')
  }
  await page.goto('/#/pages/cart/cart')
  await settle(page, goods)
}

export async function settle(page: Page, goods: Goods) {
  const count = Object.values(goods).reduce((sum, amount) => sum + amount)
  await expect(page.locator('.line-row')).toHaveCount(Object.keys(goods).length)
  if (!await button(page, `去结算(${count})`).count())
    await page.locator('.total-bar').getByText('全选').tap()
  await button(page, `去结算(${count})`).tap()
  await expect(page.getByText('请确认订单信息')).toBeVisible()
  await rest(page)
}

export async function expectPayable(page: Page, fen: number) {
  await expect(page.locator('.payable')).toHaveText(`合计 ${(fen / 100).toFixed(2)}元`)
}

/** The orders that the app has placed. */
export function placedOrders({ world }: Backend) {
  return ordersOf(world).filter(({ travels }) => travels).map(order => ({ ...order, ...amountsOf(order) }))
}

/** The make-up amounts that the buyer's next order pays. */
export function owedBy({ world }: Backend, buyer: Buyer): number {
  return pendingMakeUps(world, buyer).reduce((sum, { adjustment }) => sum + adjustment.amount, 0)
}
