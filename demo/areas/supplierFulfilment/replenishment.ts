/*
 * Holds a supplier's replenishment orders and moves them from acceptance to pick-up to done.
 * ordersOf builds them from earlier sales, and the two action handlers fetch an order through
 * orderIn, which also demands the state that the step starts from. They change the order in place,
 * so the list request shows the result as long as ordersOf gives the same objects.
 */
import type { ReplenishmentOrder } from '../../../src/models/supplier/fulfilment/replenishment'
import type { Answers, Ask } from '../../answer'
import { COURIER_ASSIGNED, ReplenishmentState } from '../../../src/models/supplier/fulfilment/replenishment'
import { blanks, found, need, paged, Refusal } from '../../answer'
import { HOUR, MINUTE } from '../../clock'
import { goodsOf } from '../supplierOrders/world'
import { onSales, ownRecords } from './world'

const TIME_TO_ANSWER = HOUR
const COURIER = { deliveryStatus: COURIER_ASSIGNED, dmName: '罗文斌', dmMobile: '13700008216' }

const STORIES: (Partial<ReplenishmentOrder> & { minutesAgo: number })[] = [
  { supplierCheckStatus: ReplenishmentState.ToAccept, minutesAgo: 12, remark: '客户午市急用，请尽快备货' },
  { supplierCheckStatus: ReplenishmentState.ToAccept, minutesAgo: 50 },
  { supplierCheckStatus: ReplenishmentState.ToPickUp, minutesAgo: 70, supplierQuotation: 4200, deliveryStatus: 1 },
  { supplierCheckStatus: ReplenishmentState.Done, minutesAgo: 300, supplierQuotation: 6850, ...COURIER },
  { supplierCheckStatus: ReplenishmentState.Refused, minutesAgo: 1500 },
]

/**
 * The order of the spreads decides: deliveryStatus 0 is a default that a story can replace, and
 * the story's id wins over one from goodsOf. The weight is half the amount times the pack's
 * content, which counts as 1 when absent: 6 packs of 4 give 12.
 */
const ordersOf = ownRecords((world, supplierId) => onSales(world, supplierId, STORIES).map(({ sale: { line }, minutesAgo, ...story }) => ({
  ...blanks<ReplenishmentOrder>('remark', 'dmName', 'dmMobile', 'supplierQuotation'),
  ...goodsOf(line),
  bucaiAmount: line.amount,
  unitstr: line.pack.packgeUnitName,
  cargoWeight: line.amount * (line.pack.noteAmount ?? 1) / 2,
  createTime: world.now() - minutesAgo * MINUTE,
  deliveryStatus: 0,
  ...story,
})))

export const replenishment: Answers = {
  supplierBucaiPageList(ask) {
    need(ask.data, 'supplierId', 'supplierCheckStatus')
    // Several states can be asked for at once, joined by commas.
    const states = ask.data.supplierCheckStatus.split(',')
    const { records, total } = paged(ordersOf(ask).filter(({ supplierCheckStatus }) => states.includes(supplierCheckStatus)), ask.data)
    // Counts down from one hour after creation and stops at 0: an order made 50 minutes ago has
    // 600 seconds left, one made 70 minutes ago has 0. It is worked out at each request, and no
    // handler here tests it.
    const secondsLeft = (createTime: number) => Math.max(Math.floor((createTime + TIME_TO_ANSWER - ask.world.now()) / 1000), 0)
    return { list: records.map(order => ({ ...order, countDown: secondsLeft(Number(order.createTime)) })), total }
  },
  supplierCheckBucai(ask) {
    need(ask.data, 'id', 'supplierCheckStatus')
    const order = orderIn(ask, ReplenishmentState.ToAccept)
    // Accepting needs a price and assigns the courier at once, so supplierEnterDelivery can follow
    // directly.
    if (ask.data.supplierCheckStatus === ReplenishmentState.ToPickUp) {
      need(ask.data, 'supplierQuotation')
      Object.assign(order, COURIER, { supplierQuotation: Number(ask.data.supplierQuotation) })
    }
    order.supplierCheckStatus = ask.data.supplierCheckStatus
    return true
  },
  supplierEnterDelivery(ask) {
    const order = orderIn(ask, ReplenishmentState.ToPickUp)
    if (order.deliveryStatus !== COURIER_ASSIGNED)
      throw new Refusal('配送员尚未接单')
    order.supplierCheckStatus = ReplenishmentState.Done
    return true
  },
}

/**
 * An id alone is not enough: once an order has moved on, repeating the same action finds nothing
 * and gets the message to refresh.
 */
function orderIn(ask: Ask, state: ReplenishmentState) {
  return found(ordersOf(ask).find(({ id, supplierCheckStatus }) => id === Number(ask.data.id) && supplierCheckStatus === state), '补采单状态已变化，请刷新')
}
