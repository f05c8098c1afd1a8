import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'
import { sameCode } from '../../common/codes'

/** The supplier's answer to a statement; a queried one stays unconfirmed. */
export enum StatementAnswer {
  Query = 1,
  Confirm = 2,
}

/** What the platform keeps of a sale. */
export interface Charges {
  otherAmount?: number | null
  fineAmount?: number | null
  serviceAmount?: number | null
  connectionAmount?: number | null
  supplementaryAmount?: number | null
  storageAmount?: number | null
}

export interface Settlement extends Charges {
  /** Due to the supplier; below 0 when it owes. */
  billAmount?: number | null
  saleAmount?: number | null
  refundAmount?: number | null
}

export interface Statement extends Settlement {
  id: number
  createTime?: Time
  /** "1" until the supplier has confirmed it. */
  confirmStatus?: string | null
  /** Seconds left to answer. */
  remainingConfirmTime?: number | null
  paymentStatus?: string | null
  /** An adjustment by the platform's finance staff. */
  adjustedAmount?: number | null
  adjustedAmountDesc?: string | null
  orderQuantity?: number | null
}

export interface SoldGoods {
  productNormId: number
  productPic?: string | null
  productName: string
  skuValue?: string | null
}

/** An order that no statement covers yet. */
export interface UnreconciledOrder {
  bookCode: string
  state: number
  bookTime?: Time
  /** The number of pieces. */
  amount: number
  truePrice: number
  bookProductList?: (SoldGoods & { amount: number, unitPrice: number, truePrice: number })[] | null
}

export interface UnreconciledTotals {
  /** The number of orders. */
  amount?: number | null
  truePrice?: number | null
}

export interface StatementLine extends SoldGoods, Settlement {
  itemQuantity: number
  /** Per cent. */
  serviceRate?: number | null
  connectionRate?: number | null
}

export interface StatementOrder {
  bookCode: string
  statementStatus?: string | null
  bookTime?: Time
  productList?: StatementLine[] | null
}

export const PAID = '2'

export const paymentStates: Choice<string>[] = [
  { label: '待打款', value: '1', tone: 'orange' },
  { label: '已打款', value: PAID, tone: 'green' },
]

export const reconciliationStates: Choice<string>[] = [
  { label: '待对账', value: '1', tone: 'orange' },
  { label: '已对账', value: '2', tone: 'green' },
]

export function chargesTotal({ otherAmount, fineAmount, serviceAmount, connectionAmount, supplementaryAmount, storageAmount }: Charges): number {
  return [otherAmount, fineAmount, serviceAmount, connectionAmount, supplementaryAmount, storageAmount].reduce<number>((sum, fen) => sum + Number(fen ?? 0), 0)
}

export function awaitsAnswer({ confirmStatus, remainingConfirmTime }: Partial<Statement>): boolean {
  return sameCode(confirmStatus, 1) && Number(remainingConfirmTime) > 0
}
