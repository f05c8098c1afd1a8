import type { UserInfo } from '../account/session'
import type { Choice } from '../common/choices'
import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import type { PaymentParameters } from './payment'
import { sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { priceValue } from '../common/money'
import { OrderState } from './order'

/** `accountState`: a line is reconciled once it is in a bill. */
export const AccountState = { Open: 1, Reconciled: 2 } as const
/** `settlementState` of a line. */
export const LineState = { Due: 1, Overdue: 2, Settled: 3 } as const
/** `settlementState` of a bill. */
export const BillState = { Due: 1, Overdue: 2, Settling: 3, Settled: 4 } as const

export const ALL: Choice<number> = { value: 0, label: '全部' }
export const ACCOUNT_STATES: Choice<number>[] = [
  { value: AccountState.Open, label: '未对账', tone: 'grey' },
  { value: AccountState.Reconciled, label: '已对账', tone: 'blue' },
]
export const LINE_STATES: Choice<number>[] = [
  { value: LineState.Due, label: '待结算', tone: 'orange' },
  { value: LineState.Overdue, label: '已逾期', tone: 'strong' },
  { value: LineState.Settled, label: '已结算', tone: 'green' },
]
export const BILL_STATES: Choice<number>[] = [
  { value: BillState.Due, label: '待结算', tone: 'orange' },
  { value: BillState.Overdue, label: '已逾期', tone: 'strong' },
  { value: BillState.Settling, label: '结算中', tone: 'blue' },
  { value: BillState.Settled, label: '已结算', tone: 'green' },
]
export const NAMED_ORDER_STATES: Choice<number>[] = [
  { value: OrderState.ToShip, label: '待发货', tone: 'blue' },
  { value: OrderState.Finished, label: '已完成', tone: 'green' },
  { value: OrderState.Cancelled, label: '已取消', tone: 'orange' },
]
export const OVERDUE_STATES: Choice<number>[] = [{ value: 1, label: '未逾期' }, { value: 2, label: '已逾期' }]

export const BILL_PAGE_SIZE = 20

/** One order on account. */
export interface BillLine {
  /** The order's id. */
  bookInfoId: number
  bookCode: string
  state?: number | null
  bookProductList?: { productPic?: string | null }[] | null
  productCount?: number | null
  payPrice?: Fen
  deliveryPrice?: Fen
  bookTime?: Time
  accountState?: number | null
  settlementState?: number | null
  businessName?: string | null
}

/** The lines of one shop. */
export interface BillLineGroup {
  relationName?: string | null
  bookInfoCount?: number | null
  detailListVo?: BillLine[] | null
}

export interface GeneratedBill {
  accountNumber: string
  accountTime?: Time
  accountMoney?: Fen
  bookInfoCount?: number | null
  settlementEndTime?: Time
  settlementTime?: Time
  isOverdue?: number | null
  accountLateFee?: Fen
  settlementState?: number | null
}

export interface LateFeeEntry {
  lateFeeTime?: Time
  /** Per ten thousand, a day. */
  lateFeeRate?: number | null
  lateFee?: Fen
}

export interface BillTotals {
  accountTotalPrice?: Fen
  bookInfoCount?: number | null
}

export interface BillPayment extends PaymentParameters {
  /** Alipay's order text. */
  remark: string
  orderCode: string
  payStyle: number
}

/** A payment that the payment app has reported as paid. */
export interface PaidBills extends Pick<BillPayment, 'orderCode' | 'payStyle'> {
  userCode: UserInfo['userCode']
  accountNumbers: string[]
  /** The backend has confirmed the payment. */
  isConfirmed: boolean
}

export function canBill({ accountState }: BillLine): boolean {
  return !sameCode(accountState, AccountState.Reconciled)
}

export function isPayable({ settlementState }: GeneratedBill): boolean {
  return [BillState.Due, BillState.Overdue].some(state => sameCode(settlementState, state))
}

/** Late fees are shown, but never paid here. */
export function amountDue(bills: GeneratedBill[]): number {
  return sum(bills.map(({ accountMoney }) => priceValue(accountMoney)))
}
