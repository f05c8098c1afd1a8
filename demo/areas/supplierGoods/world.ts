/*
 * Keeps the supplier's side of each product, the listing, next to the goods that buyers see. A
 * listing is made from its goods when first asked for and then stays in a map keyed by the goods
 * object. Reading brings it up to date with the clock and with stock sold, and publishing copies
 * it back to the goods. Code that changes a listing must publish it afterwards, or buyers go on
 * seeing the old state and the next reading may cut its stock to the old figure.
 */
import type { SupplierNorm, SupplierProduct } from '../../../src/models/supplier/goods/product'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Goods, Pack } from '../goods/world'
import { sum } from '../../../src/models/common/lists'
import { DESCRIPTION } from '../../../src/models/goods/product'
import { ExamineState, NormState, YesNo } from '../../../src/models/supplier/goods/product'
import { PriceEnum } from '../../../src/models/supplier/priceUnits'
import { found } from '../../answer'
import { part } from '../../part'
import { priceUnitOf, reduced } from '../goods/world'
import { supplierOf } from '../supplier/world'
import { SERVICE_RATE } from '../supplierOrders/world'

export interface ListedNorm extends SupplierNorm {
  unitPrice: number
  truePrice: number
  unitCount: number
  amount: number
  stockCount: number
}

/** What a supplier keeps on goods of the catalogue. Buyers see a change once it is published. */
export interface Listing extends Omit<SupplierProduct, 'productId' | 'state'> {
  /**
   * This very object is the key of the listing in the map, so it is changed in place and never
   * swapped for a copy.
   */
  goods: Goods
  norms: ListedNorm[]
  deleted?: boolean
}

export const USUAL_STOCK = 100

const listings = part((world) => {
  // The sample products borrow their other fields from goods of supplier 501, which must be in the
  // world before listings are first asked for.
  const model = world.goods.find(({ supplierId }) => supplierId === 501)!
  const unlisted = (productName: string, picture: string, more: Partial<Listing>): [Goods, Listing] => {
    const id = world.nextId()
    // The packs are copied with ids of their own, so orders and stock of a sample product cannot
    // mix with those of the model.
    const normWeChartVo = model.normWeChartVo.map(pack => ({ ...pack, id: world.nextId(), productId: id }))
    // Being withdrawn makes the norms of the listing built from these goods start out unlisted.
    const goods = { ...model, id, productCode: `SP${id}`, productName, picUrl: `pictures/${picture}.svg`, normWeChartVo, withdrawn: true }
    world.goods.push(goods)
    return [goods, { ...listingFrom(goods), ...more }]
  }
  return new Map([
    unlisted('高山小白菜 霜打', 'leafy-green', { isAfterSaleDown: 1, afterSaleDownReason: '三日内黄叶客诉3次', afterSaleDownCount: 1 }),
    unlisted('水培生菜 带根', 'green-salad', { examineState: ExamineState.Refused, refuseReason: '主图不清晰，请重新拍摄' }),
    unlisted('紫背天葵 嫩尖', 'herb', { examineState: ExamineState.Waiting }),
  ])
})

/** A supplier's products, the latest first, as sales and the clock have left them. */
export function listingsOf(world: World, supplierId: number): Listing[] {
  // Goods without a listing get one here, and it is kept, so later changes are not lost. Deleted
  // listings stay in the map as well, for otherwise they would be built afresh and come back.
  const known = listings(world)
  return world.goods
    .filter(goods => goods.supplierId === supplierId)
    .map(goods => catchUp(world, known.get(goods) ?? keep(world, listingFrom(goods))))
    .filter(({ deleted }) => !deleted)
    .reverse()
}

/**
 * Limits a call to the products of the supplier it is made for. Lookups by product id go through
 * here, so another supplier's product is reported as not found.
 */
export function ownListings(ask: Ask): Listing[] {
  return listingsOf(ask.world, supplierOf(ask).id)
}

/** The asking supplier's product that the call names. */
export function namedListing(ask: Ask): Listing {
  return found(ownListings(ask).find(({ goods }) => goods.id === Number(ask.data.productId)), '商品不存在')
}

export function normOf({ norms }: Listing, normId: unknown): ListedNorm {
  return found(norms.find(norm => norm.normId === Number(normId)), '规格不存在')
}

export function keep(world: World, listing: Listing): Listing {
  listings(world).set(listing.goods, listing)
  return listing
}

/** Shows buyers the product as its supplier has saved it. */
export function publish(listing: Listing) {
  const { goods, productName, productDes, typeId, parentIds, picture, proList, examineState, deleted } = listing
  const listed = listing.norms.filter(({ normState }) => normState === NormState.Listed)
  // With no norm listed, all of them are used, so the goods still have a price and a first pack
  // while they are withdrawn.
  const packs = (listed.length ? listed : listing.norms).map(norm => packOf(goods, norm))
  const minPrice = Math.min(...packs.map(({ unitPrice }) => unitPrice))
  // The description travels as an extra property, which listingFrom takes out again. Stock is
  // counted in priced units: 20 packs of amount 5 add 100. An unapproved product without an
  // approveTime is withdrawn, while one with a set time is left for the clock to release. The
  // listing needs at least one picture.
  Object.assign(goods, {
    productName,
    typeId,
    parentIds: `${parentIds},${typeId}`,
    picUrl: picture![0],
    proList: [...proList ?? [], { propertiesId: DESCRIPTION, propertiesName: '商品描述', sourceType: 1, extPro: productDes }],
    normWeChartVo: packs,
    minPrice,
    maxPrice: undefined,
    floorPrcie: minPrice,
    priceUnitName: priceUnitOf(packs[0]),
    stockSale: 1,
    stockCount: sum(listed, ({ stockCount, amount }) => stockCount * amount),
    isMoreAndLess: listing.isMoreAndLess === YesNo.Yes ? 1 : 0,
    confirmNorm: listing.isMoreAndLess === YesNo.Yes ? 0 : 1,
    withdrawn: deleted || !listed.length || (examineState !== ExamineState.Approved && !goods.approveTime),
  })
}

/**
 * A name that is missing or not in the price units gives 10.
 */
export function unitCode(name?: string | null): number {
  return PriceEnum.find(({ label }) => label === name)?.value ?? 10
}

/** Carts hold packs, so a pack stays the same object. */
function packOf(goods: Goods, { normId, skuValue, amount, unitCount, unitPrice, truePrice, stockCount, priceUnitName, notePackageUnitName }: ListedNorm): Pack {
  const names = { priceUnitName, noteUnitName: priceUnitName, packgeUnitName: notePackageUnitName, notePackgeUnitName: notePackageUnitName }
  const pack = { id: normId, productId: goods.id, skuValue, amount, noteAmount: unitCount, unitPrice, truePrice, offered: stockCount, ...names }
  // An activity is worked out from the supplier's own prices and laid over the pack last, so its
  // values win.
  const activity = goods.productActivityType ? reduced(pack, Number(goods.productActivityType)) : {}
  // An existing pack is updated in place, and a norm without one gets a new object.
  return Object.assign(goods.normWeChartVo.find(({ id }) => id === normId) ?? {}, pack, activity)
}

function catchUp(world: World, listing: Listing): Listing {
  // Goods without an approveTime count as never due, so their state is left as it is.
  const { approveTime = Infinity, stockSale, stockCount } = listing.goods
  if (approveTime <= world.now())
    listing.examineState = ExamineState.Approved
  // Sales lower the stock of the goods, and the norms follow here. With 47 units left and an
  // amount of 10, a norm can hold at most 4 packs. The minimum only ever lowers a norm, and
  // unlisted norms are skipped because the total does not include them.
  for (const norm of listing.norms.filter(({ normState }) => stockSale && normState === NormState.Listed))
    norm.stockCount = Math.min(norm.stockCount, Math.floor(stockCount / norm.amount))
  return listing
}

function listingFrom(goods: Goods): Listing {
  const [first, second, typeId] = goods.parentIds.split(',').map(Number)
  // Sample traits follow from the id, so they are the same in each run over the same ids.
  // Multiples of 5 get warehouse stock and multiples of 11 are on deposit, so 55 has both.
  const inWarehouse = goods.id % 5 === 0
  return {
    goods,
    productName: goods.productName,
    productDes: '清晨到仓，分拣后配送到店。',
    typeId,
    parentIds: `${first},${second}`,
    picture: [goods.picUrl],
    detailPicture: [goods.picUrl],
    proList: goods.proList.filter(({ propertiesId }) => propertiesId !== DESCRIPTION),
    isScattered: 0,
    isFullGift: YesNo.No,
    isMoreAndLess: goods.isMoreAndLess ? YesNo.Yes : YesNo.No,
    isShowMoreAndLess: goods.priceUnitName === '斤',
    isDeposit: goods.id % 11 === 0 ? 1 : 0,
    ...inWarehouse && { isSelfAndDeposit: 1, stockNum: 4000, estimateStockNum: 3600 },
    examineState: ExamineState.Approved,
    norms: goods.normWeChartVo.map(pack => normFrom(goods, pack)),
  }
}

function normFrom(goods: Goods, pack: Pack): ListedNorm {
  // The pack's original prices are preferred below, so that a price lowered by an activity is not
  // taken for the supplier's own. A noteAmount of 10 gives weight 5 and volume 0.02.
  const unitCount = pack.noteAmount ?? 1
  return {
    normId: pack.id,
    productId: goods.id,
    skuValue: pack.skuValue,
    unitCount,
    amount: pack.amount,
    priceUnit: unitCode(pack.priceUnitName),
    priceUnitName: pack.priceUnitName!,
    notePackageUnit: unitCode(pack.packgeUnitName),
    notePackageUnitName: pack.packgeUnitName!,
    unitPrice: Number(pack.originalUnitPrice ?? pack.unitPrice),
    truePrice: Number(pack.originalPrice ?? pack.truePrice),
    ratePer: SERVICE_RATE,
    weight: unitCount / 2,
    volume: unitCount / 500,
    roleCode: 2,
    stockCount: USUAL_STOCK,
    normState: goods.withdrawn ? NormState.Unlisted : NormState.Listed,
  }
}
