/*
 * Decides what a big-B shop can order and turns goods and shelf lines into the records its app
 * shows. `assortmentLine` and `purchaseLine` both spread `terms` after their base record, so its
 * units, stock and `isShowMoney` win over fields of the same name. The purchase list is filtered
 * from the buyer's shelf on each call, so changes to the shelf show at once.
 */
import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Line } from '../cart/world'
import type { Goods, Pack } from '../goods/world'
import { Listed } from '../../../src/models/bigB/assortment'
import { lineTotal } from '../../../src/models/common/money'
import { part } from '../../part'
import { shelfOf } from '../cart/world'
import { shopOf } from '../checkout/terms'
import { lineRecord } from '../goods/records'
import { onSale } from '../goods/world'

export const ADVANCE_DAYS = 2
export const REPORT = 'pictures/scroll.svg'

/**
 * The stock reported for goods that don't have `stockSale` set.
 */
const PLENTY = 9999

/** What shops have asked the platform to find. */
export const requestsOf = part((): { restaurantCode: string, productName: string, qualityRequire: string }[] => [])

/** The goods that a big-B shop can order: half the catalogue, without late-night and next-day goods. */
export function assortment(world: World): Goods[] {
  // `id % 2` keeps odd ids: 7 gives 1 and stays, 8 gives 0 and drops out.
  return onSale(world).filter(({ id, bookProductSource, isNextDayProduct }) => id % 2 && bookProductSource !== 1 && !isNextDayProduct)
}

/**
 * Waiting lines and lines with withdrawn goods are left out here but stay on the shelf.
 */
export function purchaseList({ world, buyer }: Ask): Line[] {
  return shelfOf(world, buyer).lines.filter(({ waiting, goods }) => !waiting && !goods.withdrawn)
}

export function assortmentLine(ask: Ask, goods: Goods) {
  const { bought } = shelfOf(ask.world, ask.buyer)
  const [pack] = goods.normWeChartVo
  // Used for the first pack at the top level and again for each pack in the list. `isBanding`
  // compares packs by identity, so a line must hold the catalogue's own pack object, not a copy.
  const entry = (each: Pack) => ({
    productId: goods.id,
    productNormId: each.id,
    productName: goods.productName,
    productPic: goods.picUrl,
    skuValue: each.skuValue,
    isBanding: purchaseList(ask).some(line => line.pack === each) ? Listed.Yes : Listed.No,
  })
  return {
    ...pack,
    ...entry(pack),
    ...terms(ask, goods, pack),
    proList: goods.proList,
    isUseCoupons: goods.isUseCoupons,
    isBuyed: bought.has(pack.id) ? 1 : 0,
    lastSevenDayAmount: bought.get(pack.id) ?? 0,
    remarks: undefined,
    bAppProductListVoList: goods.normWeChartVo.map(entry),
  }
}

/** For loose goods whose quantity is typed, `noteAmount` is that quantity. */
export function purchaseLine(ask: Ask, line: Line) {
  // `remarks` comes first, so the key exists even if `lineRecord` gives none, and a remark from
  // there replaces it.
  const record = { remarks: undefined, ...lineRecord(line, ask.buyer), ...terms(ask, line.goods, line.pack) }
  const loose = record.isShowMoney === 2 && record.noteUnit === record.notePackgeUnit
  return { ...record, noteAmount: loose ? line.amount : record.noteAmount, fixedAmount: line.pack.amount, totalTruePrice: lineTotal(record.truePrice, line.amount) }
}

/** A big-B shop types the quantity of goods that are sold by the 斤. */
function terms({ world, buyer }: Ask, goods: Goods, pack: Pack) {
  // Without a shop the comparison is undefined === 2, so the quantity isn't typed and
  // `isShowMoney` becomes 1.
  const typed = shopOf(world, buyer)?.isShowMoney === 2 && goods.priceUnitName === '斤'
  return {
    restaurantCode: buyer.relationCode,
    isShowMoney: typed ? 2 : 1,
    stockCount: goods.stockSale ? goods.stockCount : PLENTY,
    noteUnit: pack.noteUnitName,
    notePackgeUnit: pack.notePackgeUnitName,
    notePackgeUnitName: typed ? pack.priceUnitName : pack.notePackgeUnitName,
    qcReport: goods.id % 3 ? undefined : REPORT,
  }
}
