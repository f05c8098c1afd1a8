/*
 * Holds the shapes of a member's points data, from single entries and the sign-in week to gifts
 * and coupons, with the codes and rules text that go with them. The small tests below read those
 * shapes without changing them. `canSign` builds on `isSigned`, so a day that is already signed is
 * refused before its weekday counts.
 */
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { Coupon } from '../coupon/coupon'
import { sameCode } from '../common/codes'

export const MemberPointsSource = { Order: 1, SignIn: 4, MemberDay: 5, Birthday: 6, Coupon: 8, Anniversary: 10 } as const
export const MemberPointsType = { Gain: 1, Spend: 2 } as const

export interface MemberPointsEntry {
  pointsSource: number
  pointsType: Code
  points: number
  dataDate: Time
}

export interface SignDay {
  /** Monday is 1; Sunday is 0 or 7. */
  weekDay: Code
  isSign: Code
  points: number
}

export interface SignWeek {
  continuityCount?: number | null
  weekDayList?: SignDay[] | null
}

export interface MemberDay {
  points?: number | null
  memberDay?: string | null
}

export interface AnniversaryGift {
  id: number
  giftName: string
  points: number
}

export interface MemberCoupon extends Pick<Coupon, 'id' | 'couponsName' | 'price' | 'fullPrice' | 'startTime' | 'endTime' | 'remark'> {
  /** The points that the coupon costs. */
  points: number
}

export const MEMBER_POINTS_RULES = '1，下单获积分，下单10元获得1积分，不足10元无积分，以当日总订单金额核算。2，签到获积分 每日签到获得0.5积分，连续签到第三天获得1积分，连续签到第7天获得1.5积分，每7天一个周期，中途漏签到只获得0.5积分。3，会员日  会员日下单积分翻倍。4，生日  生日获得50积分。'

export function isSigned({ isSign }: SignDay): boolean {
  return sameCode(isSign, 1)
}

/** `today` counts from Sunday as 0. */
export function canSign(day: SignDay, today: number): boolean {
  // The remainder turns a Sunday written as 7 into 0 and leaves 1 to 6 alone, so both spellings
  // match a `today` of 0.
  return !isSigned(day) && Number(day.weekDay) % 7 === today
}

export function isGain({ pointsType }: MemberPointsEntry): boolean {
  return sameCode(pointsType, MemberPointsType.Gain)
}
