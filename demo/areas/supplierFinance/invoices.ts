/*
 * Plays the invoicing side of a supplier's finances: listing invoices, showing their orders and
 * files, retrying failed ones and logging in to the tax bureau. Invoices are made from finished
 * orders, and handlers reach them through own and named, which hand out the stored objects, so a
 * changed status stays. The login takes two calls, with awaitingCode remembering between them
 * which suppliers have asked for a code.
 */
import type { Answers, Ask } from '../../answer'
import { Buffer } from 'node:buffer'
import { sum } from '../../../src/models/common/lists'
import { yuanText } from '../../../src/models/common/money'
import { InvoiceCategory, InvoiceFile, InvoiceState } from '../../../src/models/supplier/finance/invoices'
import { servesGovernment } from '../../../src/models/supplier/supplier'
import { Bytes, found, need, paged, Refusal } from '../../answer'
import { DAY, isWithin, timeText } from '../../clock'
import { part } from '../../part'
import { SMS_CODE } from '../account/people'
import { lineTotal } from '../order/world'
import { supplierOf, suppliersOf } from '../supplier/world'
import { byOrder, goodsOf, salesOf } from '../supplierOrders/world'

const { Blank, Issuing, Issued, Delivered, Overdue, Failed, Revoked } = InvoiceState
/**
 * Dealt out in turn by n % 9, so the tenth invoice starts again at Delivered. A supplier with the
 * full 18 orders gets two rounds, and so two blank invoices.
 */
const STATES = [Delivered, Failed, Blank, Delivered, Issuing, Issued, Delivered, Overdue, Revoked]

/** Buyers have asked for invoices of the latest finished orders. */
const invoicesOf = part(world => suppliersOf(world).records.flatMap(({ id: supplierId }) =>
  byOrder(salesOf(world, supplierId).filter(({ order }) => order.finishTime)).slice(0, 18).map(({ order, lines }, n) => ({
    id: lines[0].id,
    orderId: `FP${lines[0].id}`,
    supplierId,
    order,
    lines,
    status: STATES[n % STATES.length],
    invoiceCategory: n % 4 === 3 ? InvoiceCategory.Special : InvoiceCategory.Ordinary,
    totalPrice: sum(lines, lineTotal),
    carryTime: Math.min(order.finishTime! + DAY / 4, world.now()),
  }))))

/** The suppliers whose tax bureau has sent an SMS code. */
const awaitingCode = part(() => new Set<number>())

export const invoiceAnswers: Answers = {
  supplierInvoicesList(ask) {
    need(ask.data, 'supplierId')
    const { status, invoiceCategory, startTime, endTime } = ask.data
    const matching = own(ask).filter(each => (!status || each.status === status) && (!invoiceCategory || each.invoiceCategory === invoiceCategory) && isWithin(each.carryTime, startTime, endTime))
    // The order and its lines are kept on the invoice for other handlers and dropped from the rows
    // here.
    const rows = matching.map(({ order: _order, lines: _lines, ...row }) => ({ ...row, bookNum: 1, failMsg: row.status === Failed ? '税局登录已失效，开票未完成' : undefined }))
    const { records: list, total } = paged(rows, ask.data)
    // Counted over all the supplier's invoices, so the unhandled totals don't change with the
    // filters.
    const waiting = own(ask).filter(each => each.status === Blank)
    return { pageList: { list, total }, unHandleCount: waiting.length, unHandleTotal: yuanText(sum(waiting, each => each.totalPrice)) }
  },
  supplierInvoicesBookCodes(ask) {
    const { order: { bookCode, payTime }, lines, totalPrice } = named(ask)
    const products = lines.map(line => ({ ...goodsOf(line), amount: line.amount, packgeUnitStr: line.pack.packgeUnitName, truePrice: lineTotal(line) }))
    return [{ bookCode, payTime, totalTruePrice: totalPrice, products }]
  },
  invoiceFindOrder(ask) {
    const { order, carryTime } = named(ask)
    // Both entries are links built by address; the second ends in the path that the invoicePdf
    // service answers.
    const ElecInvoiceFileList = [{ FileType: InvoiceFile.Preview, FileUrl: address(ask, 'invoice') }, { FileType: InvoiceFile.Pdf, FileUrl: address(ask, 'invoice.pdf') }]
    return { InvoiceList: [{ PurchaserName: order.relationName, InvoiceTime: timeText(carryTime), ElecInvoiceFileList }] }
  },
  invoiceOrderRetry(ask) {
    // Just a failed invoice can be retried. The retry sets it to Issuing, so a second one is
    // refused.
    if (named(ask).status !== Failed)
      throw new Refusal('该发票已在开具中')
    named(ask).status = Issuing
    return true
  },
  // Only suppliers of the government side are pressed for their invoices.
  openInvoicePlus_isInformLogin: ask => ({ isInform: servesGovernment(supplierOf(ask)) && !supplierOf(ask).inStatus, msg: undefined }),
  // A supplier that has never logged in has no inStatus and is reported as 0.
  suppliercheckTaxLogin: ask => supplierOf(ask).inStatus ?? 0,
  getSkipAuthUrl: ask => address(ask, 'login'),
  supplierAddOrDelEtaxAccount(ask) {
    need(ask.data, 'supplierId', 'merchantTaxId', 'loginName', 'loginPassword', 'type', 'inAreaCode', 'loginAuth')
    const { merchantTaxId, loginName, loginPassword, inAreaCode, loginAuth, smsCode } = ask.data
    const supplier = supplierOf(ask)
    // The first call, without a code, marks the supplier as waiting. The second must bring the
    // right code, and Set.delete returns true only if the mark was there, so a code without a
    // first call is refused and a mark works once. A wrong code never reaches the delete, so the
    // supplier can try again.
    if (smsCode === undefined)
      awaitingCode(ask.world).add(supplier.id)
    else if (smsCode === SMS_CODE && awaitingCode(ask.world).delete(supplier.id))
      Object.assign(supplier, { inStatus: 1, merchantTaxId, loginName, loginPassword, inAreaCode, loginAuth })
    else
      throw new Refusal('验证码错误')
    return true
  },
}

/** A PDF with one empty page. */
export function invoicePdf(): Bytes {
  // Each body gets its position plus one as object number, and the references 2 0 R and 3 0 R
  // count on that; moving an entry breaks them.
  const objects = ['/Type/Catalog/Pages 2 0 R', '/Type/Pages/Kids[3 0 R]/Count 1', '/Type/Page/Parent 2 0 R/MediaBox[0 0 595 397]']
  return new Bytes('application/pdf', Buffer.from(`%PDF-1.4\n${objects.map((body, n) => `${n + 1} 0 obj<<${body}>>endobj\n`).join('')}trailer<</Root 1 0 R>>\n%%EOF`))
}

function own(ask: Ask) {
  const { id } = supplierOf(ask)
  return invoicesOf(ask.world).filter(({ supplierId }) => supplierId === id)
}

function named(ask: Ask) {
  return found(own(ask).find(({ orderId }) => orderId === ask.data.orderId), '开票订单不存在')
}

function address({ headers }: Ask, page: string): string {
  // Taking the host from the request makes the link lead back to the address the client used.
  return `http://${headers.host}/tax/${page}`
}
