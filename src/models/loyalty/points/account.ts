/** The newer account: the points that orders earn and the checkout takes. */
import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { PointsAccount } from '../../order/payment'
import type { SignInDay } from './ledger'
import { sameCode } from '../../common/codes'
import { isMobile } from '../../common/texts'

/** The `sourceType` of the raffle's movements. */
export const RAFFLE_SOURCE = 102
/** The `todaySingStatus` after today's sign-in. */
export const SIGNED = '2'

export interface PointsHome {
  totalPoints?: number | null
  signDays?: number | null
  todaySingStatus?: Code | null
  /** Monday first; a day that is signed has a date. */
  weekSignRecordList?: { id: Code, points?: number | null, signDate?: Time }[] | null
}

export interface PointsMovement {
  id: Code
  /** Below 0 when points were spent. */
  points: number
  sourceTypeDesc?: string | null
  createTime?: Time
  /** The balance after this movement. */
  balance?: number | null
}

export interface RafflePrizes {
  /** A prize without points wins nothing. */
  prizeList?: { id: Code, name: string, points?: number | null }[] | null
  /** What one draw costs. */
  luckyDrawPoints?: number | null
}

export interface RaffleDraw {
  prizeId?: Code | null
  prizeName?: string | null
  points?: number | null
}

export interface Gift {
  phone: string
  points: number
}

export const isSignedToday = (home?: PointsHome) => sameCode(home?.todaySingStatus, SIGNED)

export function weekDays(home?: PointsHome): SignInDay[] {
  return (home?.weekSignRecordList ?? []).map(({ points, signDate }, n) => ({
    label: n < 7 ? `星期${'一二三四五六日'[n]}` : '无效的星期',
    points: String(points ?? 0),
    signed: Boolean(signDate),
  }))
}

export function sourceTypes(account?: PointsAccount): Choice<string>[] {
  return (account?.sourceTypeDescList ?? []).flatMap(entry => Object.entries(entry).map(([value, label]) => ({ value, label })))
}

/** Why points can't be given away. */
export function giftRefusal({ phone, points }: Gift, balance: number, ownMobile?: string | null): string | undefined {
  if (!balance)
    return '暂无可赠送积分'
  if (!(points >= 1))
    return '积分不能小于1'
  if (points > balance)
    return '您没有这么多积分可以赠送哦！'
  if (!isMobile(phone))
    return '请输入正确的手机号'
  if (phone === ownMobile)
    return '不能赠送给自己！'
}
