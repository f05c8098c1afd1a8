/*
 * Shows a supplier which sold goods are to be handed over, and gives a stock-up calendar for the
 * partner channel. The first two answers share due, which filters the supplier's sales by the
 * request, and the tab predicates in TABS. The stock-up answers share stockUpDays, which derives
 * its days from the world's clock, so nothing here is stored.
 */
import type { StockUpDay } from '../../../src/models/supplier/delivery/schedule'
import type { Answers, Ask } from '../../answer'
import type { Sale } from '../supplierOrders/world'
import { getTime } from '../../../src/models/common/dates'
import { StockUpState } from '../../../src/models/supplier/delivery/schedule'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { found, need, paged } from '../../answer'
import { DAY, dayOf } from '../../clock'
import { supplierOf } from '../supplier/world'
import { ownListings } from '../supplierGoods/world'
import { goodsOf, salesOf, stateOf } from '../supplierOrders/world'

/**
 * Counts and lists both use these predicates, so a tab's number agrees with its content. A sale
 * that is neither finished nor to ship appears under 'must' alone.
 */
const TABS = [
  { type: 'must', name: '应交货', holds: () => true },
  { type: 'done', name: '已交货', holds: ({ order }: Sale) => stateOf(order) === LineState.Finished },
  { type: 'open', name: '未交货', holds: ({ order }: Sale) => stateOf(order) === LineState.ToShip },
]

export const schedule: Answers = {
  deliveryFindCount: ask => ({ attention: undefined, resultData: TABS.map(({ type, name, holds }) => ({ type, name, count: due(ask).filter(holds).length })) }),

  deliveryFindPageList(ask) {
    const { holds } = found(TABS.find(({ type }) => type === ask.data.type))
    // Paging comes before the mapping, so only the records of the requested page are reshaped.
    const { records, total } = paged(due(ask).filter(holds), ask.data)
    const list = records.map(({ order: { bookCode, restaurantType, payTime, deliveryDate, beginTime, endTime, relationName }, line }) =>
      ({ ...goodsOf(line), amount: line.amount, bookCode, restaurantType, payTime, deliveryDate, beginTime: getTime(beginTime), endTime: getTime(endTime), relationName }))
    return { list, total }
  },

  suppliersStockUpCalendar: stockUpDays,

  suppliersStockUp(ask) {
    need(ask.data, 'deliveryDate')
    // A date outside the calendar leaves day undefined, and the answer is then an empty list.
    const day = stockUpDays(ask).find(({ deliveryDate }) => deliveryDate === ask.data.deliveryDate)
    // Up to four listings stand in for the goods, with counts of 12, 18, 24 and 30.
    const lines = day && ownListings(ask).slice(0, 4).map(({ goods, productName, norms }, n) =>
      ({ productPic: goods.picUrl, productName, skuValue: norms[0].skuValue, executionDate: day.deliveryDate, count: 12 + 6 * n, deliveryState: day.deliveryState }))
    return paged(lines ?? [], ask.data).records
  },
}

/** Goods are handed over on the evening before their delivery. */
function due(ask: Ask): Sale[] {
  need(ask.data, 'supplierId', 'deliveryMode')
  const { date, deliveryDate, deliveryMode, restaurantType, keyWord = '' } = ask.data
  // The date filter means the hand-over day: a delivery on 2024-05-10 matches 2024-05-09. Starting
  // from noon keeps the result on the previous day even when a clock change makes a day an hour
  // shorter or longer. Filters left empty let every sale through.
  return salesOf(ask.world, supplierOf(ask).id).filter(({ order, line }) => order.deliveryMode === Number(deliveryMode)
    && (!date || dayOf(Date.parse(`${order.deliveryDate}T12:00`) - DAY) === date)
    && (!deliveryDate || order.deliveryDate === deliveryDate)
    && (!restaurantType || order.restaurantType === Number(restaurantType))
    && `${line.goods.productName} ${order.bookCode}`.includes(keyWord))
}

/** The partner channel takes goods every third day. */
function stockUpDays(ask: Ask): StockUpDay[] {
  need(ask.data, 'supplierId')
  // Suppliers without the flag have no stock-up days. For the others, -6 and -3 count as
  // delivered, while today and later are waiting.
  const days = supplierOf(ask).isKivanel ? [-6, -3, 0, 3, 6] : []
  return days.map(day => ({ deliveryDate: dayOf(ask.world.now() + day * DAY), deliveryState: day < 0 ? StockUpState.Delivered : StockUpState.Waiting }))
}
