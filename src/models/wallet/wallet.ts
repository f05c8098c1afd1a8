import type { OrderDraft } from '../checkout/draft'
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import type { OrderDiscount, OrderLine, OrderRecord } from '../order/order'
import { sameCode } from '../common/codes'
import { orderState } from '../common/codeTexts'
import { price, priceValue } from '../common/money'
import { OrderState } from '../order/order'

/** The one `subjectCode` that brings money in. */
export const REFUND_SUBJECT = 35

/** A payment or a refund. */
export interface WalletEntry {
  subjectCode?: Code | null
  subjectName?: string | null
  orderTime?: Time
  /** Without a sign. */
  totalAmount?: Fen
  bookCode?: string | null
  /** `OrderState` */
  payState?: Code | null
  paymentType?: Code | null
  /** The transaction's number. */
  orderCode?: string | null
}

export interface WalletOrder extends Omit<OrderRecord, 'productList'> {
  productList?: (OrderLine & { noteAmount?: number | null, normWeChartVo?: { truePrice?: Fen } | null })[] | null
  /** The number of different products. */
  productNum?: number | null
  /** The number of pieces. */
  productCount?: number | null
}

export function isIncome({ subjectCode }: WalletEntry): boolean {
  return sameCode(subjectCode, REFUND_SUBJECT)
}

export function amountText(entry: WalletEntry): string {
  return `${isIncome(entry) ? '+' : '-'}${price(entry.totalAmount)}`
}

export function stateText({ payState }: WalletEntry): Code {
  return sameCode(payState, OrderState.Refunding) ? '退款中(1~3个工作日内完成退款)' : orderState(payState ?? '')
}

/** The order as the goods list shows it. */
export function goodsListOf(order: WalletOrder, discounts: OrderDiscount[]): OrderDraft {
  const wareList = (order.productList ?? []).map(({ normWeChartVo: norm, ...line }) => ({
    ...line,
    noteAmount: line.noteAmount ?? norm?.noteAmount,
    normAmount: norm?.noteAmount,
    priceUnitName: norm?.priceUnitName,
    packgeUnitName: norm?.packgeUnitName,
    truePrice: priceValue(norm?.truePrice),
  }))
  return {
    wareList,
    wareNum: order.productCount ?? 0,
    totalPrice: priceValue(order.totalPrice),
    realPrice: priceValue(order.bookPrice),
    reducedPrice: 0,
    totalDiscount: priceValue(order.discountPrice),
    discountsList: discounts.map(discount => ({ ...discount, discountPrice: priceValue(discount.discountPrice) })),
  }
}
