import type { Tone } from '../../common/choices'
import type { Fen } from '../../common/money'
import type { OrderRecord } from '../../order/order'
import { isSet } from '../../common/codes'
import { getTime, parseTime } from '../../common/dates'
import { isRecord, recordOf, textOf } from '../../common/json'
import { priceValue, yuanText } from '../../common/money'
import { inState, OrderState } from '../../order/order'
import { cardOfType } from '../reply/cardMarkup'

/** The part of an order that the agent or the cache has. */
export type KnownOrder = Partial<OrderRecord>

const CODE_PATTERNS = [
  /订单编号[\s|]*[`"']?(\d+)/,
  /订单号[：:]\s*(\d+)/,
  /订单编*号\D*(\d{10,})/,
  /"bookCode"\s*:\s*"?([^"\s,}]+)/,
]

const STATE_TONES: Record<string, Tone> = {
  [OrderState.Unpaid]: 'orange',
  [OrderState.Paid]: 'blue',
  [OrderState.ToShip]: 'blue',
  [OrderState.Shipped]: 'blue',
  [OrderState.Received]: 'green',
  [OrderState.Finished]: 'green',
}

export const orderTone = (state: unknown): Tone => STATE_TONES[String(state)] ?? 'grey'
export const money = (fen: Fen) => `¥${yuanText(priceValue(fen))}`
/** The order's total includes the delivery. */
export const goodsTotal = ({ totalPrice, deliveryPrice }: KnownOrder) => priceValue(totalPrice) - priceValue(deliveryPrice)
export const awaitsPayment = ({ state = 0 }: KnownOrder = {}) => inState({ state }, OrderState.Unpaid)

/** A cancelled or finished order no longer changes: its cached record is enough. */
export const isFinal = ({ state = 0 }: KnownOrder = {}) => inState({ state }, OrderState.Cancelled, OrderState.Finished)

/** The number of the order that an answer is about, and the data that the answer's card already has. */
export function orderInAnswer(text: string): { bookCode: string, provisional?: KnownOrder } {
  const { success, data } = recordOf(cardOfType(text, 'json')?.body)
  const provisional = success && isRecord(data) ? orderDetail(data) : undefined
  return { bookCode: textOf(provisional?.bookCode, ...CODE_PATTERNS.map(pattern => pattern.exec(text)?.[1])), provisional }
}

/** What the detail card shows of an order, and keeps in the cache. */
export function orderDetail(order: KnownOrder, askedCode = ''): KnownOrder {
  return {
    bookCode: order.bookCode || askedCode,
    state: order.state || undefined,
    bookTime: order.bookTime || null,
    deliveryDate: order.deliveryDate || null,
    beginTime: order.beginTime,
    endTime: order.endTime,
    deliveryName: order.deliveryName || '',
    productList: order.productList || [],
    totalPrice: order.totalPrice || 0,
    deliveryPrice: order.deliveryPrice || 0,
    discountPrice: order.discountPrice || 0,
    bookPrice: order.bookPrice || 0,
    payTypeName: order.payTypeName || '',
    receiveName: order.receiveName || '',
    receiveTel: order.receiveTel || '',
    receiveAdress: order.receiveAdress || '',
  }
}

/** An order without a window of its own comes with the morning's round. */
export function deliveryTimeText({ deliveryDate, beginTime, endTime }: KnownOrder): string {
  const window = isSet(beginTime) && endTime ? `${getTime(beginTime)}-${getTime(endTime)}` : '05:00-09:00'
  return deliveryDate ? `${parseTime(deliveryDate, 'y-m-d')} ${window}` : ''
}
