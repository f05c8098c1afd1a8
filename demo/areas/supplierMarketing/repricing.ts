/*
 * Brings the catalogue's prices in line with the activities at the current moment. `reprice` first
 * restores the goods that its last run lowered, which it remembers per world, and then applies the
 * running, approved entries anew. Prices are written into the packs themselves, so undoing must
 * come first; the goods' lowest price follows each change.
 */
import type { World } from '../../world'
import type { Goods } from '../goods/world'
import type { Activity, Audited, Entry, Span } from './world'
import { AuditState, RunState } from '../../../src/models/goods/activity'
import { part } from '../../part'
import { reduced } from '../goods/world'
import { ordinaryPrices } from './norms'
import { auditOf, knownLists, runStateOf, spanOf } from './world'

/**
 * The keys are spelled out so that `Object.assign` clears them. Left behind, an old
 * `formerTruePrice` would still pass for the ordinary price.
 */
const NO_ACTIVITY = { productActivityType: undefined, limitAmount: undefined, formerTruePrice: undefined, originalPrice: undefined, originalUnitPrice: undefined }

/** Goods that suppliers' activities have lowered, with the activity type that the catalogue itself gives them. */
const loweredGoods = part(() => new Map<Goods, Goods['productActivityType']>())

/** Makes the catalogue's prices those of the activities that run now. */
export function reprice(world: World) {
  const lowered = loweredGoods(world)
  lowered.forEach((type, goods) => restore(goods, type))
  lowered.clear()
  for (const activity of knownLists(world).flat()) {
    for (const entry of runningEntries(activity, world.now())) {
      // `lower` overwrites the type, so it is saved just the first time; a second entry for the
      // same goods would save the activity's type instead.
      if (!lowered.has(entry.goods))
        lowered.set(entry.goods, entry.goods.productActivityType)
      lower(entry, activity.type)
    }
  }
}

function runningEntries(activity: Activity, now: number): Entry[] {
  const runs = (span: Span) => runStateOf(span, now) === RunState.Running
  const isApproved = (audited: Audited) => auditOf(audited, now) === AuditState.Approved
  if (!runs(activity) || !isApproved(activity))
    return []
  const inSlots = activity.slots.filter(slot => runs(spanOf(activity, slot, now))).flatMap(({ entries }) => entries)
  return [...activity.entries, ...inSlots].filter(entry => !entry.standing && isApproved(entry))
}

function lower({ goods, pack, terms }: Entry, productActivityType: number) {
  const { activityUnitPrice: unitPrice, activitySalePrice: truePrice, limitAmount } = terms
  // Working from the ordinary prices keeps two activities on one pack from adding up: the later
  // entry wins. The entry's own prices then replace those of `reduced`.
  Object.assign(pack, reduced({ ...pack, ...ordinaryPrices(pack) }, productActivityType), { unitPrice, truePrice, limitAmount })
  mark(goods, productActivityType)
}

function restore(goods: Goods, type: Goods['productActivityType']) {
  for (const pack of goods.normWeChartVo) {
    // `ordinaryPrices` is read before the former prices are cleared. Goods with a type of their
    // own in the catalogue are then reduced again.
    Object.assign(pack, ordinaryPrices(pack), NO_ACTIVITY)
    Object.assign(pack, type && reduced(pack, Number(type)))
  }
  mark(goods, type)
}

function mark(goods: Goods, productActivityType: Goods['productActivityType']) {
  // Packs at 500 and 420 give 420. Goods need at least one pack, as the minimum of none is
  // Infinity.
  const minPrice = Math.min(...goods.normWeChartVo.map(({ unitPrice }) => unitPrice))
  Object.assign(goods, { productActivityType, minPrice, floorPrcie: minPrice })
}
