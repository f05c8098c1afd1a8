/*
 * Answers the demo's requests about a supplier's labels: lists and totals of goods sold by the
 * pack, label contents, print reports, routes and the reply due for a day. Each handler takes the
 * request as an ask, requires its fields with need, and builds its reply from vouchers that are
 * worked out anew for that request. What lasts between requests is the labelling record of a
 * voucher, so a print report or a reset is just a change to its printed count, and the next list
 * or total follows from that.
 */
import type { PrintCountEntry } from '../../../src/models/print/result'
import type { Answers, Ask } from '../../answer'
import { LabelKind } from '../../../src/models/print/result'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { LabelSide } from '../../../src/models/supplier/printing/labelFilter'
import { PrinterState } from '../../../src/models/supplier/printing/printList'
import { Wave } from '../../../src/models/supplier/waves'
import { need, paged, Refusal } from '../../answer'
import { DAY, dayOf } from '../../clock'
import { supplierOf } from '../supplier/world'
import { byOrder, repliesOf, stateOf } from '../supplierOrders/world'
import { countsOf, labelOf, matching, ownVouchers, productsOf } from './replies'
import { areaOf, printerStateOf, ROUTES } from './world'

/**
 * Keyed by wave. A wave without an entry gives an undefined deliveryEndTime.
 */
const DEADLINES: Record<number, string> = { [Wave.Morning]: '04:30', [Wave.Evening]: '14:30', [Wave.SmallHours]: '01:30' }

export const labelAnswers: Answers = {
  carDSCNewPrint_findNewPrinterProductListPage(ask) {
    need(ask.data.search, 'supplierId', 'printerState', 'roleCode')
    return paged(productsOf(ask.world, matching(ask, ask.data.search, false)), ask.data)
  },
  carDSCNewPrint_findCarDSCNewPrinterCount: ask => countsOf(ask, false),
  findPrinterSkuValueList(ask) {
    need(ask.data, 'printerState')
    // Only the number 1 selects weighed goods here; any other value, even the string '1', selects
    // the rest. Packs without a skuValue share one empty entry.
    return { skuValueSet: [...new Set(matching(ask, ask.data, ask.data.isMoreAndLess === 1).map(({ line }) => line.pack.skuValue ?? ''))] }
  },
  carDSCNewPrint_findBatchPrinterBookDetailList(ask) {
    need(ask.data, 'voucherIdList')
    const vouchers = ownVouchers(ask).filter(({ line }) => ask.data.voucherIdList.includes(line.id))
    const cancelled = vouchers.find(({ order }) => stateOf(order) === LineState.Cancelled)
    // One cancelled order refuses the whole batch, so the client gets no labels for the other
    // vouchers either.
    if (cancelled)
      throw new Refusal(`订单${cancelled.order.bookCode}已取消，请刷新后再打印`)
    // Sorting by pack keeps equal packs together on the roll. The sort is stable, so within a pack
    // the vouchers stay in order of payment.
    return vouchers.sort((a, b) => a.line.pack.id - b.line.pack.id).map(voucher => labelOf(ask.world, voucher))
  },
  carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds(ask) {
    need(ask.data, 'printCountList')
    const entries: PrintCountEntry[] = ask.data.printCountList
    // The loop runs over the supplier's own vouchers, so entries naming other ids have no effect.
    // Each main label counts once: two main entries for one voucher add 2. Nothing caps the sum at
    // copies, which is why lineOf clamps it.
    for (const { line, labelling } of ownVouchers(ask))
      labelling.printed += entries.filter(entry => entry.voucherId === line.id && entry.isScatteredRecord === LabelKind.Main).length
    return true
  },
  carDSCVoucher_reSetLabelPrintState(ask) {
    need(ask.data, 'supplierId')
    // The state is passed explicitly and so replaces any printerState in the request. Shipped
    // lines with all their labels also count as printed, hence the check that leaves all but those
    // still to ship untouched.
    for (const { order, labelling } of matching(ask, ask.data, false, PrinterState.Printed)) {
      if (stateOf(order) === LineState.ToShip)
        labelling.printed = 0
    }
    return true
  },
  carDSCNewPrint_findCarDSCNewPrintProductByLabel(ask) {
    need(ask.data, 'printerState')
    // Both ends belong to the range: 3 to 5 gives the serials 3, 4 and 5. Serials start at 1 again
    // for each delivery day, so without a deliveryDate the range applies to every day.
    const { startSupplierLabelSort: first = 0, endSupplierLabelSort: last = Infinity } = ask.data
    return productsOf(ask.world, matching(ask, ask.data, false).filter(({ serial }) => serial >= first && serial <= last))
  },
  findCarDSCVoucherShowListBySupplierId(ask) {
    need(ask.data, 'supplierId')
    const { deliveryDate, supplierLabelSort } = ask.data
    // A voucher without a printer state, shipped or cancelled before it had a label, is listed
    // only if its own delivery day is asked for. An empty date or serial doesn't narrow the list.
    return ownVouchers(ask)
      .filter(voucher => printerStateOf(voucher) || voucher.order.deliveryDate === deliveryDate)
      .filter(({ order, serial }) => (!deliveryDate || order.deliveryDate === deliveryDate) && (!supplierLabelSort || serial === Number(supplierLabelSort)))
      .map(({ order, serial, routeName, copies, labelling }) => ({
        supplierLabelSort: serial,
        printState: labelling.printed >= copies ? PrinterState.Printed : PrinterState.ToPrint,
        routeNameArea: areaOf(routeName),
        delFlag: stateOf(order) === LineState.Cancelled ? 1 : 0,
        bookCode: order.bookCode,
      }))
  },
  findRouteNameAreaList({ data }) {
    need(data, 'roleCode')
    // Several routes share an area, so the Set reduces the four shop routes to three areas.
    return [...new Set(ROUTES[Number(data.roleCode) as LabelSide].map(areaOf))]
  },
  getRouteList: ask => routesOf(ask, LabelSide.Shops),
  getRouteAll: ask => routesOf(ask, LabelSide.Consumers),
  findInfoByRestGroupDeliveryType: ({ data }) => ({ deliveryEndTime: DEADLINES[data.restGroupDeliveryType] }),

  /** A day needs no answer any more once the supplier has confirmed it or reported what is missing. */
  supplierReply_findInfoByParam(ask) {
    need(ask.data, 'supplierId')
    // Without a date the question is about tomorrow.
    const day = ask.data.deliveryDate || dayOf(ask.world.now() + DAY)
    const open = ownVouchers(ask).filter(({ order }) => order.deliveryDate === day && stateOf(order) === LineState.ToShip)
    const { fulfilments, stockOuts } = repliesOf(ask.world)
    // A fulfilment without a date counts for whichever day is asked about. A single open line
    // among the stock-outs is enough to make the whole day answered, and the count drops to 0.
    const answered = fulfilments.some(({ supplierId, deliveryDate = day }) => supplierId === supplierOf(ask).id && deliveryDate === day)
      || stockOuts.some(({ id }) => open.some(({ line }) => line.id === id))
    return { orderCount: answered ? 0 : byOrder(open).length }
  },
}

/**
 * The fields are required, but only the side chooses the routes; areaCode and isBind don't narrow
 * them.
 */
function routesOf({ data }: Ask, side: LabelSide) {
  need(data, 'roleCode', 'areaCode', 'isBind')
  return ROUTES[side].map(routeName => ({ routeName }))
}
