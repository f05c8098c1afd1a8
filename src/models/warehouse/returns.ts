import type { Choice } from '../common/choices'
import type { Time } from '../common/dates'
import type { WarehouseProduct } from './stock'

/** `storageHandleStatus` */
export const ReturnState = { Waiting: 0, Handled: 1 } as const

export const RETURN_TABS: Choice<number>[] = [
  { value: ReturnState.Waiting, label: '待处理' },
  { value: ReturnState.Handled, label: '已处理' },
]

/** Goods that a buyer sends back to the warehouse after a sale. */
export interface ReturnedItem extends WarehouseProduct {
  id: number
  productId: number
  storageCode: string
  createName?: string | null
  createTime?: Time
  /** The quantity to be received. */
  productAmount?: number | null
  unitStr?: string | null
  storageHandleAmount?: number | null
  /** Addresses with commas between. */
  storageHandlePic?: string | null
  storageHandleUser?: string | null
  storageHandleTime?: string | null
}

export function takeInBody(item: ReturnedItem, amount: number, photos: string[]) {
  return { ...item, historyId: item.id, storageHandleAmount: amount, storageHandlePic: photos.join(',') }
}
