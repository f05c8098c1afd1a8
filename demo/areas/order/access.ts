import type { World } from '../../world'
import type { User } from '../account/world'
import type { Order } from './world'
import { found } from '../../answer'
import { isOutletOrder } from '../warehouse/world'
import { ordersOf } from './world'

/** The orders of the user, and of the user's shops and units; for consignment staff also those of their outlet. */
export function ordersOfUser(world: World, user?: User): Order[] {
  const codes = user ? [user.info.userCode, ...user.shops.map(shop => shop.restaurantCode), ...user.teams.map(team => String(team.id))] : []
  return ordersOf(world).filter(order => codes.includes(order.buyer.relationCode) || (user?.warehouseCode && isOutletOrder(order)))
}

/** The user's order with this id or number; an order of others is not found. */
export function ownOrder({ world, user }: { world: World, user?: User }, key: unknown): Order {
  return found(ordersOfUser(world, user).find(({ id, bookCode }) => bookCode === key || id === Number(key)), '订单不存在')
}
