/*
 * Answers the app of a big-B shop: product pages, the purchase list, and figures drawn from past
 * orders. The purchase list is no store of its own but a view of the buyer's shelf, so changes go
 * through the cart's `newLine`, `putIn` and `setAmount`. Reads start from `assortment` or
 * `purchaseList` and end in `assortmentLine` or `purchaseLine`; the figures by day and month and
 * the reports start from `standingOrders`.
 */
import type { Answers, Ask } from '../../answer'
import type { Goods } from '../goods/world'
import { sum } from '../../../src/models/common/lists'
import { OrderState } from '../../../src/models/order/order'
import { found, need, paged, Refusal } from '../../answer'
import { isWithin } from '../../clock'
import { withPrices } from '../../prices'
import { newLine, putIn, setAmount, shelfOf } from '../cart/world'
import { isIn, suppliers } from '../goods/world'
import { amountsOf, ordersOfBuyer } from '../order/world'
import { ADVANCE_DAYS, assortment, assortmentLine, purchaseLine, purchaseList, REPORT, requestsOf } from './world'

const DATES_SHOWN = 10

export const answers: Answers = withPrices({
  findGrestaurantAdvanceOrderdays: () => ({ grestaurantAdvanceOrderdays: ADVANCE_DAYS }),
  restaurantBProduct_findRestaurantBAppCount: ask => ({
    totalProductCount: assortment(ask.world).length,
    totalCartCount: purchaseList(ask).length,
    bookCodeCount: ordersOfBuyer(ask.world, ask.buyer).length,
  }),

  // A category without a parent is listed once at least one of the goods in the assortment lies in
  // it, so choosing it doesn't lead to an empty page.
  restaurantBProduct_findBGProductFirstTypeList: ({ world }) => world.categories
    .filter(({ id, parentId }) => !parentId && assortment(world).some(goods => isIn(goods, id)))
    .map(({ id, typeName, firstTypeUrl }) => ({ firstTypeId: id, typeName, firstTypeUrl })),
  restaurantBProduct_findAppProductPageList(ask) {
    const { firstTypeId } = ask.data.search
    return goodsPage(ask, goods => !firstTypeId || isIn(goods, firstTypeId))
  },
  restaurantBProduct_findAppCustomProductPageList: ask => goodsPage(ask, () => true),
  restaurantBProductRequire_addProductRequire({ world, data }) {
    need(data, 'restaurantCode', 'productName', 'qualityRequire')
    const { restaurantCode, productName, qualityRequire } = data
    requestsOf(world).push({ restaurantCode, productName, qualityRequire })
    return true
  },

  restaurantBProduct_findRestaurantBPurchaseList: ask => purchaseList(ask).map(line => purchaseLine(ask, line)),
  restaurantBProduct_findRestaurantBPurchasePageList: ask => paged(purchaseList(ask).map(line => purchaseLine(ask, line)), ask.data),
  addDefinedProductNorm({ world, buyer, user, data }) {
    need(data, 'restaurantCode', 'productNormId', 'noteAmount')
    // The id is compared with the first pack of the goods, so the id of a second pack counts as
    // not found.
    const goods = found(assortment(world).find(({ normWeChartVo }) => normWeChartVo[0].id === Number(data.productNormId)), '商品已下架')
    const added = newLine(world, goods, goods.normWeChartVo[0], { amount: quantity(data.noteAmount), userCode: user.info.userCode })
    const line = putIn(shelfOf(world, buyer), added)
    // Rounds the line that `putIn` returns rather than `added`, because adding decimals leaves
    // remainders: 0.1 + 0.2 gives 0.30000000000000004, which becomes 0.3.
    line.amount = Number(line.amount.toFixed(2))
    // An empty remark becomes undefined and so clears an earlier one, while the line's other marks
    // stay.
    line.marks = { ...line.marks, remarks: data.remarks || undefined }
    return true
  },
  restaurantBProduct_updateBPurchaseAmountAndRemarks(ask) {
    const { world, buyer, data } = ask
    const line = found(purchaseList(ask).find(({ id }) => id === Number(data.id)), '该商品已不在采购单中')
    // `quantity` runs before `setAmount`, so a refused amount leaves the line as it was.
    setAmount(shelfOf(world, buyer), line, quantity(data.amount))
    line.marks = { ...line.marks, remarks: data.remarks || undefined }
    return true
  },

  findRestaurantBAppDateBookCount(ask) {
    const days = standingOrders(ask).map(({ deliveryDate }) => deliveryDate)
    // `days` keeps its duplicates for the count while the Set drops them for the rows: three
    // orders, two of them on one day, give two rows with 2 and 1. The cut comes after the reversed
    // sort, so the greatest dates stay.
    return [...new Set(days)].sort().reverse().slice(0, DATES_SHOWN).map(deliveryDate => ({ deliveryDate, bookCodeCount: days.filter(day => day === deliveryDate).length }))
  },
  findRestaurantBAppTotalMoney(ask) {
    need(ask.data, 'deliveryMonth')
    const orders = standingOrders(ask).filter(({ deliveryDate }) => deliveryDate.startsWith(ask.data.deliveryMonth))
    return { monthTotalMoney: orders.length ? sum(orders, order => amountsOf(order).bookPrice) : undefined }
  },

  /** One report for each of a supplier's goods that the shop has ordered. */
  restaurantBProduct_findSupplierQcReportPageList(ask) {
    const { supplierName = '', startBookTime, endBookTime } = ask.data.search
    // A Set of goods objects, so goods ordered several times lead to one report.
    const ordered = new Set(standingOrders(ask).filter(({ bookTime }) => isWithin(bookTime, startBookTime, endBookTime)).flatMap(({ lines }) => lines.map(({ goods }) => goods)))
    const reports = suppliers.filter(supplier => supplier.supplierName.includes(supplierName)).map(supplier => ({
      supplierName: supplier.supplierName,
      downloadList: [...ordered].filter(({ supplierId }) => supplierId === supplier.supplierId).slice(0, 4).map(() => ({ qcReport: REPORT })),
    }))
    // Suppliers without reports are dropped before paging, otherwise pages would hold empty
    // entries.
    return paged(reports.filter(({ downloadList }) => downloadList.length), ask.data)
  },
})

function goodsPage(ask: Ask, fits: (goods: Goods) => boolean) {
  need(ask.data.search, 'restaurantCode')
  const page = paged(assortment(ask.world).filter(goods => goods.productName.includes(ask.data.search.productName ?? '') && fits(goods)), ask.data)
  // Records are built after paging, just for the goods on the page.
  return { ...page, records: page.records.map(goods => assortmentLine(ask, goods)) }
}

function standingOrders({ world, buyer }: Ask) {
  return ordersOfBuyer(world, buyer).filter(({ state }) => state !== OrderState.Cancelled && state !== OrderState.Refunded)
}

function quantity(text: string): number {
  // Written as a negation so that NaN is refused too: "abc" becomes NaN, and NaN > 0 is false. "0"
  // and "-1" fail the same way.
  if (!(Number(text) > 0))
    throw new Refusal('采购数量必须大于0')
  return Number(text)
}
