/*
 * Lists a supplier's products by state and changes their norm states, stock, bar code and other
 * switches. Reading goes from the supplier's listings through the search filter to rows, which
 * carry today's sales and a state worked out on the spot. Changes share one wrapper that finds the
 * listing, applies the change and publishes it. The state counts are taken from the same rows as
 * the list, so the two agree when no filter is set.
 */
import type { SupplierProduct } from '../../../src/models/supplier/goods/product'
import type { Answers, Ask } from '../../answer'
import type { Listing } from './world'
import { parseTime } from '../../../src/models/common/dates'
import { sum } from '../../../src/models/common/lists'
import { ExamineState, isRunningOut, ListState, NormState, YesNo } from '../../../src/models/supplier/goods/product'
import { ChangeType } from '../../../src/models/supplier/goods/quantity'
import { need, paged, Refusal } from '../../answer'
import { DAY, HOUR } from '../../clock'
import { isIn } from '../goods/world'
import { linesOfSupplier } from '../order/world'
import { supplierOf } from '../supplier/world'
import { namedListing, normOf, ownListings, publish } from './world'

export const inventory: Answers = {
  getSupplierProductPageListV2(ask) {
    const { search } = ask.data
    need(search, 'supplierId')
    const matching = ownListings(ask).filter(listing => matches(listing, search))
    // Without a chosen state the low-stock rows are left out, since they repeat a product that
    // already has a row of its own.
    const inState = ({ state }: SupplierProduct) => search.state ? state === Number(search.state) : state !== ListState.LowStock
    return paged(rowsOf(ask, matching).filter(row => inState(row) && (!search.isWarning || isRunningOut(row))), ask.data)
  },

  findStateCountBySupplierId: stateCounts,

  findPromRelationPageList(ask) {
    const matching = ownListings(ask).filter(listing => isOnSale(listing) && matches(listing, ask.data.search))
    return paged(matching.map(({ goods, productName }) => ({ productId: goods.id, productName })), ask.data)
  },

  product_norm_updateNormState: changing((listing, data) => {
    need(data, 'normStateList')
    // Norms can be listed or unlisted only after approval, so a waiting or refused product cannot
    // be put on sale this way.
    if (listing.examineState !== ExamineState.Approved)
      throw new Refusal('商品审核通过后才能修改上下架状态')
    for (const { normId, normState } of data.normStateList)
      normOf(listing, normId).normState = normState
    // Being on sale again clears the takedown mark, while the takedown count and reason stay for
    // the record.
    if (isOnSale(listing))
      listing.isAfterSaleDown = 0
  }),

  increateAndReduceNormStockCount: changing((listing, data) => {
    need(data, 'id', 'normList')
    // Turns each change into a signed number: 20 with type Increase is 20, and with another type
    // it is -20. An unknown norm is refused here, before stock is touched.
    const changes = (data.normList as { normId: number, type: number, stockCount: number }[])
      .map(({ normId, type, stockCount }) => ({ norm: normOf(listing, normId), by: type === ChangeType.Increase ? stockCount : -stockCount }))
    // The check runs over the whole list before the first write, so a refusal leaves the stock as
    // it was. A stock of 100 reduced by 120 would be -20 and is refused.
    if (changes.some(({ norm, by }) => norm.stockCount + by < 0))
      throw new Refusal('可用量不足')
    for (const { norm, by } of changes)
      norm.stockCount += by
  }),

  supplierDeleteById: changing((listing) => {
    if (isOnSale(listing))
      throw new Refusal('请先下架商品')
    // The listing is only marked. Publishing then withdraws its goods, and later lookups skip it.
    listing.deleted = true
  }),

  supplier_product_openOrCloseMoreAndLess: changing((listing) => {
    listing.isMoreAndLess = listing.isMoreAndLess === YesNo.Yes ? YesNo.No : YesNo.Yes
  }),

  supplier_product_editProductBarCodeByProductId: changing((listing, data) => {
    need(data, 'type')
    // Type 1 takes the product code as the bar code, and other types take the one sent.
    listing.barCode = Number(data.type) === 1 ? listing.goods.productCode : data.barCode
  }),

  product_findProductAutoDownRecordPageList(ask) {
    // The product id sits inside the search here, so the search is passed as the data that the
    // lookup reads.
    const { goods, afterSaleDownCount, afterSaleDownReason } = namedListing({ ...ask, data: ask.data.search })
    const afterSaleDownTime = ask.world.now() - DAY
    // The complaints fall 1, 10 and 19 hours before the takedown, which is set one day before now.
    const complaints = ['外层叶子发黄，去掉后少了两成', '袋底有烂叶', '到店时已经蔫了'].map((smallCategory, n) => ({
      afterTypeNames: '质量问题',
      bookCode: `${afterSaleDownTime}${n + 41}`,
      cusTime: afterSaleDownTime - (n * 9 + 1) * HOUR,
      smallCategory,
      descriptionPic: goods.picUrl,
      afterSaleDownTime,
      afterSaleDownReason,
    }))
    return paged(afterSaleDownCount ? complaints : [], ask.data)
  },
}

/**
 * Builds an answer from a change to one listing. If the change throws, publishing is skipped, so
 * the goods that buyers see stay as they were.
 */
function changing(change: (listing: Listing, data: Ask['data']) => void) {
  return (ask: Ask) => {
    const listing = namedListing(ask)
    change(listing, ask.data)
    publish(listing)
    return true
  }
}

/** One row for each product, and one more for each norm on sale that runs low. */
function rowsOf(ask: Ask, listings: Listing[]): SupplierProduct[] {
  const today = parseTime(ask.world.now(), 'y-m-d')
  const sales = linesOfSupplier(ask.world, supplierOf(ask).id).filter(({ order }) => parseTime(order.payTime, 'y-m-d') === today)
  // Adds up today's amounts for one norm by matching the id of the pack in the order line, which
  // is the norm's own id.
  const soldOf = (normId: number) => sum(sales, ({ line }) => line.pack.id === normId ? line.amount : 0)
  return listings.flatMap<SupplierProduct>((listing) => {
    // The goods object and the deleted mark are taken out, so that the row carries just the fields
    // picked from them below.
    const { goods, deleted: _, ...fields } = listing
    const norms = listing.norms.map(norm => ({ ...norm, todayAmount1: soldOf(norm.normId) }))
    const row = {
      ...fields,
      ...listing.isDeposit ? depositFields(listing) : {},
      norms,
      productId: goods.id,
      productCode: goods.productCode,
      tagList: goods.tagList,
      productActivityTypeList: goods.productActivityType ? [Number(goods.productActivityType)] : [],
      todayAmount: sum(norms, ({ todayAmount1 }) => todayAmount1),
      stockCount: sum(norms, ({ stockCount }) => stockCount),
    }
    if (!isOnSale(listing))
      return { ...row, state: ListState.Unlisted }
    // A low row repeats the product with the norm's own id and stock. If norms hold 100 and 3 and
    // the second runs low, the product row shows 103 and the low row 3.
    const low = norms.filter(isRunningOut).map(({ normId, stockCount }) => ({ ...row, normId, stockCount, state: ListState.LowStock }))
    return [{ ...row, state: ListState.OnSale }, ...low]
  })
}

/**
 * A filter that is empty or missing lets everything through. States and flags may arrive as text,
 * so they are turned into numbers before comparing.
 */
function matches({ goods, productName, examineState, isFullGift, isDeposit }: Listing, search: Ask['data']): boolean {
  return productName.includes(search.productName ?? '')
    && [search.productType1, search.productType2, search.productType3].every(id => !id || isIn(goods, id))
    && (!search.isDeposit || isDeposit === 1)
    && (!search.examineState || Number(search.examineState) === examineState)
    && (!search.isFullGift || Number(search.isFullGift) === isFullGift)
}

/** Goods on deposit are delivered in their first norm. */
export function depositFields({ norms: [{ skuValue, priceUnit }] }: Listing) {
  return { skuValue, priceUnit }
}

/**
 * One listed norm is enough, but approval is needed as well.
 */
export function isOnSale({ examineState, norms }: Listing): boolean {
  return examineState === ExamineState.Approved && norms.some(({ normState }) => normState === NormState.Listed)
}

/**
 * The first two figures count products, while lessCount counts norms that run low, so one product
 * can add several to it.
 */
export function stateCounts(ask: Ask) {
  const rows = rowsOf(ask, ownListings(ask))
  const count = (state: number) => rows.filter(row => row.state === state).length
  return { statedProductCount: count(ListState.OnSale), noStateProductCount: count(ListState.Unlisted), lessCount: count(ListState.LowStock) }
}
