import type { Coupon } from '../coupon/coupon'
import type { MerchantChoice } from '../coupon/couponChoice'
import type { PointsAccount } from '../order/payment'
import type { InstantOffer } from './delivery'
import type { OrderDraft } from './draft'
import { couponValue } from '../coupon/couponChoice'
import { FROZEN } from '../order/payment'

const MIN_POINTS = 50

/** What weighing has added to earlier orders; the next order pays it. */
export interface PendingAdjustments {
  waitAllAmount?: number | null
  waitList?: { bookCode: string, productName: string, bookProductAmount: number }[] | null
}

export interface Points {
  totalPoints: number
  minUsePoints: number
  status: number
}

/** All that the amounts of an order depend on. */
export interface CheckoutState {
  draft: OrderDraft
  coupon?: Coupon
  merchantCoupons?: MerchantChoice
  /** The fee of a scheduled delivery, and the amount from which it is waived; undefined until they are known. */
  deliveryFee?: number
  freeFrom?: number
  /** The offer of instant delivery, while the buyer has chosen it. */
  instant?: InstantOffer
  /** Free deliveries that a member has left. */
  memberDeliveries?: number
  adjustments?: PendingAdjustments
  /** The buyer's points, while they are to be used. */
  points?: Points
}

export type Amounts = ReturnType<typeof checkoutAmounts>

/** The one calculation behind what the confirm page shows, orders and pays; all in fen. */
export function checkoutAmounts(state: CheckoutState) {
  const { totalPrice: goods, realPrice, wareList } = state.draft
  const coupon = state.coupon ? couponValue(state.coupon, wareList) : 0
  const merchantCoupons = state.merchantCoupons?.totalDiscountPrice ?? 0
  const discounted = realPrice - coupon - merchantCoupons
  const fee = usesMemberDelivery(state) ? 0 : feeOf(state, discounted)
  const adjustments = Math.max(Number(state.adjustments?.waitAllAmount) || 0, 0)
  const total = discounted + (fee ?? 0) + adjustments
  const points = state.points ? pointsOff(total, state.points) : 0
  return { goods, reduction: goods - realPrice, coupon, merchantCoupons, fee, adjustments, total, points, payable: total - points }
}

/** A member's free delivery is spent only where it saves a fee. */
export function usesMemberDelivery({ instant, memberDeliveries = 0 }: CheckoutState): boolean {
  return memberDeliveries > 0 && Number(instant?.deliveryFee) > 0
}

/** An order that costs nothing can't be placed, even if debts of earlier orders are added to it. */
export function isWorthNothing({ total, adjustments }: Amounts): boolean {
  return total - adjustments <= 0
}

/** The same order without the coupons that leave nothing to pay, for buyers who can't drop them by themselves. */
export function payableState(state: CheckoutState): CheckoutState {
  const withoutCoupon = { ...state, coupon: undefined }
  return [state, withoutCoupon, { ...withoutCoupon, merchantCoupons: undefined }].find(each => !isWorthNothing(checkoutAmounts(each))) ?? state
}

export function readPoints({ totalPoints, minUsePoints, status }: PointsAccount = {}): Points {
  return { totalPoints: Number(totalPoints) || 0, minUsePoints: Number(minUsePoints) || MIN_POINTS, status: Number(status ?? FROZEN) }
}

/** Why points can't pay a part of this total. */
export function pointsRefusal({ totalPoints, minUsePoints, status }: Points, total: number): string | undefined {
  if (total <= minUsePoints)
    return '抱歉，当前订单金额不满足积分使用条件'
  if (totalPoints < minUsePoints)
    return `抱歉，积分满${minUsePoints}才能使用`
  if (status === FROZEN)
    return '抱歉，积分被冻结不能使用积分'
}

function feeOf({ instant, deliveryFee, freeFrom }: CheckoutState, discounted: number): number | undefined {
  if (instant)
    return Number(instant.deliveryFee) || 0
  return freeFrom && discounted >= freeFrom ? 0 : deliveryFee
}

/** The part that points pay; at least one fen is left to pay. */
function pointsOff(total: number, points: Points): number {
  return pointsRefusal(points, total) ? 0 : Math.min(points.totalPoints, total - 1)
}
