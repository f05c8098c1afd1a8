/*
 * Stores the members, the days of their free dishes and the points ledgers of buyers. A ledger is
 * created with a sample history when ledgerOf is first asked for it, and book and totalOf work on
 * that same object. Points are kept as positive amounts with a type telling gain from spending, so
 * a balance has to go through totalOf.
 */
import type { MemberPointsEntry } from '../../../src/models/member/memberPoints'
import type { MemberRecord } from '../../../src/models/member/membership'
import type { World } from '../../world'
import type { Buyer } from '../account/world'
import { sum } from '../../../src/models/common/lists'
import { isGain, MemberPointsSource, MemberPointsType } from '../../../src/models/member/memberPoints'
import { DAY } from '../../clock'
import { part } from '../../part'

/** In fen. */
export const YEAR_FEE = 9900

export const membersOf = part(() => ({
  /** The users who have paid the fee, by user code. */
  records: new Map<string, MemberRecord>([['U13800000002', { id: 1, birthDay: undefined }], ['U13800000007', { id: 2, birthDay: '1988-06-18' }]]),
  /** The day of each user's last free dish. */
  dishDays: new Map<string, string>(),
  /** Member points by the buyer's relation code. */
  ledgers: new Map<string, Ledger>(),
}))

interface Ledger {
  /** The latest first. */
  entries: (MemberPointsEntry & { dataDate: number })[]
  takenGifts: Set<number>
}

const HISTORY: [daysAgo: number, source: number, points: number][] = [
  [1, MemberPointsSource.SignIn, 0.5],
  [2, MemberPointsSource.SignIn, 0.5],
  [3, MemberPointsSource.Order, 36],
  [6, MemberPointsSource.Coupon, -50],
  [9, MemberPointsSource.Order, 52],
  [18, MemberPointsSource.MemberDay, 20],
  [40, MemberPointsSource.Birthday, 50],
]

/**
 * The history is dated back from the moment of this first call, so it includes a sign-in for
 * yesterday. Its signed points add up to 109.
 */
export function ledgerOf(world: World, { relationCode }: Buyer): Ledger {
  const { ledgers } = membersOf(world)
  if (!ledgers.has(relationCode))
    ledgers.set(relationCode, { entries: HISTORY.map(([daysAgo, source, points]) => entry(source, points, world.now() - daysAgo * DAY)), takenGifts: new Set() })
  return ledgers.get(relationCode)!
}

export function totalOf({ entries }: Ledger): number {
  return sum(entries, each => isGain(each) ? each.points : -each.points)
}

/** Points below 0 are spent. */
export function book(world: World, buyer: Buyer, source: number, points: number) {
  // Adding at the front keeps the latest entry first, as HISTORY is ordered too.
  ledgerOf(world, buyer).entries.unshift(entry(source, points, world.now()))
}

/**
 * The sign of points picks the type and is then dropped: -50 becomes a Spend entry of 50.
 */
function entry(pointsSource: number, points: number, dataDate: number) {
  return { pointsSource, pointsType: points > 0 ? MemberPointsType.Gain : MemberPointsType.Spend, points: Math.abs(points), dataDate }
}
