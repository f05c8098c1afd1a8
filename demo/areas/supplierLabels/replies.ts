/*
 * Selects a supplier's vouchers and shapes them into the replies that the label and the weighing
 * handlers share. A request passes through ownVouchers and matching, and the result is either
 * summed into totals or nested by productsOf as product, pack and voucher; labelOf instead
 * describes one voucher's label. Nothing here changes a voucher. The state of a voucher is derived
 * from its order and its printed count on every call, so lists and totals agree as long as both go
 * through matching.
 */
import type { LabelRecord } from '../../../src/models/print/label'
import type { PrintCounts, PrintLine, PrintNorm, PrintProduct } from '../../../src/models/supplier/printing/printList'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Voucher } from './world'
import { sameCode } from '../../../src/models/common/codes'
import { sum } from '../../../src/models/common/lists'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { PrinterState } from '../../../src/models/supplier/printing/printList'
import { dayOf, isWithin, timeText } from '../../clock'
import { supplierById, supplierOf } from '../supplier/world'
import { listingsOf } from '../supplierGoods/world'
import { stateOf } from '../supplierOrders/world'
import { areaOf, buyerNumber, isWeighed, printerStateOf, unitsInPack, vouchersOf } from './world'

/**
 * The supplier comes from the ask itself, so handlers built on this never reach another supplier's
 * vouchers.
 */
export function ownVouchers(ask: Ask): Voucher[] {
  return vouchersOf(ask.world, supplierOf(ask).id)
}

/** The vouchers in a state that match a filter; weighed goods have a list of their own. */
export function matching(ask: Ask, filter: Ask['data'], weighed: boolean, state = filter.printerState): Voucher[] {
  // A field that is missing, null or an empty string lets every voucher through. A 0 is a real
  // value here and is compared.
  const fits = (field: string, value: unknown) => (filter[field] ?? '') === '' || sameCode(filter[field], value)
  return ownVouchers(ask).filter((voucher) => {
    const { order, line, side, wave, routeName } = voucher
    // Weighed or not must match exactly, since each kind has its own page. For restaurantType a 0
    // also means no restriction, unlike the other fields. Payment time has only an upper bound,
    // and the keyword may occur in the order code or in the product name.
    return isWeighed(line) === weighed
      && sameCode(printerStateOf(voucher), state)
      && fits('roleCode', side) && fits('restGroupDeliveryType', wave)
      && fits('routeName', routeName) && fits('routeNameArea', areaOf(routeName))
      && fits('deliveryDate', order.deliveryDate) && fits('skuValue', line.pack.skuValue)
      && (!filter.restaurantType || fits('restaurantType', order.restaurantType))
      && isWithin(order.payTime!, undefined, filter.endPayTime)
      && `${order.bookCode} ${line.goods.productName}`.includes(filter.keyWord ?? '')
  })
}

export function countsOf(ask: Ask, weighed: boolean): PrintCounts {
  // Passing the state overrides the printerState of the request, so one request gives all three
  // totals under the same other filters. The totals are labels, not vouchers.
  const count = (state: PrinterState) => sum(matching(ask, ask.data, weighed, state), labelsOf)
  return { noPrinterTotalCount: count(PrinterState.ToPrint), printeredTotalCount: count(PrinterState.Printed), printeredCancelCount: count(PrinterState.Cancelled) }
}

/** How many labels are still to be printed; for a voucher in another state, how many it has. */
function labelsOf(voucher: Voucher): number {
  // In the state ToPrint printed is below copies, so the difference is at least 1. A line of 12
  // packs needs 3 labels, one per 5 packs begun; with 1 printed it adds 2.
  return printerStateOf(voucher) === PrinterState.ToPrint ? voucher.copies - voucher.labelling.printed : voucher.copies
}

function groups(vouchers: Voucher[], keyOf: (voucher: Voucher) => number): Voucher[][] {
  // Keys come in the order of their first appearance, because a Set keeps insertion order. Every
  // group has at least one voucher, which productsOf and normOf need when they read the first.
  return [...new Set(vouchers.map(keyOf))].map(key => vouchers.filter(voucher => keyOf(voucher) === key))
}

/** In an order that doesn't change when some of a product's labels are printed. */
export function productsOf({ categories }: World, vouchers: Voucher[]): PrintProduct[] {
  // Vouchers arrive by payment time, so the first appearance of a product depends on which
  // vouchers are left in the list; its id doesn't. The packs within a product do keep the order of
  // first appearance.
  return groups(vouchers, ({ line }) => line.goods.id).sort(([a], [b]) => a.line.goods.id - b.line.goods.id).map((ofProduct) => {
    // The vouchers of a group share the goods id, so the first one can speak for the product.
    // Number.parseInt reads just the leading number of parentIds: '3,17' would give 3.
    const { id, productName, picUrl, parentIds, stockSale, stockCount } = ofProduct[0].line.goods
    return {
      productId: id,
      productName,
      productPic: picUrl,
      firstTypeName: categories.find(category => category.id === Number.parseInt(parentIds))?.typeName,
      stockCount: stockSale ? stockCount : undefined,
      normList: groups(ofProduct, ({ line }) => line.pack.id).map(normOf),
    }
  })
}

function normOf(vouchers: Voucher[]): PrintNorm {
  const { pack, price } = vouchers[0].line
  // The sums use different units. A line of 12 unweighed packs with nothing printed adds 12 to
  // totalAmount but 3 labels to noPrintTotalAmount. answerTotalAmount leaves out lines that are no
  // longer to be shipped.
  return {
    productNormId: pack.id,
    skuValue: pack.skuValue,
    truePrice: price,
    totalAmount: sum(vouchers, ({ line }) => line.amount),
    answerTotalAmount: sum(vouchers, ({ order, line }) => stateOf(order) === LineState.ToShip ? line.amount : 0),
    noPrintTotalAmount: sum(vouchers, labelsOf),
    bookDetailList: vouchers.map(lineOf),
  }
}

function lineOf(voucher: Voucher): PrintLine {
  // Reprints can push printed above copies, so both counts are clamped: 3 copies with 4 printed
  // give 0 to print and 3 printed. supplierLabelSortTotal carries the buyer's number, not a number
  // of serials.
  const { order, line, serial, routeName, copies, labelling } = voucher
  return {
    voucherId: line.id,
    bookCode: order.bookCode,
    restaurantType: order.restaurantType,
    productAmount: line.amount,
    routeName,
    payTime: timeText(order.payTime!),
    supplierLabelSort: serial,
    supplierLabelSortTotal: buyerNumber(order.buyer),
    printCount: Math.max(copies - labelling.printed, 0),
    printedCount: Math.min(labelling.printed, copies),
  }
}

export function labelOf(world: World, { order, line, serial, side, wave, routeName, copies, labelling }: Voucher): LabelRecord {
  const { goods, pack, amount } = line
  const supplier = supplierById(world, goods.supplierId)
  // Goods count as scattered if the pack holds a single unit or if one of the supplier's listings
  // says so. The listing is found by object identity, so it must refer to the very same goods
  // object as the line.
  const isScattered = unitsInPack(line) === 1 || listingsOf(world, supplier.id).some(listing => listing.goods === goods && listing.isScattered === 1)
  // Keyed by property id. Object keys are strings, so the ids are turned back into numbers when
  // the list is built.
  const food = { 10: '3天', 11: '阴凉通风', 26: '贵州贵阳', 36: goods.productName, 37: dayOf(world.now()), 38: '洗净后烹饪', 39: supplier.name, 40: supplier.address, 41: supplier.linkPhone }
  return {
    id: line.id,
    voucherId: line.id,
    scanCodeId: line.id + 1_000_000,
    bookCode: order.bookCode,
    productId: goods.id,
    productNormId: pack.id,
    productCode: goods.productCode,
    productName: goods.productName,
    skuValue: pack.skuValue,
    amount,
    amountTotal: amount,
    packageName: pack.packgeUnitName,
    actualWeight: labelling.weighing?.actualWeight,
    actualWeightUnitName: pack.priceUnitName,
    relationName: order.relationName,
    roleCode: side,
    restaurantType: order.restaurantType,
    count: buyerNumber(order.buyer),
    supplierLabelSort: serial,
    routeName,
    routeNameArea: areaOf(routeName),
    restGroupDeliveryType: wave,
    payTime: timeText(order.payTime!),
    supplierId: supplier.id,
    supplierName: supplier.name,
    aliasName: undefined,
    appCode: 'KELVAR_APP',
    printCount: copies,
    isScattered,
    proExtEntities: Object.entries(food).map(([id, extPro]) => ({ propertiesId: Number(id), extPro })),
  }
}
