import type { Choice, Tone } from '../../common/choices'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { QuantityLine } from '../../goods/units'
import { sameCode } from '../../common/codes'
import { price, priceValue } from '../../common/money'
import { CustomerType } from '../customerType'

export enum LineState {
  ToShip = 0,
  Finished = 2,
  Cancelled = 3,
}

export enum DeliveryMode {
  Warehouse = 1,
  Direct = 2,
}

/** `performaceState`, as the backend spells it. */
export enum Fulfilment {
  Normal = 1,
  StockOut = 2,
}

/** The screen from which a stock-out is reported. */
export enum ReportSource {
  OrderLines = 1,
  Labels = 2,
}

/** One product of one order, as its supplier sees it. */
export interface SupplierOrderLine extends QuantityLine {
  id: number
  bookCode: string
  productName: string
  picture?: string | null
  payTime?: Time
  /** 0 unpaid, 3 cancelled, else paid. */
  payState?: number | null
  deliveryDate?: string | null
  beginTime?: string | null
  endTime?: string | null
  relationName?: string | null
  restaurantType?: number | null
  /** 2: a stock-out of `stockAmount` has been reported. */
  isReply?: number | null
  stockAmount?: number | null
  /** 1: settled by the weight that arrives. */
  isMoreAndLess?: number | null
  /** "2" settled. */
  moreAndLessStatus?: string | null
  /** "1" the buyer makes up, else they are refunded. */
  moreAndLessType?: string | null
  /** In jin. */
  moreAndLessQuantity?: number | null
  moreAndLessAmount?: Fen
  isFullGift?: number | null
  remark?: string | null
  isfixed?: number | null
  truePrice?: Fen
  /** Above `truePrice` when an activity has lowered the price. */
  answerTruePrice?: Fen
  /** What is left after the platform's fee. */
  deduServicetruePrice?: Fen
  deliveryTime?: Time
  /** For a cancelled line, when it was cancelled. */
  updateTime?: Time
  labelShow?: string | null
  /** 1: its label is not printed, 2: it is. */
  printerState?: number | null
  /** Set once the warehouse has stored it. */
  receiveState?: number | null
}

export interface LineCounts {
  treatSendCount?: number | null
  finishedCount?: number | null
  cancelCount?: number | null
}

export const deliveryModes = [
  { label: '配送到仓', value: DeliveryMode.Warehouse },
  { label: '直送', value: DeliveryMode.Direct },
]

const TABS = [
  { name: '待发货', value: LineState.ToShip, count: 'treatSendCount' },
  { name: '已完成', value: LineState.Finished, count: 'finishedCount' },
  { name: '已取消', value: LineState.Cancelled, count: 'cancelCount' },
] as const

export function lineTabs(counts?: LineCounts): Choice<LineState>[] {
  return TABS.map(({ name, value, count }) => ({ label: name, value, count: counts && (counts[count] ?? 0) }))
}

export function lineStateOf(param?: string): LineState {
  return TABS.find(({ value }) => value === Number(param))?.value ?? LineState.ToShip
}

export function isReported({ isReply }: SupplierOrderLine): boolean {
  return sameCode(isReply, Fulfilment.StockOut)
}

/** Only lines that are still to be shipped tell the two kinds of VIP apart. */
function vipMark({ restaurantType }: SupplierOrderLine, state: LineState): string | undefined {
  if (sameCode(restaurantType, CustomerType.Vip))
    return state === LineState.ToShip ? 'VIP普' : 'VIP'
  return state === LineState.ToShip && sameCode(restaurantType, CustomerType.PremiumVip) ? 'VIP优' : undefined
}

export function lineMarks(line: SupplierOrderLine, state: LineState): { label: string, tone: Tone }[] {
  const reported = state === LineState.ToShip ? '已缺货上报' : `已缺货上报:${line.stockAmount ?? ''}`
  const marks: [string | false | undefined, Tone][] = [
    [isReported(line) && reported, 'strong'],
    [vipMark(line, state), 'purple'],
    [sameCode(line.isMoreAndLess, 1) && '多退少补', 'blue'],
    [sameCode(line.isFullGift, 1) && '赠品', 'orange'],
    [sameCode(line.isfixed, 1) && '固定价', 'green'],
  ]
  return marks.flatMap(([label, tone]) => label ? [{ label, tone }] : [])
}

export function isUnpaid({ payState }: SupplierOrderLine): boolean {
  return !Number(payState)
}

export function paymentText(line: SupplierOrderLine): string {
  if (isUnpaid(line))
    return '未支付'
  return sameCode(line.payState, 3) ? '已取消' : '已支付'
}

export function deliveryWindow({ deliveryDate, beginTime, endTime }: Pick<SupplierOrderLine, 'deliveryDate' | 'beginTime' | 'endTime'>): string {
  return `${deliveryDate ?? ''} ${beginTime ? `${beginTime}~` : ''}${endTime ?? ''}`
}

export function soldAtActivityPrice({ answerTruePrice, truePrice }: SupplierOrderLine): boolean {
  return priceValue(answerTruePrice) > priceValue(truePrice)
}

/** What weighing has made of a line; no rows before it has been weighed. */
export function weighingRows(line: SupplierOrderLine): { label: string, value: string }[] {
  if (!sameCode(line.isMoreAndLess, 1) || !line.moreAndLessAmount)
    return []
  const way = sameCode(line.moreAndLessType, 1) ? '补' : '退'
  return [
    { label: '退补状态：', value: (sameCode(line.moreAndLessStatus, 2) ? '已' : '未') + way },
    { label: '退补重量：', value: `${line.moreAndLessQuantity ?? ''}斤` },
    { label: `${way}货金额：`, value: `¥${price(line.moreAndLessAmount)}` },
  ]
}
