import type { Choice } from '../common/choices'
import { OrderState } from './order'

export interface SubShop {
  restaurantCode: string
  restaurantName: string
}

/** What narrows the order tab; an empty text narrows nothing. */
export interface OrderFilter {
  restaurantCode: string
  /** Once a sub-shop has been chosen. */
  restaurantName?: string
  startBookTime: string
  endBookTime: string
}

export function noFilter(): OrderFilter {
  return { restaurantCode: '', startBookTime: '', endBookTime: '' }
}

export function narrows({ restaurantCode, startBookTime, endBookTime }: OrderFilter): boolean {
  return Boolean(restaurantCode || startBookTime || endBookTime)
}

export const ORDER_TABS: Choice[] = [
  { value: '', label: '全部订单' },
  { value: OrderState.Unpaid, label: '待支付' },
  { value: OrderState.ToShip, label: '待发货' },
  { value: OrderState.Shipped, label: '待收货' },
  { value: OrderState.Received, label: '已收货' },
  { value: OrderState.Finished, label: '已完成' },
  { value: OrderState.Cancelled, label: '已取消' },
]
