/*
 * Handles goods sold by weight: it lists their vouchers, shows one for the scale and records what
 * the scale read. Lists and totals come from the same functions as for other goods, with the
 * weighed flag set. A weighing is checked against the limits and price that itemOf also sends to
 * the client, then stored in two places: on the voucher's labelling for display, and on the order
 * line as a price adjustment. All checks come before the first write, so a refused weighing leaves
 * the earlier one in place.
 */
import type { Answers, Ask } from '../../answer'
import type { Voucher } from './world'
import { Settlement } from '../../../src/models/supplier/printing/weighing'
import { found, need, paged, Refusal } from '../../answer'
import { lineTotal } from '../order/world'
import { unitCode } from '../supplierGoods/world'
import { countsOf, labelOf, matching, ownVouchers, productsOf } from './replies'
import { unitsInPack } from './world'

/** The part of the sold weight by which the scale may differ. */
const TOLERANCE = 0.2

export const weighingAnswers: Answers = {
  carDSCWeightPrint_findWeightPrinterProductListPage(ask) {
    need(ask.data.search, 'supplierId', 'printerState')
    return paged(productsOf(ask.world, matching(ask, ask.data.search, true)), ask.data)
  },
  carDSCWeightPrint_findCarDSCWeightPrintCount: ask => countsOf(ask, true),
  carDSCWeightPrint_findWeightPrinterProductDetailList: ask => [itemOf(namedVoucher(ask))],

  /** The difference becomes the buyer's refund or make-up amount. */
  carDSCWeightPrint_updateWeightPrint(ask) {
    const { world, data } = ask
    need(data, 'productId', 'productNormId', 'actualWeight', 'actualTruePrice', 'actualWeightUnit', 'returnReplType', 'returnTruePrice', 'weightUrl')
    const voucher = namedVoucher(ask)
    const { errorRangeDown, errorRangeUp, truePrice } = itemOf(voucher)
    const { actualWeight, actualTruePrice, returnTruePrice: amount, weightUrl } = data
    const refunded = data.returnReplType === Settlement.Refund
    // Written as a negation so that a weight that isn't a number is refused too. For a sold weight
    // of 10 the range is 8 to 12, both included.
    if (!(actualWeight >= errorRangeDown && actualWeight <= errorRangeUp))
      throw new Refusal('实际重量超出允许范围')
    // The amount is sent without a sign and the type gives the direction. With a price of 1000, an
    // actual price of 900 needs a refund of 100, and one of 1100 a make-up of 100.
    if (!Number.isInteger(amount) || truePrice - actualTruePrice !== (refunded ? amount : -amount))
      throw new Refusal('退补金额有误')
    // Once the difference is settled, a new weighing would replace an adjustment that has already
    // taken effect.
    if (voucher.line.adjustment?.status === 2)
      throw new Refusal('差价已结算，不能重新称重')

    // Here the difference keeps its sign, positive for a refund and negative for a make-up; the
    // adjustment below stores the bare amount and a type.
    voucher.labelling.weighing = { actualWeight, actualTruePrice, returnTruePrice: truePrice - actualTruePrice, weightUrl }
    const quantity = inTenths(Math.abs(actualWeight - soldWeight(voucher)))
    // Weighing again replaces the earlier adjustment under a new id, and an amount of 0 removes
    // it.
    voucher.line.adjustment = amount ? { id: world.nextId(), type: refunded ? '2' : '1', status: 1, amount, quantity, createTime: world.now() } : undefined
    return labelOf(world, voucher)
  },
}

function namedVoucher(ask: Ask): Voucher {
  need(ask.data, 'voucherId', 'printerState')
  return found(ownVouchers(ask).find(({ line }) => line.id === Number(ask.data.voucherId)))
}

/**
 * In the pack's own unit: 2 packs of 5 units make 10.
 */
function soldWeight({ line }: Voucher): number {
  return line.amount * unitsInPack(line)
}

/**
 * Removes floating-point noise as well: 3 * 1.2 is 3.5999999999999996 and becomes 3.6.
 */
function inTenths(weight: number): number {
  return Math.round(weight * 10) / 10
}

function itemOf(voucher: Voucher) {
  const { line, copies, labelling: { printed, weighing } } = voucher
  const sold = soldWeight(voucher)
  // skuValue shows the weight of the whole line, not of one pack. The unit price is rounded, so it
  // can't be multiplied back exactly: 1000 for a weight of 3 gives 333.
  return {
    voucherId: line.id,
    productId: line.goods.id,
    productNormId: line.pack.id,
    productName: line.goods.productName,
    skuValue: `${sold}${line.pack.priceUnitName}`,
    noPrinterCount: Math.max(copies - printed, 0),
    printedCount: printed,
    errorRangeDown: inTenths(sold * (1 - TOLERANCE)),
    errorRangeUp: inTenths(sold * (1 + TOLERANCE)),
    actualWeightUnit: unitCode(line.pack.priceUnitName),
    actualWeightUnitName: line.pack.priceUnitName,
    unitPrice: Math.round(lineTotal(line) / sold),
    truePrice: lineTotal(line),
    actualWeight: weighing?.actualWeight,
    actualTruePrice: weighing?.actualTruePrice,
    returnTruePrice: weighing?.returnTruePrice,
    weightUrl: weighing?.weightUrl,
  }
}
