/*
 * Tells a supplier how much to prepare for a delivery date, as a paged list, as totals and as a
 * spreadsheet. All three take their rows from one function, which filters the supplier's order
 * lines and groups them by pick area and norm. They therefore agree as long as they are given the
 * same filter.
 */
import type { Answers, Ask, OpenAsk } from '../../answer'
import type { Order } from '../order/world'
import { parseTime } from '../../../src/models/common/dates'
import { sum, unique } from '../../../src/models/common/lists'
import { need, paged, spreadsheet } from '../../answer'
import { linesOfSupplier } from '../order/world'
import { supplierOf } from '../supplier/world'

const PICK_AREAS = ['A', 'B', 'C']

export const stockReference: Answers = {
  setRouteArea_findRouteAreaList: () => PICK_AREAS.map(routeNameArea => ({ routeNameArea })),

  supplier_productPageList: ask => paged(ordered(ask, ask.data.search), ask.data),

  supplier_findFrontTotalCount(ask) {
    const rows = ordered(ask, ask.data)
    // Products are counted by name, so one that appears in several norms or pick areas counts
    // once.
    return { productTotalCount: new Set(rows.map(({ productName }) => productName)).size, productSaleCount: sum(rows, ({ amount }) => amount) }
  },
}

export function exportOrdered(ask: OpenAsk) {
  const rows = ordered(ask, ask.data).map(row => [row.routeNameArea, row.productName, row.skuValue, row.amount, row.packgeUnitName])
  return spreadsheet([['拣区', '商品', '规格', '数量', '单位'], ...rows])
}

/** The paid lines of one delivery date, added up for each norm and pick area. */
function ordered(ask: OpenAsk, filter: Ask['data']) {
  need(filter, 'supplierId', 'currentDate', 'roleCode')
  // The key joins area and norm, such as A12, so the same norm in two areas stays in two rows.
  const sales = linesOfSupplier(ask.world, supplierOf(ask).id)
    .filter(({ order, line }) => isWanted(order, filter) && line.goods.productName.includes(filter.productName ?? ''))
    .map(({ order, line }) => ({ ...line, routeNameArea: pickAreaOf(order), key: pickAreaOf(order) + line.pack.id }))
  return unique(sales, 'key').map(({ key, routeNameArea, goods: { productName }, pack: { skuValue, packgeUnitName, noteAmount, priceUnitName } }) => {
    // With 4 packs sold and a noteAmount of 5, the row shows amount 4 and trueWeightNumber 20. A
    // pack without a noteAmount counts as 1.
    const amount = sum(sales.filter(sale => sale.key === key), sale => sale.amount)
    return { routeNameArea, productName, skuValue, amount, packgeUnitName, trueWeightNumber: amount * (noteAmount ?? 1), weightNumberUnitName: priceUnitName }
  })
}

/**
 * Role 3 sees orders of buyers with role 3, and any other role sees the rest, so no order shows up
 * under both.
 */
function isWanted(order: Order, { currentDate, roleCode, payEndTime, routeNameArea }: Ask['data']): boolean {
  return !!order.payTime && !order.cancelTime
    && order.deliveryDate === currentDate
    && (order.buyer.roleCode === 3) === (Number(roleCode) === 3)
    && (!payEndTime || parseTime(order.payTime) <= payEndTime)
    && (!routeNameArea || pickAreaOf(order) === routeNameArea)
}

/**
 * Derives the area from the order id, so an order keeps its area between calls: 7 % 3 is 1, which
 * gives B.
 */
function pickAreaOf({ id }: Order): string {
  return PICK_AREAS[id % PICK_AREAS.length]
}
