import type { World } from '../../world'
import type { Buyer } from '../account/world'
import { Role } from '../../../src/models/account/role'
import { OrderState } from '../../../src/models/order/order'
import { part } from '../../part'
import { adjustmentsOf, ordersOfBuyer } from '../order/world'

export const FREE_DELIVERY_FROM = 10000
export const INSTANT = { storageCode: 'ZTD001', fee: 600, freeFrom: 9900, minutes: 45 }
export const WINDOWS = [[5, 9], [9, 12], [14, 18], [18, 21]].map(([start, end]) => ({ startTime: start * 3600, endTime: end * 3600 }))

export const STOCK_OUT_OPTIONS = [
  { id: 1, name: '电话沟通', recommend: 1, extend: '<p>缺货时客服会<b>电话联系您</b>，确认换货或退款。</p>' },
  { id: 2, name: '直接退款', recommend: 0, extend: '<p>其他商品照常配送，缺货商品的货款原路退回。</p>' },
]

/** Free deliveries that members have left, by user code. */
export const memberDeliveriesOf = part(() => new Map([['U13800000007', 2]]))

export function shopOf({ users }: World, { relationCode }: Buyer) {
  return users.flatMap(({ shops }) => shops).find(({ restaurantCode }) => restaurantCode === relationCode)
}

/** The fee of a scheduled delivery below the threshold. Persons pay for instant deliveries only, and the contract of a big-B shop includes delivery. */
export function deliveryFee(world: World, buyer: Buyer): number {
  return buyer.roleCode === Role.Personal || shopOf(world, buyer)?.isShowMoney === 2 ? 0 : 800
}

export function paysOnAccount({ roleCode, relationCode }: Buyer): boolean {
  return roleCode === Role.Government && relationCode === '101'
}

/** Make-up amounts that no order has taken on yet. */
export function pendingMakeUps(world: World, buyer: Buyer) {
  const orders = ordersOfBuyer(world, buyer)
  const taken = orders.filter(({ state }) => state !== OrderState.Cancelled).flatMap(({ settles }) => settles)
  return adjustmentsOf(orders).filter(({ adjustment }) => adjustment.type === '1' && adjustment.status === 1 && !taken.includes(adjustment))
}
