/*
 * Seeds the activities that lower prices and tells when they count. Promotions exist per supplier
 * and seckills once for the world; both pass through `known`, which enters their lists where
 * repricing looks for them. Whether an activity runs or is approved is not stored but worked out
 * by `runStateOf` and `auditOf` from a given time. `spanOf` puts a date to slots, which have only
 * times of day, so that they can be judged the same way.
 */
import type { ActivityProduct } from '../../../src/models/goods/activity'
import type { World } from '../../world'
import type { Sold } from './norms'
import dayjs from 'dayjs'
import { AdjustType, AuditState, PriceMode, RunState, SECKILL } from '../../../src/models/goods/activity'
import { calcScalePrice } from '../../../src/models/supplier/marketing/activityPrices'
import { DAY, dayOf } from '../../clock'
import { part, perSupplier } from '../../part'
import { onSale } from '../goods/world'
import { normsOnSale, ordinaryPrices } from './norms'

/** The seckill of the home page. */
export const DAILY_SECKILL = 5
/** One slot always runs. Thanks to the short ones at either end, one is over and one to come at almost any time. */
const DAILY_SLOTS = ['00:00-00:05', '00:05-06:00', '06:00-12:00', '12:00-18:00', '18:00-23:55', '23:55-24:00']

/** Waiting until `approveTime`; with a `refusal` it is never approved. */
export interface Audited {
  approveTime: number
  refusal?: string
}

/**
 * `goods` and `pack` are the catalogue's own objects: repricing writes the lowered prices through
 * them.
 */
export interface Entry extends Sold, Audited {
  id: number
  terms: Pick<ActivityProduct, 'priceMode' | 'adjustType' | 'adjustRate' | 'fixedUnitPrice' | 'fixedSalePrice'>
    & { activityUnitPrice: number, activitySalePrice: number, limitAmount: number, activityStock?: number }
  /** The catalogue has the product at this price anyway. */
  standing?: boolean
}

export interface Span {
  startTime: number
  endTime: number
}

export interface Slot {
  id: number
  startTime: string
  endTime: string
  entries: Entry[]
}

export interface Activity extends Span, Audited {
  id: number
  name: string
  type: number
  days: number
  createTime: number
  entries: Entry[]
  slots: Slot[]
}

/** The lists of activities that have been seeded so far. */
export const knownLists = part(() => [] as Activity[][])

export const promotionsOf = perSupplier((world, supplierId) => {
  // The promotions take these in pairs from 0, 2 and 4. With four norms or fewer, those starting
  // at 4 get no entries.
  const norms = normsOnSale(world, supplierId).slice(-6)
  const promotion = (name: string, type: number, days: [number, number], first: number, more?: Partial<Activity>) =>
    ({ ...seeded(world, name, type, days), entries: norms.slice(first, first + 2).map(norm => lowered(world, norm, 10)), ...more })
  // At first just the first one lowers prices: the second runs but is refused, the third and
  // fourth are still to come, and the last is over.
  return known(world, [
    promotion('本周产地直降', 1, [-2, 5], 0),
    promotion('新店开业专享', 3, [-1, 6], 2, { refusal: '活动价高于近七日最低价，请调整后重新提交' }),
    promotion('下周新品尝鲜', 4, [3, 10], 2),
    promotion('新客首单优惠', 2, [5, 12], 4, { approveTime: world.now() + DAY }),
    promotion('上月清仓特卖', 1, [-30, -20], 4),
  ])
})

export const seckillsOf = part((world) => {
  // `entries` is a function so that each slot gets entries with ids of their own instead of
  // sharing one array.
  const seckill = (name: string, days: [number, number], times: string[], entries = (): Entry[] => []) => ({
    ...seeded(world, name, Number(SECKILL), days),
    slots: times.map(time => time.split('-')).map(([startTime, endTime]) => ({ id: world.nextId(), startTime, endTime, entries: entries() })),
  })
  const standing = onSale(world).filter(({ productActivityType }) => productActivityType === Number(SECKILL))
  const standingEntries = () => standing.map((goods) => {
    const [pack] = goods.normWeChartVo
    // `lowered` supplies the form of the terms, but the pack's current prices replace the
    // calculated ones, because the catalogue already sells at them. `standing` makes repricing
    // skip the entry.
    const entry = lowered(world, { goods, pack }, 15)
    return { ...entry, terms: { ...entry.terms, activityUnitPrice: pack.unitPrice, activitySalePrice: pack.truePrice, activityStock: 50 }, standing: true }
  })
  return known(world, [
    { ...seckill('每日限时秒杀', [-10, 20], DAILY_SLOTS, standingEntries), id: DAILY_SECKILL },
    seckill('周末早市秒杀', [2, 4], ['06:00-09:00', '10:00-13:00']),
    seckill('月初开仓秒杀', [-25, -22], ['09:00-12:00', '15:00-18:00']),
  ])
})

export function auditOf({ approveTime, refusal }: Audited, now: number) {
  // Tested first, so a refused entry stays refused even after `approveTime` has passed. An
  // `approveTime` of 0 counts as approved at once.
  if (refusal)
    return AuditState.Refused
  return approveTime <= now ? AuditState.Approved : AuditState.Waiting
}

export function runStateOf({ startTime, endTime }: Span, now: number) {
  if (now < startTime)
    return RunState.Upcoming
  // At exactly `endTime` the span is over, so of two slots that meet at 06:00 just the later one
  // runs.
  return now < endTime ? RunState.Running : RunState.Ended
}

/** When a slot runs today, or on the activity's nearest day. */
export function spanOf(activity: Activity, { startTime, endTime }: Slot, now: number): Span {
  // The day is held within the activity. If that starts in two days, the slot lies on its first
  // day and counts as upcoming; after the end it lies on the last day.
  const day = dayOf(Math.min(Math.max(now, activity.startTime), activity.endTime))
  return { startTime: dayjs(`${day} ${startTime}`).valueOf(), endTime: dayjs(`${day} ${endTime}`).valueOf() }
}

/** From the start of one day to the end of another, both counted from today. */
export function daysFromToday(world: World, [first, last]: [number, number]) {
  const today = dayjs(world.now()).startOf('day').valueOf()
  // For [-3, 12] this runs from midnight three days ago to one second before the end of day 12.
  // `createTime` falls a day before the start, or before today if the start is later: -3 gives -4,
  // and 5 gives -1.
  return { startTime: today + first * DAY, endTime: today + (last + 1) * DAY - 1000, createTime: today + (Math.min(first, 0) - 1) * DAY }
}

function seeded(world: World, name: string, type: number, days: [number, number]): Activity {
  return { id: world.nextId(), name, type, days: 3, ...daysFromToday(world, days), approveTime: 0, entries: [], slots: [] }
}

function lowered(world: World, { goods, pack }: Sold, adjustRate: number): Entry {
  const { unit, sale } = calcScalePrice(ordinaryPrices(pack), adjustRate, AdjustType.Lower)
  const terms = { priceMode: PriceMode.Ratio, adjustType: AdjustType.Lower, adjustRate, activityUnitPrice: unit, activitySalePrice: sale, limitAmount: 5 }
  return { id: world.nextId(), goods, pack, terms, approveTime: 0 }
}

function known(world: World, activities: Activity[]): Activity[] {
  // The list itself is entered, so later additions reach repricing as long as the array is changed
  // in place and not replaced.
  knownLists(world).push(activities)
  return activities
}
