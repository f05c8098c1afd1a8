import type { Address, Buyer } from '../account/world'
import type { Goods, Pack } from '../goods/world'
import { sum } from '../../../src/models/common/lists'
import { lineTotal as priceOf } from '../../../src/models/common/money'
import { dayOf } from '../../clock'

/** What the buyer pays or gets back because a line was heavier or lighter. */
export interface Adjustment {
  id: number
  /** "1" make-up, "2" refund. */
  type: '1' | '2'
  /** 1 pending, 2 done. */
  status: 1 | 2
  amount: number
  /** In jin. */
  quantity: number
  createTime: number
  payTime?: number
}

/** A line of an order. Its supplier is that of the goods; goods without one are the platform's own. */
export interface BookLine {
  id: number
  goods: Goods
  pack: Pack
  /** Packs. */
  amount: number
  /** Fen for one pack, as it was ordered. */
  price: number
  /** The line's share of its supplier's coupon, in fen. */
  couponShare?: number
  remark?: string
  adjustment?: Adjustment
}

export interface Driver {
  name: string
  mobile: string
}

export interface Discount {
  id: number
  discountName: string
  discountPrice: number
}

export interface Review {
  bookStarLevel: number
  deliveryStarLevel: number
  reviewLabelList: string[]
  productReviewList: { bookProductId: number, productReviewValue: string }[]
}

/** An order as the backend keeps it. Amounts are fen, times milliseconds. */
export interface Order {
  id: number
  bookCode: string
  /** `OrderState` */
  state: number
  /** `OrderKind` */
  onlineFlag: number
  buyer: Buyer
  relationName: string
  /** 1 ordinary customer, 2 and 3 VIP. */
  restaurantType: number
  isShowMoney: number
  /** The user who placed the order. */
  userCode: string

  lines: BookLine[]
  definedProducts: { productName: string, productNorm: string, truePrice: number }[]
  deliveryPrice: number
  discounts: Discount[]
  usePoints: number
  /** Make-up amounts of earlier orders that are paid with this one. */
  settles: Adjustment[]
  /** 1 WeChat Pay, 2 Alipay, 5 balance, 8 on account, 9 by bill. */
  payType: number

  address: Omit<Address, 'id'>
  /** "YYYY-MM-DD" */
  deliveryDate: string
  /** Seconds after midnight. */
  beginTime: number
  endTime: number
  /** 1 through the warehouse, 2 straight from the supplier. */
  deliveryMode: number
  lackGoodName: string
  isDeliverySaleNote: number
  buyMessage?: string
  systemRemark?: string
  groupPurcahseId?: number
  storageCode?: string
  /** The order fills the stock of an outlet, and nothing is paid for it. */
  isStocking?: boolean
  /** Gives back the coupons, points and money that it has used. */
  onCancel?: () => void
  driver?: Driver
  review?: Review

  bookTime: number
  payTime?: number
  shipTime?: number
  arriveTime?: number
  finishTime?: number
  /** For an order whose time for after-sales is not the usual one. */
  afterSaleWithin?: number
  cancelTime?: number
  /** The order moves on with the clock; a seeded one stays as it is until somebody moves it on. */
  travels?: boolean
}

export const PAY_TYPE_NAMES: Record<number, string> = { 1: '微信支付', 2: '支付宝支付', 5: '余额支付', 8: '账期支付', 9: '账期支付' }

export const drivers: Driver[] = [
  { name: '罗大勇', mobile: '13700000001' },
  { name: '杨再兴', mobile: '13700000002' },
  { name: '龙小军', mobile: '13700000003' },
]

export function lineTotal({ price, amount }: BookLine): number {
  return priceOf(price, amount)
}

/** What a line costs after its supplier's coupon, and what a refund gives back. */
export function paidFor(line: BookLine): number {
  return lineTotal(line) - (line.couponShare ?? 0)
}

/** Spreads a coupon over lines by their totals, losing no fen. */
export function shareOut(fen: number, lines: BookLine[]) {
  const shareOfFirst = (count: number) => Math.round(fen * sum(lines.slice(0, count), lineTotal) / sum(lines, lineTotal))
  lines.forEach((line, n) => line.couponShare = shareOfFirst(n + 1) - shareOfFirst(n))
}

/** `bookPrice` is what is to be paid. */
export function amountsOf({ lines, definedProducts, deliveryPrice, settles, discounts, usePoints }: Order) {
  const goodsPrice = sum(lines, lineTotal) + sum(definedProducts, each => each.truePrice)
  const totalPrice = goodsPrice + deliveryPrice + sum(settles, each => each.amount)
  const discountPrice = sum(discounts, each => each.discountPrice)
  return { goodsPrice, totalPrice, discountPrice, bookPrice: totalPrice - discountPrice - usePoints }
}

/** What is to be paid for all these orders. */
export function totalOf(orders: Order[]): number {
  return sum(orders, order => amountsOf(order).bookPrice)
}

/** The orders of each month ("YYYY-MM"), in the order given. */
export function byMonth(orders: Order[]): [month: string, orders: Order[]][] {
  const monthOf = ({ bookTime }: Order) => dayOf(bookTime).slice(0, 7)
  return [...new Set(orders.map(monthOf))].map(month => [month, orders.filter(order => monthOf(order) === month)])
}
