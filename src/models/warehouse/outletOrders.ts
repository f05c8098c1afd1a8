import type { Choice } from '../common/choices'
import type { OrderRecord } from '../order/order'
import { isPickUp, OrderKind, OrderState } from '../order/order'

export const OUTLET_TABS = [
  { value: OrderState.ToShip, label: '待发货', click: 'clickMyWaitSend' },
  { value: OrderState.Shipped, label: '待收货', click: 'clickMyWaitReceive' },
  { value: OrderState.Finished, label: '已完成', click: 'clickMyFinish' },
  { value: OrderState.Cancelled, label: '已取消', click: 'clickMyCancel' },
] as const

export const ORDER_TYPES: Choice[] = [
  { value: '', label: '全部' },
  { value: OrderKind.PickUp, label: '即刻自提' },
  { value: OrderKind.Online, label: '网点自提' },
]

export type StockingOrder = Pick<OrderRecord, 'bookCode' | 'bookTime' | 'state'> & { storageName?: string | null }
export type OrderCandidate = Partial<Pick<OrderRecord, 'bookCode' | 'thirdCode' | 'relationName'>>

export function orderTypeTag(order: OrderRecord): string | undefined {
  if (isPickUp(order))
    return order.storageCode ? '即刻自提' : '网点自提'
}

/** The first ten of the found orders; if there are eleven, all of them. */
export function offeredCandidates<T>(found: T[]): T[] {
  return found.length > 11 ? found.slice(0, 10) : found
}
