import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import { Role } from '../account/role'
import { sameCode } from '../common/codes'
import { priceValue } from '../common/money'

export const OrderState = {
  Unpaid: 1,
  Paid: 2,
  PaymentFailed: 5,
  Cancelled: 8,
  Finished: 10,
  Refunding: 21,
  Refunded: 22,
  ToShip: 31,
  Shipped: 32,
  Received: 33,
} as const

/** `onlineFlag` */
export const OrderKind = { Online: 1, PickUp: 3 } as const

/** `callBackType`: what weighing has made of the amount. */
export const CallBack = { None: 0, MakeUp: 1, Refund: 2 } as const
export const CallBackState = { Open: 1, Done: 2, Failed: 3 } as const

export interface OrderLine {
  id: number
  bookCode: string
  productId: number
  productNormId: number
  productName: string
  productPic?: string | null
  skuValue?: string | null
  tagList?: { tagName?: string | null }[] | null
  amount: number
  /** The line's price as ordered. */
  totalPrice?: Fen
  /** The line's price after weighing. */
  truePrice?: Fen
  unitPrice?: Fen
  /** The price of one norm. */
  price?: Fen
  /** 0: settled by the actual weight. */
  confirmNorm?: number | null
  /** 0: not weighed yet. */
  callBackType?: number | null
  trueWeightNumber?: number | null
  totalWeightNumber?: number | null
  weightNumberUnitName?: string | null
  supplierId?: number | null
  supplierName?: string | null
  packgeTypeName?: string | null
  normWeChartVo?: { packgeUnitName?: string | null, priceUnitName?: string | null, noteAmount?: number | null } | null
  isMoreAndLess?: number | null
  /** Pictures of the scales, with commas between. */
  weightUrl?: string | null
  actualWeight?: number | null
  actualWeightUnitName?: string | null
  remarks?: string | null
  /** 0 no case yet, above 0 the id of its case, below 0 too late to apply. */
  isAfterSale?: number | null
}

/** Weight adjustments in fen: make-up owed and paid, refunds due and paid. */
export interface AdjustmentTotals {
  xuBu?: number | null
  yiBu?: number | null
  xuTui?: number | null
  yiTui?: number | null
}

/** The backend calls an order a "book". Only a single order comes with its lines and adjustments. */
export interface OrderRecord {
  id: number
  bookCode: string
  state: number
  onlineFlag?: number | null
  bookTime?: Time
  payTime?: Time
  finishTime?: number | null
  /** The last moment to cancel. */
  cancelDate?: number | null
  /** Seconds left to pay. */
  cancelCountDown?: number | null
  /** An after-sale can be requested for this many milliseconds after `finishTime`. */
  afterTimeStamp?: number | null

  /** The price of goods and delivery. */
  totalPrice?: Fen
  deliveryPrice?: Fen
  discountPrice?: Fen
  usePoints?: Fen
  /** The amount to be paid. */
  bookPrice?: Fen
  payPrice?: Fen
  payTypeName?: string | null

  amount?: number | null
  productPicList?: string[] | null
  productList?: OrderLine[] | null
  /** Goods that the buyer asked for in own words. */
  definedProducts?: { productName: string, productNorm?: string | null, truePrice?: Fen }[] | null

  relationName?: string | null
  roleCode?: number | null
  /** Who placed it. */
  userCode?: string | null
  /** 2: the order of a big-B shop. */
  isShowMoney?: number | null
  /** Spelt so by the backend. */
  groupPurcahseId?: number | string | null
  storageCode?: string | null
  /** 1: the pick-up point has handed it over. */
  checkState?: number | null
  /** 1: the buyer confirms receipt in the app. */
  trustDelivery?: number | null
  /** 1: it has after-sale cases. */
  isAfterSale?: number | null
  /** "1" reviewed, "2" a review earns points, "3" may be reviewed. */
  reviewStatus?: string | null

  deliveryName?: string | null
  deliveryMobile?: string | null
  deliveryDate?: string | null
  /** Has priority over `deliveryDate`. */
  senDay?: string | null
  /** Seconds after midnight. */
  beginTime?: number | null
  endTime?: number | null
  /** Spelt so by the backend. */
  receiveAdress?: string | null
  receiveName?: string | null
  receiveTel?: string | null
  lackGoodName?: string | null
  isDeliverySaleNote?: number | null
  buyMessage?: string | null
  /** The remark of the outlet's staff. */
  systemRemark?: string | null
  /** The order's number at the outside sales channel that it came through. */
  thirdCode?: string | null

  callBackType?: number | null
  callBackState?: number | null
  callBackPrice?: Fen
  callBackTime?: Time
  linkBookProductAdjustedInfo?: AdjustmentTotals | null
  bookProductAdjustedList?: { bookCode: string, productName: string, amount: number }[] | null
}

/** An order in a list, with values that were calculated when its page arrived. */
export interface ListedOrder extends OrderRecord {
  showAfterSale: boolean
  /** When the time to pay is over. */
  payDeadline: number
}

export interface OrderDiscount {
  id: number
  discountName: string
  discountPrice: Fen
}

export function listedOrder(order: OrderRecord, now: number): ListedOrder {
  const { finishTime, afterTimeStamp, cancelCountDown } = order
  return {
    ...order,
    showAfterSale: !!finishTime && now - finishTime <= Number(afterTimeStamp),
    payDeadline: now + (cancelCountDown ?? 0) * 1000,
  }
}

export function inState({ state }: Pick<OrderRecord, 'state'>, ...states: number[]): boolean {
  return states.some(each => sameCode(state, each))
}

export function isPickUp({ onlineFlag }: OrderRecord): boolean {
  return sameCode(onlineFlag, OrderKind.PickUp)
}

export function isBigBOrder({ isShowMoney }: OrderRecord): boolean {
  return sameCode(isShowMoney, 2)
}

export function isFinished(order: OrderRecord): boolean {
  return inState(order, OrderState.Finished)
}

/** What the order costs after its discounts and points. */
export function netPrice({ totalPrice, discountPrice, usePoints }: OrderRecord): number {
  return priceValue(totalPrice) - priceValue(discountPrice) - priceValue(usePoints)
}

export function canPay(order: OrderRecord): boolean {
  return inState(order, OrderState.Unpaid)
}

export function hasPayCountdown(order: OrderRecord): boolean {
  return canPay(order) && Number(order.cancelCountDown) > 0
}

/** For orders with delivery: `canCancelPickUp` is for the others. A buyer can't cancel a group purchase. */
export function canCancel(order: OrderRecord, now: number): boolean {
  return inState(order, OrderState.Unpaid, OrderState.ToShip) && Number(order.cancelDate) > now && !order.groupPurcahseId && !isPickUp(order)
}

export function canCancelPickUp(order: OrderRecord): boolean {
  return canPay(order) && isPickUp(order)
}

export function hasSalesSheet(order: OrderRecord): boolean {
  return inState(order, OrderState.Shipped, OrderState.Received, OrderState.Finished) && !isPickUp(order)
}

export function hasDeliveryNote(order: OrderRecord): boolean {
  return inState(order, OrderState.ToShip, OrderState.Shipped, OrderState.Finished)
}

export function canBuyAgain(order: OrderRecord): boolean {
  return !canPay(order) && sameCode(order.onlineFlag, OrderKind.Online)
}

export function canConfirmReceipt(order: OrderRecord): boolean {
  return inState(order, OrderState.Shipped) && sameCode(order.trustDelivery, 1)
}

export function canPayMakeUp(order: OrderRecord): boolean {
  const owed = [CallBackState.Open, CallBackState.Failed].some(state => sameCode(order.callBackState, state))
  return inState(order, OrderState.Received) && sameCode(order.callBackType, CallBack.MakeUp) && owed
}

export function awaitsPickUp(order: OrderRecord): boolean {
  return inState(order, OrderState.Shipped) && sameCode(order.checkState, 0) && isPickUp(order)
}

export function wasPickedUp(order: OrderRecord): boolean {
  return isFinished(order) && sameCode(order.checkState, 1) && isPickUp(order)
}

export function canApplyAfterSale(order: ListedOrder): boolean {
  return isFinished(order) && order.showAfterSale && sameCode(order.isAfterSale, 0)
}

export function hasAfterSales(order: OrderRecord): boolean {
  return isFinished(order) && sameCode(order.isAfterSale, 1)
}

export function hasDeliveryProof(order: OrderRecord): boolean {
  return isFinished(order) && !!order.deliveryName
}

export function canTrack(order: OrderRecord): boolean {
  return inState(order, OrderState.Shipped, OrderState.Finished) && !!order.deliveryName
}

const REVIEW_ENTRIES = new Map([['1', '评价详情'], ['2', '评论获积分'], ['3', '评价']])

/** What the entry to the order's review reads, when it has one. */
export function reviewEntry(order: OrderRecord): string | undefined {
  return isFinished(order) && !sameCode(order.roleCode, Role.Personal) ? REVIEW_ENTRIES.get(order.reviewStatus ?? '') : undefined
}

/** A certificate of the inspection that an order's goods have passed. */
export interface Certificate {
  qualificationsUrl: string
  qualificationsType?: string | null
}
