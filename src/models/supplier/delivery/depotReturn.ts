import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import { dateOf } from '../../common/dates'

export const ReturnState = { Waiting: 1, TakenBack: 2, Destroyed: 3, Expired: 4 } as const

export const RETURN_STATES: Choice<number>[] = [
  { value: ReturnState.Waiting, label: '待取回', tone: 'orange' },
  { value: ReturnState.TakenBack, label: '已取回', tone: 'green' },
  { value: ReturnState.Destroyed, label: '已销毁' },
  { value: ReturnState.Expired, label: '已过期' },
]

export const RETURN_SOURCES: Choice<number>[] = [
  { value: 1, label: '订单售后' },
  { value: 2, label: '用户取消' },
  { value: 3, label: '报损带回' },
]

/** Goods that have come back to the depot, and wait there for their supplier. */
export interface DepotReturnRecord {
  id: number
  orderResource?: Code | null
  status?: Code | null
  productPic?: string | null
  productName: string
  skuValue?: string | null
  bookCode?: string | null
  applyTime?: Time
  amount?: number | null
  storeName?: string | null
  lastPickUpTime?: Time
  returnHandleFile?: string | null
}

/** When the count-down ends: with the last whole second. */
export function pickUpEnd({ lastPickUpTime }: DepotReturnRecord): number {
  return lastPickUpTime ? dateOf(lastPickUpTime).valueOf() - 999 : 0
}
