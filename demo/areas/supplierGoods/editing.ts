/*
 * Saves what a supplier sends about a product: a new product, a changed one, or one norm fewer.
 * Sent data is checked and reshaped into product fields and norms, written to the listing, and
 * then published, which copies it to the goods that buyers see. A new product waits for approval,
 * which comes when the world's clock passes the goods' approveTime. Publishing has to come last,
 * since it reads the listing as it stands at that moment.
 */
import type { Property } from '../../../src/models/goods/product'
import type { PictureRecord } from '../../../src/models/supplier/goods/product'
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import type { ListedNorm, Listing } from './world'
import { ExamineState, NormState, packageText, PictureType, YesNo } from '../../../src/models/supplier/goods/product'
import { found, need, Refusal } from '../../answer'
import { MINUTE } from '../../clock'
import { supplierOf } from '../supplier/world'
import { SERVICE_RATE } from '../supplierOrders/world'
import { sourceTypeOf } from './definitions'
import { keep, namedListing, normOf, ownListings, publish, USUAL_STOCK } from './world'

/** How long the platform takes to approve a product. */
export const REVIEW_TIME = MINUTE

type Sent = Ask['data']

export const editing: Answers = {
  addSupplierProductList({ world, user, list }) {
    // The list holds one entry for each norm, and the product's own fields are read from the
    // first.
    const [product] = list
    need(product, 'supplierId', 'picList')
    const { id: supplierId, name: supplierName } = supplierOf({ world, user, data: product })
    const id = world.nextId()
    const fields = productFrom(product)
    const norms = list.map(norm => normFrom(world, id, norm))
    // Publishing looks up old packs in normWeChartVo, so it must be an array even before the first
    // one exists. Publishing then replaces these blanks, apart from monthSaleCount.
    const unpublished = { picUrl: '', typeId: 0, parentIds: '', stockCount: 0, minPrice: 0, monthSaleCount: 0, proList: [], normWeChartVo: [] }
    const goods = { ...unpublished, id, productCode: `SP${id}`, productName: fields.productName, supplierId, supplierName, approveTime: world.now() + REVIEW_TIME }
    world.goods.push(goods)
    publish(keep(world, { ...fields, goods, norms, examineState: ExamineState.Waiting, isMoreAndLess: YesNo.No, isShowMoreAndLess: true }))
    return true
  },

  productUpdateSupplierById(ask) {
    const { world, data } = ask
    need(data, 'sourceType', 'norms')
    const listing = namedListing(ask)
    // A norm sent with an id builds on the stored one, and an unknown id is refused before the
    // listing changes. The new list replaces the old, so a norm that is not sent is dropped.
    const norms = data.norms.map((norm: Sent) => normFrom(world, listing.goods.id, norm, norm.normId && normOf(listing, norm.normId)))
    Object.assign(listing, productFrom(data), { norms })
    // An approved listing keeps its approval through an edit. A refused or waiting one starts its
    // wait anew.
    if (listing.examineState !== ExamineState.Approved)
      reviewAgain(world, listing)
    publish(listing)
    return true
  },

  deleteProductNormById(ask) {
    const isNamed = ({ normId }: ListedNorm) => normId === Number(ask.data.id)
    const listing = found(ownListings(ask).find(({ norms }) => norms.some(isNamed)), '规格不存在')
    // Publishing takes the lowest price and the first pack from the norms, so a listing must keep
    // at least one.
    if (listing.norms.length === 1)
      throw new Refusal('商品至少需要一个规格')
    listing.norms = listing.norms.filter(norm => !isNamed(norm))
    publish(listing)
    return true
  },
}

function reviewAgain(world: World, listing: Listing) {
  Object.assign(listing, { examineState: ExamineState.Waiting, refuseReason: undefined })
  listing.goods.approveTime = world.now() + REVIEW_TIME
}

/** A change of prices brings no `picList`: the pictures stay. */
function productFrom(sent: Sent) {
  need(sent, 'productName', 'typeId', 'productDes')
  const { productName, productDes, typeId, parentIds, isScattered, isFullGift, qcReport } = sent
  // Picks the addresses of one picture type in the order sent. It is called only when picList is
  // there, so otherwise both picture keys are absent and Object.assign leaves the stored ones
  // alone.
  const pictures = (type: number) => (sent.picList as PictureRecord[]).filter(each => each.thumbnailType === type).map(each => each.thumbnailUrl)
  return {
    productName,
    productDes,
    typeId,
    parentIds,
    isScattered,
    isFullGift,
    qcReport,
    proList: (sent.proList as Property[]).map(property => ({ ...property, sourceType: sourceTypeOf(property.propertiesId) })),
    ...sent.picList && { picture: pictures(PictureType.Main), detailPicture: pictures(PictureType.Detail) },
  }
}

function normFrom(world: World, productId: number, sent: Sent, stored?: ListedNorm): ListedNorm {
  need(sent, 'unitCount', 'priceUnit', 'pkgUnit', 'weight', 'volume', 'roleCode', 'estimateTruePrice')
  const { unitPrice, truePrice, priceUnit, priceUnitName, notePackageUnitName, volume } = sent
  // Prices are whole fen above zero. A missing price, a fraction, zero or a number sent as text is
  // refused.
  if (![unitPrice, truePrice].every(fen => Number.isInteger(fen) && fen > 0))
    throw new Refusal('价格不正确')
  const unitCount = Number(sent.unitCount)
  // With the same count and unit names the stored skuValue is kept, so its wording survives a mere
  // change of price.
  const isPackedAlike = stored?.unitCount === unitCount && stored.priceUnitName === priceUnitName && stored.notePackageUnitName === notePackageUnitName
  // A stored norm keeps its id, stock, state and rate, while a new one gets the defaults. The
  // amount is the count of priced units in a pack: unitPrice 300 and truePrice 1500 with unitCount
  // 5 give 5, but equal prices give 1.
  return {
    ...stored ?? { normId: world.nextId(), productId, stockCount: USUAL_STOCK, normState: NormState.Listed, ratePer: SERVICE_RATE },
    skuValue: isPackedAlike ? stored.skuValue : packageText(unitCount, priceUnitName, notePackageUnitName),
    unitCount,
    amount: truePrice === unitPrice ? 1 : unitCount,
    priceUnit,
    priceUnitName,
    notePackageUnit: Number(sent.pkgUnit),
    notePackageUnitName,
    unitPrice,
    truePrice,
    weight: Number(sent.weight),
    volume,
    roleCode: Number(sent.roleCode),
  }
}
