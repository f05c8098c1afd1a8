import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { CouponTerms } from './couponTemplate'
import { CouponState } from '../../coupon/coupon'

/** One coupon that a buyer has received. */
export interface CouponUseRecord extends CouponTerms {
  id: number
  sendState: number
  relationName?: string | null
  relationCode?: string | null
  updateTime?: Time
  /** When it was used, or when it expires. */
  updateTimeStr?: string | null
}

export interface UseCounts {
  usedTotalCount?: number | null
  noUseTotalCount?: number | null
}

export interface CouponOrderLine {
  productPic?: string | null
  productName: string
  skuValue?: string | null
  totalTruePrice?: Fen
  amount: number
  packgeUnitName?: string | null
}

/** The order in which a coupon was used; without a `bookCode` there is none. */
export interface CouponOrderDetail {
  bookCode?: string | null
  state?: Code | null
  bookProductDetailList?: CouponOrderLine[] | null
  totalProductPrice?: Fen
  couponsName?: string | null
  discountPrice?: Fen
  totalProductCount?: number | null
  payPrice?: Fen
  bookTime?: Time
}

/** A used coupon has no ribbon. */
export const RIBBONS: Choice[] = [{ value: CouponState.Usable, label: '未使用', tone: 'strong' }, { value: CouponState.Expired, label: '已过期' }]

export function recordTabs(counts?: UseCounts): Choice<number>[] {
  return [
    { value: CouponState.Used, label: '已使用', count: counts && (counts.usedTotalCount ?? 0) },
    { value: CouponState.Usable, label: '未使用', count: counts && (counts.noUseTotalCount ?? 0) },
  ]
}

/** The `sendState` of the count call, which numbers the states the other way round than the list call. */
export function countedState(sendState: number): number {
  return sendState === CouponState.Used ? 1 : 2
}
