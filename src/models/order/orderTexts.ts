import type { OrderLine, OrderRecord } from './order'
import { isSet, sameCode } from '../common/codes'
import { getTime, parseTime } from '../common/dates'
import { price, priceValue } from '../common/money'
import { lastUnit } from '../goods/units'
import { CallBack, canPay, isBigBOrder, netPrice } from './order'

/** The other orders that are cancelled together with an order, because they lose their free delivery. */
export interface CancelCheck {
  isFirstBook?: number | null
  bookCodeList?: string[] | string | null
}

export const PLAIN_CANCEL_QUESTION = '是否确认取消该订单？'

export function cancelQuestion({ isFirstBook, bookCodeList }: CancelCheck = {}): string {
  return sameCode(isFirstBook, 1)
    ? `取消本订单时，其余订单不满足免配送费要求(支付金额不满100元)，则一并取消。本次关联取消订单号“${bookCodeList ?? ''}”，是否确认取消？`
    : PLAIN_CANCEL_QUESTION
}

export function receivingTime({ senDay, deliveryDate, beginTime, endTime }: OrderRecord): string {
  return `${parseTime(senDay || deliveryDate, 'y.m.d')} ${getTime(beginTime)}~${getTime(endTime)}`
}

export function delivererText({ deliveryName, deliveryMobile }: OrderRecord): string {
  const mobile = deliveryMobile ? `(${String(deliveryMobile).replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')})` : ''
  return `${deliveryName}${mobile}`
}

const CALL_BACKS: Record<string, { word: string, states: string[] } | undefined> = {
  [CallBack.MakeUp]: { word: '补款', states: ['未补款', '已补款', '补款失败'] },
  [CallBack.Refund]: { word: '退款', states: ['退款中', '已退款', '退款失败'] },
}

/** What weighing has made of the order's amount, as labels and values. */
export function callBackRows({ callBackType, callBackState, callBackPrice, callBackTime }: OrderRecord) {
  const kind = CALL_BACKS[callBackType ?? '']
  if (!kind)
    return []
  return [
    { label: `${kind.word}状态`, value: kind.states[Number(callBackState) - 1] ?? '' },
    { label: `${kind.word}金额`, value: price(callBackPrice) },
    { label: `${kind.word}时间`, value: parseTime(callBackTime) },
  ]
}

/** The adjustments that travel with an order: those still due while it is unpaid, then those that were settled. */
export function adjustedAmounts(order: OrderRecord) {
  const totals = order.linkBookProductAdjustedInfo ?? {}
  if (!Object.keys(totals).length)
    return undefined
  const [makeUp, refund] = canPay(order) ? [totals.xuBu, totals.xuTui] : [totals.yiBu, totals.yiTui]
  return { makeUp, refund, paid: netPrice(order) + priceValue(makeUp) }
}

export interface LinePrices {
  unit: string
  /** "订" as ordered or "实" as weighed, for goods that are settled by weight. */
  mark?: string
  total: string
  /** What was ordered, once the goods have been weighed. */
  former?: string
}

/** The platform's own goods are shown by weight, a supplier's by the pack until they have been weighed, and those of big-B orders by their unit price. */
export function linePrices(line: OrderLine, order: OrderRecord, ofBill = false): LinePrices | undefined {
  const { amount, normWeChartVo: norm } = line
  const pack = norm?.packgeUnitName ?? ''
  const weighed = !sameCode(line.callBackType, CallBack.None)
  const weight = (quantity?: number | null) => `${quantity ?? ''}${line.weightNumberUnitName ?? pack}`
  const told = (per: string, ordered: string) => ({
    unit: `${price(priceValue(line.totalPrice) / amount)}元/${per}`,
    mark: sameCode(line.confirmNorm, 0) ? weighed ? '实' : '订' : undefined,
    total: `${weighed && isSet(line.trueWeightNumber) ? weight(line.trueWeightNumber) : ordered}/${price(line.truePrice)}元`,
    former: weighed ? `${weight(line.totalWeightNumber)}/${price(line.totalPrice)}元` : undefined,
  })

  if (!line.supplierId)
    return told(pack, weight(line.trueWeightNumber))
  if (norm && norm.packgeUnitName === norm.priceUnitName)
    return told(`${norm.noteAmount ?? ''}${pack}`, `${Number(((norm.noteAmount ?? 1) * amount).toFixed(3))}${pack}`)
  if (norm)
    return told(pack, `${amount}${pack}`)
  if (isBigBOrder(order) && !ofBill)
    return { unit: `${price(line.unitPrice)}元/${lastUnit(line.skuValue)}`, total: `${price(line.truePrice)}元` }
}

/** Why a typed quantity for a line can't be sent. */
export function quantityRefusal(typed: string): string | undefined {
  const quantity = Number(typed)
  if (!(quantity > 0))
    return '请输入大于0的下单数量!'
  return quantity >= 10000 ? '请输入小于10000的下单数量!' : undefined
}
