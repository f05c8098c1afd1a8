import type { Time } from '../common/dates'
import { sameCode } from '../common/codes'

export const AdjustmentType = { MakeUp: '1', Refund: '2' } as const

/** The difference between the ordered and the delivered weight of an order line. */
export interface WeightAdjustment {
  id: number
  bookId: number
  bookCode: string
  type: string
  /** 1 pending, 2 done. */
  status: number
  amount: number
  /** In jin. */
  quantity: number
  createTime: Time
  payTime?: Time
}

const MARKS: Record<string, string> = { '1 1': '【未补】', '1 2': '【已补】', '2 1': '【未退】', '2 2': '【已退】' }

export function adjustmentMark({ type, status }: WeightAdjustment): string {
  return MARKS[`${type} ${status}`] ?? '-'
}

export function isMakeUp({ type }: WeightAdjustment): boolean {
  return sameCode(type, AdjustmentType.MakeUp)
}

export function isPending({ status }: WeightAdjustment): boolean {
  return sameCode(status, 1)
}
