/** The older ledger: the points of the personal role, which the points centre and its games spend. */
import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import { isSet } from '../../common/codes'
import { priceValue, yuanText } from '../../common/money'

export const PointsSource = { SignIn: 1, Purchase: 2, Order: 3, Exchange: 4, Wheel: 5, BlindBox: 6, Lottery: 7 } as const
export const BillKind = { Movements: 0, Purchases: 1, Goods: 2 } as const

export interface PointsTotals {
  totalPoints?: number | null
  totalIncreasePoints?: number | null
}

export interface WeekRecord {
  /** What each of the seven days gives, with commas between. */
  memberWeekPoints?: string | null
  /** Days signed in a row. */
  continueSign?: number | null
}

export interface SignInDay {
  label: string
  points: string
  signed: boolean
}

export interface PointsDetail {
  pointsSource?: Code | null
  /** Never negative: `pointsSource` tells whether the points were earned or spent. */
  points?: number | null
  rechargeMoney?: Fen
  dataDate?: string | null
}

export const billKinds = [
  { value: BillKind.Movements, label: '积分记录' },
  { value: BillKind.Purchases, label: '充值记录' },
  { value: BillKind.Goods, label: '商品订单' },
]

const SPENT_ON: Partial<Record<number, string>> = {
  [PointsSource.Exchange]: '积分换商品',
  [PointsSource.Wheel]: '大转盘',
  [PointsSource.BlindBox]: '开盲盒',
  [PointsSource.Lottery]: '积分乐',
}

export const isSpending = ({ pointsSource }: PointsDetail) => Number(pointsSource) in SPENT_ON

export function signInDays(week?: WeekRecord): SignInDay[] {
  const points = week?.memberWeekPoints?.split(',') ?? []
  return [...'一二三四五六七'].map((numeral, n) => {
    if (!week)
      return { label: `第${numeral}天`, points: '+0', signed: false }
    const signed = n < (week.continueSign ?? 0)
    return { label: signed ? '已领' : `第${n + 1}天`, points: `+${points[n] ?? ''}`, signed }
  })
}

/** A record as the bill of a kind shows it. */
export function billRow(record: PointsDetail, kind: number) {
  const source = Number(record.pointsSource)
  const credited = kind === BillKind.Purchases || source === PointsSource.SignIn || source === PointsSource.Purchase
  const spent = isSpending(record) ? `-${record.points ?? 0}积分` : ''
  return { title: billTitle(record, kind), credited, result: credited ? '已完成' : spent }
}

function billTitle({ pointsSource, points: given, rechargeMoney }: PointsDetail, kind: number): string {
  const points = given ?? 0
  if (kind === BillKind.Purchases)
    return `充值${isSet(rechargeMoney) ? yuanText(priceValue(rechargeMoney)) : ' - '}元（兑换${points}积分)`
  if (kind === BillKind.Goods)
    return '积分兑换商品'
  const titles: Partial<Record<number, string>> = {
    [PointsSource.SignIn]: `签到获得积分${points}`,
    [PointsSource.Purchase]: `充值兑换积分(+${points})`,
    [PointsSource.Order]: `下单获得积分${points}`,
    ...SPENT_ON,
  }
  return titles[Number(pointsSource)] ?? ''
}
