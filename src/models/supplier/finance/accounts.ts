import type { Choice } from '../../common/choices'
import { sameCode } from '../../common/codes'

export enum AccountAnswer {
  Open = 1,
  Confirmed = 2,
  Rejected = 3,
}

export interface TodayAccount {
  /** Sales. */
  accountMoney?: number | null
  settlementMoney?: number | null
  /** After-sales. */
  totalDeductMoney?: number | null
  totalOtherMoney?: number | null
}

/** What the platform owes a supplier for one day. */
export interface AccountEntry {
  id: number
  accountNumber: string
  accountDate: string
  settlementMoney?: number | null
  paymentState?: number | null
  supplierConfirmState?: number | null
}

export interface AccountLine {
  id: number
  productName: string
  bookCode?: string | null
  amountTotal?: number | null
  skuValue?: string | null
  packgeUnitName?: string | null
  settlementMoney?: number | null
}

export interface Deduction {
  id: number
  accountNumber?: string | null
  bookCode?: string | null
  skuValue?: string | null
  amount?: number | null
  packgeUnitName?: string | null
  deductAmount?: number | null
  sourceType?: number | null
  /** The description of the deduction. */
  describeCount?: string | null
  deductTime?: string | null
}

export const deductionSources: Choice<number>[] = [
  { label: '售后', value: 1, tone: 'orange' },
  { label: '优惠券', value: 2, tone: 'purple' },
  { label: '补', value: 3, tone: 'green' },
  { label: '退', value: 4, tone: 'blue' },
]

export function isPaid({ paymentState }: AccountEntry): boolean {
  return sameCode(paymentState, 2)
}

/** A rejected account can be answered again. */
export function canAnswerAccount({ supplierConfirmState }: AccountEntry): boolean {
  return sameCode(supplierConfirmState, AccountAnswer.Open) || sameCode(supplierConfirmState, AccountAnswer.Rejected)
}
