import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { timeoutOf } from './deadlines'

export enum StockOutState {
  Pending = 1,
  Handled = 2,
  Expired = 3,
}

/** Who makes up for what is missing. */
export enum RepurchaseMode {
  Supplier = 1,
  Platform = 2,
}

export interface StockoutLine {
  id: number
  bookCode?: string | null
  bookTime?: Time
  stockQuestion?: string | null
  handleState?: Code | null
  timeoutValue?: Code | null
  productPic?: string | null
  productName?: string | null
  skuValue?: string | null
  stockAmount?: number | null
  actualTruePrice?: Fen
  reportUserName?: string | null
  reportTime?: Time
  stockReason?: string | null
  repurchaseMode?: Code | null
  repurchaseModeTime?: Time
  /** The platform's answer. */
  handleResult?: string | null
  handleTime?: Time
}

export const stockOutStates = [
  { value: StockOutState.Pending, label: '待处理', tone: 'orange' },
  { value: StockOutState.Handled, label: '已处理', tone: 'green' },
  { value: StockOutState.Expired, label: '已过期', tone: 'grey' },
] as const

export function isPending({ handleState }: StockoutLine): boolean {
  return sameCode(handleState, StockOutState.Pending)
}

/** When the supplier's choice ends: with the last whole second; 0 for a line that offers none. */
export function decisionEnd(line: StockoutLine): number {
  return isPending(line) ? Math.max(timeoutOf(line) - 999, 0) : 0
}

export function canDecide(line: StockoutLine, now: number): boolean {
  return decisionEnd(line) > now
}

export function hasResult(line: StockoutLine): boolean {
  return !isPending(line) && !!line.repurchaseMode
}
