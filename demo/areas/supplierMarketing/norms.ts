/*
 * Picks the norms that a supplier can use in marketing and shapes them for the screens.
 * `normsOnSale` is the source for the rest: it marks the starting gifts, then keeps approved
 * listings and listed norms of the wanted gift kind. `ownNorm` checks a requested id against it,
 * and `searchedNorms` filters it for a picker. Records show the prices without an activity's
 * reduction, through `ordinaryPrices`.
 */
import type { OfferedNorm } from '../../../src/models/goods/activity'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Goods, Pack } from '../goods/world'
import { sum } from '../../../src/models/common/lists'
import { ExamineState, NormState, YesNo } from '../../../src/models/supplier/goods/product'
import { found } from '../../answer'
import { dayOf } from '../../clock'
import { perSupplier } from '../../part'
import { isIn } from '../goods/world'
import { linesOfSupplier } from '../order/world'
import { supplierOf } from '../supplier/world'
import { listingsOf } from '../supplierGoods/world'

/** The platform approves what a supplier hands in after this long. */
export const APPROVAL_TAKES = 20_000

export interface Sold {
  goods: Goods
  pack: Pack
}

/** Two products of every supplier are gifts from the start; products that were made later are not chosen. */
const firstGifts = perSupplier((world, supplierId) => {
  for (const listing of listingsOf(world, supplierId).filter(({ goods }) => !goods.withdrawn && !goods.approveTime).slice(0, 2))
    listing.isFullGift = YesNo.Yes
})

/** A supplier's approved norms on sale, in the catalogue's order. */
export function normsOnSale(world: World, supplierId: number, isFullGift: number = YesNo.No) {
  // Has to come before the filter, or the first call would still count the two gifts as ordinary
  // norms.
  firstGifts(world, supplierId)
  // `filter` makes a new array, so `reverse` leaves the supplier's own listing order alone. Each
  // `normId` must exist among the goods' packs, as the `!` takes for granted.
  return listingsOf(world, supplierId)
    .filter(listing => listing.examineState === ExamineState.Approved && listing.isFullGift === isFullGift)
    .reverse()
    .flatMap(({ goods, norms }) => norms
      .filter(({ normState }) => normState === NormState.Listed)
      .map(({ normId, stockCount, ratePer }) => ({ goods, pack: goods.normWeChartVo.find(({ id }) => id === normId)!, stockCount, ratePer })))
}

export function ownNorm(ask: Ask, normId: unknown, isFullGift?: number) {
  // An absent `isFullGift` falls back to the default of `normsOnSale`, so a gift is then not
  // found.
  return found(normsOnSale(ask.world, supplierOf(ask).id, isFullGift).find(({ pack }) => pack.id === Number(normId)), '商品已下架')
}

/** The norms that a picker's `search` finds. */
export function searchedNorms(ask: Ask): OfferedNorm[] {
  const { world, data: { search: { isFullGift, firstTypeId, productName = '' } } } = ask
  const { id } = supplierOf(ask)
  // Goes by the day of payment. Two such lines of 3 and 2 for the same pack give a `todayAmount`
  // of 5.
  const today = linesOfSupplier(world, id).filter(({ order }) => order.payTime && dayOf(order.payTime) === dayOf(world.now()))
  return normsOnSale(world, id, isFullGift)
    .filter(({ goods }) => goods.productName.includes(productName) && (!firstTypeId || isIn(goods, firstTypeId)))
    .map(norm => ({
      ...normRecord(norm),
      picture: norm.goods.picUrl,
      pkgUnitName: norm.pack.packgeUnitName,
      priceUnitName: norm.pack.priceUnitName,
      todayAmount: sum(today, ({ line }) => line.pack === norm.pack ? line.amount : 0),
    }))
}

export function normRecord({ goods, pack, stockCount, ratePer }: Sold & Pick<OfferedNorm, 'stockCount' | 'ratePer'>) {
  return {
    normId: pack.id,
    productId: goods.id,
    productName: goods.productName,
    productPic: goods.picUrl,
    skuValue: pack.skuValue,
    proList: goods.proList,
    ...ordinaryPrices(pack),
    unitCount: pack.amount,
    examineState: ExamineState.Approved,
    stockCount,
    ratePer,
  }
}

export function ordinaryPrices({ originalUnitPrice, unitPrice, formerTruePrice, truePrice }: Pack) {
  // The former prices win while they are set: `formerTruePrice` 1000 with `truePrice` 900 gives
  // 1000. Once they are cleared, the current prices are the ordinary ones.
  return { unitPrice: Number(originalUnitPrice ?? unitPrice), truePrice: formerTruePrice ?? truePrice }
}
