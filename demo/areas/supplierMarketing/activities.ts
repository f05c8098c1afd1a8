/*
 * Answers requests about a supplier's promotions and about seckills, for the supplier who edits
 * them and for the buyer who shops in them. A promotion belongs to one supplier and holds its
 * entries directly, while a seckill is shared and holds the entries of several suppliers in time
 * slots. Whatever a client sends goes through sentEntry, which works out the prices, before
 * anything is stored. On the way out activityRecord builds the common frame, and a function passed
 * to it decides which entries are shown and how. Run and audit states are derived from the current
 * time at each request.
 */
import type { ActivityProduct, SupplierActivity } from '../../../src/models/goods/activity'
import type { Answers, Ask } from '../../answer'
import type { Activity, Entry, Slot } from './world'
import dayjs from 'dayjs'
import { AuditState, FlashSaleStatus, RunState, SECKILL } from '../../../src/models/goods/activity'
import { calcSalePriceByUnit, calcScalePrice, isFixed } from '../../../src/models/supplier/marketing/activityPrices'
import { found, need, paged, Refusal } from '../../answer'
import { isWithin } from '../../clock'
import { listed, normsOf } from '../goods/records'
import { supplierOf } from '../supplier/world'
import { APPROVAL_TAKES, normRecord, normsOnSale, ordinaryPrices, ownNorm, searchedNorms } from './norms'
import { auditOf, promotionsOf, runStateOf, seckillsOf, spanOf } from './world'

/**
 * SoldOut is missing here because it depends on stock, not on time; forBuyer decides it first.
 */
const SALE_STATUS = { [RunState.Upcoming]: FlashSaleStatus.Upcoming, [RunState.Running]: FlashSaleStatus.OnSale, [RunState.Ended]: FlashSaleStatus.Ended }

export const activities: Answers = {
  productPageListByAdmin(ask) {
    need(ask.data.search, 'supplierId', 'state', 'examineState', 'isFullGift')
    return paged(searchedNorms(ask), ask.data)
  },

  /** Seckills are found by their start, promotions by when they were made. */
  findSupplierActivityList(ask) {
    const { world, data } = ask
    need(data, 'supplierId', 'runStatus')
    // Asking for seckills gives all of them, including those the supplier has not joined. Any
    // other type gives its own promotions and the seckills that already hold goods of its own.
    const matching = data.type === SECKILL
      ? seckillsOf(world).filter(({ startTime }) => isWithin(startTime, data.startTime, data.endTime))
      : [...ownPromotions(ask), ...joinedSeckills(ask)].filter(({ createTime }) => isWithin(createTime, data.startTime, data.endTime))
    // The run state is filtered before paging, so total counts only activities in that state.
    const { records, total } = paged(matching.filter(activity => runStateOf(activity, world.now()) === String(data.runStatus)), data)
    // The list carries no products; restaurantActivityDetail supplies them for one activity.
    return { list: records.map(activity => activityRecord(activity, world.now(), () => [])), total }
  },

  restaurantActivityAdd(ask) {
    // sentPromotion is evaluated before unshift runs, so refused input adds nothing. The newest
    // promotion stands first.
    ownPromotions(ask).unshift({ id: ask.world.nextId(), createTime: ask.world.now(), slots: [], ...sentPromotion(ask) })
    return true
  },

  restaurantActivityEdit(ask) {
    // The id, createTime and slots survive because sentPromotion doesn't return them. It does
    // return a new approveTime and an undefined refusal, so an edited promotion starts its
    // approval again.
    Object.assign(namedPromotion(ask), sentPromotion(ask))
    return true
  },

  restaurantActivityDelete(ask) {
    // The lookup goes through found because indexOf would give -1 for an unknown promotion, and
    // splice would then remove the last one.
    ownPromotions(ask).splice(ownPromotions(ask).indexOf(namedPromotion(ask)), 1)
    return true
  },

  /** Takes the products that are new or marked as modified. */
  addRestaurantProductList(ask) {
    const { world, data } = ask
    need(data, 'restaurantActivityId', 'supplierId', 'flashSaleTimeList')
    const activity = namedSeckill(ask)
    if (runStateOf(activity, world.now()) === RunState.Ended)
      throw new Refusal('活动已结束')
    // All changes are worked out before any slot is touched, so one bad product leaves every slot
    // as it was. Products that have an id but no modifyFlag are skipped and keep their approval.
    const changes = (data.flashSaleTimeList as { id: number, productList: ActivityProduct[] }[]).flatMap(({ id, productList }) =>
      productList.filter(product => !product.id || product.modifyFlag).map((product) => {
        // Checked here because sentEntry leaves the stock optional for promotions.
        need({ ...product }, 'activityStock')
        return { slot: found(activity.slots.find(slot => slot.id === id), '时段不存在'), entry: sentEntry(ask, product, world.now() + APPROVAL_TAKES) }
      }))
    // A slot holds one entry per pack, so the new entry replaces the old one and moves to the end.
    // If a pack was sent twice for the same slot, the later one stays.
    for (const { slot, entry } of changes)
      slot.entries = [...slot.entries.filter(({ pack }) => pack !== entry.pack), entry]
    return true
  },

  delSupplierProduct(ask) {
    const { world, data } = ask
    const slot = found(seckillsOf(world).flatMap(({ slots }) => slots).find(({ id }) => id === data.flashSaleTimeId), '时段不存在')
    // The entry must also belong to the asking supplier, since a slot holds the goods of others
    // too.
    const entry = found(slot.entries.find(({ id, goods }) => id === data.activityProductId && goods.supplierId === supplierOf(ask).id), '活动商品不存在')
    slot.entries = slot.entries.filter(each => each !== entry)
    return true
  },
}

export const shownActivities: Answers = {
  /** A supplier gets its own products in every state, a buyer those that are approved. */
  restaurantActivityDetail(ask) {
    const { world, data } = ask
    need(data, 'restaurantActivityId')
    // A missing supplierId is what marks the request as a buyer's. Buyers can open seckills only;
    // promotions are looked up just for their owner.
    if (!data.supplierId) {
      const activity = namedSeckill(ask)
      // activityRecord calls this once for the activity's own entries, without a slot, and once
      // for each slot. Without a slot the state is undefined and forBuyer takes it as running.
      return activityRecord(activity, world.now(), (entries, slot) => forBuyer(ask, entries, slot && runStateOf(spanOf(activity, slot, world.now()), world.now())))
    }
    const activity = ownPromotions(ask).find(({ id }) => id === Number(data.restaurantActivityId)) ?? namedSeckill(ask)
    return activityRecord(activity, world.now(), (entries, slot) => forSupplier(ask, entries, slot))
  },
}

/**
 * Adding and deleting change the returned array in place, so it has to be the stored one and not a
 * copy.
 */
function ownPromotions(ask: Ask): Activity[] {
  return promotionsOf(ask.world, supplierOf(ask).id)
}

function joinedSeckills(ask: Ask): Activity[] {
  const { id } = supplierOf(ask)
  return seckillsOf(ask.world).filter(({ slots }) => slots.some(({ entries }) => entries.some(({ goods }) => goods.supplierId === id)))
}

function namedPromotion(ask: Ask): Activity {
  return found(ownPromotions(ask).find(({ id }) => id === Number(ask.data.id)), '活动不存在')
}

/**
 * Reads restaurantActivityId, whereas namedPromotion reads id, as the two kinds of request name
 * the activity differently.
 */
function namedSeckill({ world, data }: Ask): Activity {
  return found(seckillsOf(world).find(({ id }) => id === Number(data.restaurantActivityId)), '活动不存在')
}

function sentPromotion(ask: Ask) {
  const { world, data } = ask
  need(data, 'supplierId', 'channelType', 'name', 'type', 'startTime', 'endTime', 'days', 'productList')
  // The entries get an approveTime of 0 because a promotion is approved as a whole, through its
  // own approveTime. In a seckill each entry has its own.
  return {
    name: data.name as string,
    type: Number(data.type),
    days: Number(data.days),
    startTime: dayjs(data.startTime).valueOf(),
    endTime: dayjs(data.endTime).valueOf(),
    approveTime: world.now() + APPROVAL_TAKES,
    refusal: undefined,
    entries: (data.productList as ActivityProduct[]).map(product => sentEntry(ask, product, 0)),
  }
}

/** The prices are worked out anew from the rate or the fixed unit price. */
function sentEntry(ask: Ask, product: ActivityProduct, approveTime: number): Entry {
  const { goods, pack } = ownNorm(ask, product.normId)
  const { priceMode, adjustType, adjustRate, fixedUnitPrice } = product
  // The pricing mode decides which input is required: the unit price if it is fixed, otherwise the
  // rate.
  need({ ...product }, 'adjustType', 'limitAmount', 'activityUnitPrice', 'activitySalePrice', isFixed(product) ? 'fixedUnitPrice' : 'adjustRate')
  const { unit, sale } = isFixed(product)
    ? { unit: Number(fixedUnitPrice), sale: calcSalePriceByUnit(ordinaryPrices(pack), Number(fixedUnitPrice)) }
    : calcScalePrice(ordinaryPrices(pack), Number(adjustRate), adjustType)
  // Also refuses a price that is NaN, since both comparisons are then false. With an ordinary
  // price of 1000, a price of 1000 passes, while 0 and 1001 are refused.
  if (!(sale > 0 && sale <= ordinaryPrices(pack).truePrice))
    throw new Refusal(`${goods.productName}的活动价有误`)
  // Only the input of the chosen mode is kept, so the other mode's fields are absent. A stock that
  // is missing, 0 or not a number becomes undefined.
  const terms = {
    priceMode,
    adjustType,
    ...isFixed(product) ? { fixedUnitPrice: unit, fixedSalePrice: sale } : { adjustRate: Number(adjustRate) },
    activityUnitPrice: unit,
    activitySalePrice: sale,
    limitAmount: Number(product.limitAmount),
    activityStock: Number(product.activityStock) || undefined,
  }
  // An edited product keeps its id, so the client can still name it afterwards; a new one gets the
  // next id.
  return { id: product.id ?? ask.world.nextId(), goods, pack, terms, approveTime }
}

function activityRecord(activity: Activity, now: number, productsOf: (entries: Entry[], slot?: Slot) => ActivityProduct[]): SupplierActivity {
  const { id, name, type, days, startTime, endTime, refusal, entries, slots } = activity
  // Rounds up, so a countdown doesn't reach 0 early: 1500 ms give 2 seconds.
  const secondsTo = (time: number) => Math.ceil((time - now) / 1000)
  // Takes the first slot that starts later than now, so the slots must be in order of time for it
  // to be the nearest. If there is none, the countdown is undefined.
  const nextSlot = slots.map(slot => spanOf(activity, slot, now)).find(span => span.startTime > now)
  return {
    id,
    name,
    type,
    days,
    startTime,
    endTime,
    status: runStateOf(activity, now),
    auditStatus: auditOf(activity, now),
    auditDesc: refusal,
    productList: productsOf(entries),
    nextStartCountdownSeconds: nextSlot && secondsTo(nextSlot.startTime),
    productflashSaleTimeList: slots.map((slot) => {
      // The span gives the slot's actual times around now, which status and countdown need; the
      // reply still carries the slot's own start and end. Only a running slot counts down, the
      // others show 0.
      const span = spanOf(activity, slot, now)
      const status = runStateOf(span, now)
      const countdownSeconds = status === RunState.Running ? secondsTo(span.endTime) : 0
      return { id: slot.id, startTime: slot.startTime, endTime: slot.endTime, status, countdownSeconds, productList: productsOf(slot.entries, slot) }
    }),
  }
}

function forSupplier(ask: Ask, entries: Entry[], slot?: Slot): ActivityProduct[] {
  const { id: supplierId } = supplierOf(ask)
  const offered = normsOnSale(ask.world, supplierId)
  // A pack no longer on sale is shown from the entry itself, so it doesn't vanish from the
  // activity. The order of the spreads matters: the terms override the ordinary record, and the
  // entry's id comes last because delSupplierProduct looks for it. Audit fields are added only
  // within a slot.
  return entries.filter(({ goods }) => goods.supplierId === supplierId).map(entry => ({
    ...normRecord(offered.find(({ pack }) => pack === entry.pack) ?? entry),
    ...entry.terms,
    ...slot && { auditStatus: auditOf(entry, ask.world.now()), auditDesc: entry.refusal },
    id: entry.id,
  }))
}

function forBuyer(ask: Ask, entries: Entry[], state: keyof typeof SALE_STATUS = RunState.Running): ActivityProduct[] {
  return entries.filter(entry => auditOf(entry, ask.world.now()) === AuditState.Approved).map((entry) => {
    const { id, goods, pack, terms } = entry
    const { tagList, isBuyed, isLooked } = listed(ask)(goods)
    // A pack that isn't in the buyer's records or cart counts as 0.
    const inCart = normsOf(ask, goods).find(norm => norm.id === pack.id)?.normShoppingCartCount ?? 0
    // Only a running sale can be sold out, and only for goods with limited stock. With 3 left and
    // packs of 5 it is sold out, as not even one pack can be filled.
    const isSoldOut = state === RunState.Running && !!goods.stockSale && goods.stockCount < pack.amount
    // The flag compares the cart with the limit: with a limit of 2, one in the cart gives '2' and
    // two give '1'.
    return {
      ...normRecord(entry),
      ...terms,
      id,
      tagList,
      isBuyed,
      isLooked,
      firstTypeId: Number.parseInt(goods.parentIds),
      activityPriceFlag: inCart < terms.limitAmount ? '2' : '1',
      flashSaleStatus: isSoldOut ? FlashSaleStatus.SoldOut : SALE_STATUS[state],
    }
  })
}
