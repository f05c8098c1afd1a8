import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import { choiceOf } from '../../common/choices'
import { sameCode } from '../../common/codes'
import { isQuantity } from '../../common/texts'
import { twoDecimals } from '../goods/prices'
import { timeoutOf } from './deadlines'

export enum TaskState {
  Pending = 1,
  Handled = 2,
  Expired = 3,
  Refused = 4,
  ToDeliver = 5,
  Delivered = 6,
}

/** The two tabs of each list of make-up purchases. */
export enum WorkTab {
  Pending = 1,
  Done = 2,
}

/** `operateType` */
export enum TaskAnswer {
  Accept = 2,
  Refuse = 3,
}

export enum Mishap {
  NotBought = '1',
  Late = '2',
}

export const VOUCHER_PRINTED = 2

export interface TaskVoucher {
  id: number
  bookCode?: Code | null
  productNormId?: Code | null
  printState?: Code | null
}

export interface ExceptionReport {
  /** `Mishap` */
  type?: Code | null
  exceptionRemark?: string | null
  feedbackUserName?: string | null
  feedbackTime?: string | null
}

/** Unlike other amounts, these travel as they were typed: jin, and yuan a jin. */
export interface AmountReport {
  weight?: Code | null
  unitPrice?: Code | null
  specialRemark?: string | null
  /** Pictures, with commas between. */
  voucher?: string | null
  inputUserName?: string | null
  inputTime?: string | null
}

/** The platform's request to buy the goods of one order line and bring them to its warehouse. */
export interface SupplyTask extends ExceptionReport, AmountReport {
  id: Code
  /** The id under which the task's two reports are stored. */
  selectId?: Code | null
  handleState?: Code | null
  timeoutValue?: Code | null
  productPic?: string | null
  productName?: string | null
  skuValue?: string | null
  stockAmount?: number | null
  remark?: string | null
  bookCode?: Code | null
  productNormId?: Code | null
  reportTime?: Time
  voucherList?: TaskVoucher[] | null
  exceptionSubmitted?: boolean | number | null
  remarkSubmitted?: boolean | number | null
}

export const mishaps: Choice<Mishap>[] = [{ value: Mishap.NotBought, label: '未补采到' }, { value: Mishap.Late, label: '延迟送达' }]

const STATES: Choice[] = [
  { value: TaskState.Pending, label: '待处理', tone: 'orange' },
  { value: TaskState.Handled, label: '已处理', tone: 'green' },
  { value: TaskState.Expired, label: '已过期' },
  { value: TaskState.Refused, label: '已拒绝' },
  { value: TaskState.ToDeliver, label: '待送货到仓', tone: 'blue' },
  { value: TaskState.Delivered, label: '已交货', tone: 'green' },
]

export function workTabs(pendingCount = 0): Choice<WorkTab>[] {
  return [{ value: WorkTab.Pending, label: '待处理', count: pendingCount || undefined }, { value: WorkTab.Done, label: '已完成' }]
}

export function taskStateOf({ handleState }: SupplyTask): Omit<Choice, 'value'> {
  return choiceOf(STATES, handleState) ?? { label: '未知状态' }
}

export function awaitsAnswer({ handleState }: SupplyTask): boolean {
  return sameCode(handleState, TaskState.Pending)
}

export function canAnswer(task: SupplyTask, now: number): boolean {
  return awaitsAnswer(task) && timeoutOf(task) > now
}

/** An accepted task has labels and reports. */
export function isAccepted({ handleState }: SupplyTask): boolean {
  return Number(handleState) > TaskState.Refused
}

export function ownVoucher({ voucherList, bookCode, productNormId }: SupplyTask): TaskVoucher | undefined {
  return voucherList?.find(voucher => sameCode(voucher.bookCode, bookCode) && sameCode(voucher.productNormId, productNormId))
}

export function isPrinted(task: SupplyTask): boolean {
  return sameCode(ownVoucher(task)?.printState, VOUCHER_PRINTED)
}

export function wrongAmount({ weight, unitPrice }: Record<'weight' | 'unitPrice', string>): string | undefined {
  if (!isQuantity(weight))
    return '请输入补采商品重量'
  return isQuantity(unitPrice) ? undefined : '请输入补采商品单价'
}

/** Yuan with two decimals. */
export function totalAmountOf({ weight, unitPrice }: AmountReport): string {
  return twoDecimals(Number(weight) * Number(unitPrice) || 0)
}
