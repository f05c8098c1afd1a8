/*
 * Tracks goods a supplier could not deliver and derives from them the daily reports on its
 * deliveries. shortagesOf is the common source: it joins the seeded shortages with those found in
 * the replies that other areas record, and the handlers read from it. A shortage's state is not
 * stored but worked out by stateOf from the choice made and the time passed. reportsOf adds normal
 * and unreported days to the shortages and keeps one report for each delivery date.
 */
import type { ReportBackRecord } from '../../../src/models/supplier/fulfilment/reportBack'
import type { StockoutLine } from '../../../src/models/supplier/fulfilment/stockOut'
import type { Answers, Ask } from '../../answer'
import type { Sale } from '../supplierOrders/world'
import { yuanText } from '../../../src/models/common/money'
import { defaultDeliveryDate } from '../../../src/models/supplier/fulfilment/deadlines'
import { ReportState } from '../../../src/models/supplier/fulfilment/reportBack'
import { RepurchaseMode, StockOutState } from '../../../src/models/supplier/fulfilment/stockOut'
import { blanks, found, need, paged, Refusal } from '../../answer'
import { DAY, dayOf, HOUR, isWithin, MINUTE } from '../../clock'
import { supplierOf } from '../supplier/world'
import { goodsOf, paidLines, repliesOf } from '../supplierOrders/world'
import { onSales, ownRecords } from './world'

const TIME_TO_DECIDE = 2 * HOUR
const REPORTER = '赵黔生'

interface Shortage extends Pick<StockoutLine, 'id' | 'stockAmount' | 'stockReason' | 'repurchaseMode' | 'repurchaseModeTime' | 'handleResult' | 'handleTime'> {
  sale: Sale
  deliveryDate: string
  reportTime: number
}

/**
 * The ages are set against the two hours of TIME_TO_DECIDE: 25 and 110 minutes are still pending,
 * the latter with 10 minutes left. The third is handled because it has a repurchaseMode, and the
 * fourth, at 4 hours, has expired.
 */
function stories(now: number) {
  return [
    { stockReason: '产地下雨，今天没有采收', reportTime: now - 25 * MINUTE },
    { stockReason: '到货品相不好，已退回', reportTime: now - 110 * MINUTE },
    { stockReason: '备货不足', reportTime: now - 3 * HOUR, repurchaseMode: RepurchaseMode.Platform, repurchaseModeTime: now - 2 * HOUR, handleResult: '平台已补采入仓，费用从本期货款中扣除', handleTime: now - HOUR },
    { stockReason: '装车时漏了一件', reportTime: now - 4 * HOUR },
  ]
}

const known = ownRecords((world, supplierId): Shortage[] =>
  onSales(world, supplierId, stories(world.now())).map(story => ({ ...story, stockAmount: 1, deliveryDate: defaultDeliveryDate(world.now()) })))

/** All shortages, the latest first, with those that the supplier has reported from its orders and labels. */
function shortagesOf(ask: Ask): Shortage[] {
  // This is the kept list itself, not a copy, so shortages added below stay in it and keep their
  // ids for later requests.
  const shortages = known(ask)
  const sales = paidLines(ask.world, supplierOf(ask).id)
  for (const { id, stockAmount, stockReason, createTime } of repliesOf(ask.world).stockOuts) {
    // A reply whose line is not among this supplier's paid lines finds no sale and is skipped.
    const sale = sales.find(({ line }) => line.id === id)
    // Line and report time together identify a reply that was taken over before. Without this
    // test, each request would add it again under a new id.
    if (sale && !shortages.some(other => other.sale.line === sale.line && other.reportTime === createTime))
      shortages.unshift({ id: ask.world.nextId(), sale, stockAmount, stockReason, deliveryDate: sale.order.deliveryDate, reportTime: createTime })
  }
  return shortages
}

/** One report for each delivery date that the supplier has answered for, and for each day of the past fortnight. */
function reportsOf(ask: Ask) {
  const supplierId = supplierOf(ask).id
  const report = (performaceState: ReportState, deliveryDate: string, time: number) => ({ performaceState, deliveryDate, time, supplierId })
  // The order of these three groups is their rank, since the last step keeps the first report for
  // a date: a shortage beats a normal reply, and both beat the made-up days.
  const reports = [
    ...shortagesOf(ask).map(({ deliveryDate, reportTime }) => report(ReportState.Shortage, deliveryDate, reportTime)),
    ...repliesOf(ask.world).fulfilments.filter(reply => reply.supplierId === supplierId).map(({ deliveryDate, createTime }) => report(ReportState.Normal, deliveryDate ?? dayOf(createTime + DAY), createTime)),
    ...Array.from({ length: 14 }, (_, n) => {
      // n = 0 is yesterday's delivery, reported the evening before it at 21:40:00; n = 5 was
      // reported at 21:35:15. The days with n = 1, 6 and 11 are unreported.
      const delivery = ask.world.now() - (n + 1) * DAY
      return report(n % 5 === 1 ? ReportState.Unreported : ReportState.Normal, dayOf(delivery), new Date(delivery - DAY).setHours(21, 40 - n, 3 * n, 0))
    }),
  ]
  // Duplicates must go before the sort, because sorting by time would lose the rank of the groups.
  return reports.filter((each, n) => reports.findIndex(({ deliveryDate }) => deliveryDate === each.deliveryDate) === n).sort((a, b) => b.time - a.time)
}

export const stockOuts: Answers = {
  supplierDeliveryReply_findAppStockListPage(ask) {
    need(ask.data.search, 'supplierId')
    const { productName: text = '', deliveryDate } = ask.data.search
    // Lines are built before the text search because the product name and the booking code are
    // looked up on the finished line. Without a search text, a line passes if it has either of
    // them.
    const lines = shortagesOf(ask).filter(shortage => !deliveryDate || shortage.deliveryDate === deliveryDate).map(shortage => stockoutLine(ask, shortage))
    return paged(lines.filter(({ productName, bookCode }) => productName?.includes(text) || bookCode?.includes(text)), ask.data)
  },
  supplierDeliveryReply_changeRepurchaseMode(ask) {
    need(ask.data, 'id', 'repurchaseMode')
    const shortage = found(shortagesOf(ask).find(({ id }) => id === Number(ask.data.id)))
    // Storing the mode is what makes the shortage handled, so a second choice is refused, as is
    // one made after the two hours.
    if (stateOf(ask, shortage) !== StockOutState.Pending)
      throw new Refusal('该缺货单已处理或已过期')
    Object.assign(shortage, { repurchaseMode: Number(ask.data.repurchaseMode), repurchaseModeTime: ask.world.now() })
    return true
  },
  findAppReplySupplierListPage(ask) {
    need(ask.data.search, 'supplierId')
    const { performaceState, startReportTime, endReportTime } = ask.data.search
    // The state is compared in the form in which ReportState holds it and turned into a number
    // only in the result. An unreported day is filtered by the same time, but shows it as the date
    // when a reply was due, with no reporter.
    const records = reportsOf(ask)
      .filter(report => (!performaceState || report.performaceState === performaceState) && isWithin(report.time, startReportTime, endReportTime))
      .map(({ time, ...report }): ReportBackRecord => ({
        ...blanks<ReportBackRecord>('reportTime', 'reportUserName', 'requireReplyDate'),
        ...report,
        ...report.performaceState === ReportState.Unreported ? { requireReplyDate: dayOf(time) } : { reportTime: time, reportUserName: REPORTER },
        performaceState: Number(report.performaceState),
      }))
    return paged(records, ask.data)
  },
  findSDReplyList(ask) {
    need(ask.data, 'supplierId', 'deliveryDate')
    return shortagesOf(ask)
      .filter(({ deliveryDate }) => deliveryDate === ask.data.deliveryDate)
      .map(({ id, stockAmount, reportTime, sale: { order, line } }) => ({ ...goodsOf(line), id, stockAmount, reportTime, price: yuanText(line.price), bookCode: order.bookCode }))
  },
}

/**
 * A choice counts before the clock, so a handled shortage does not expire later. At exactly two
 * hours the time is over.
 */
function stateOf({ world }: Ask, { repurchaseMode, reportTime }: Shortage): StockOutState {
  if (repurchaseMode)
    return StockOutState.Handled
  return reportTime + TIME_TO_DECIDE > world.now() ? StockOutState.Pending : StockOutState.Expired
}

/**
 * The sale is taken out of the spread, and only chosen parts of its order and line go into the
 * result. The timeout is the same sum that stateOf compares with the clock.
 */
function stockoutLine(ask: Ask, shortage: Shortage): StockoutLine {
  const { sale: { order, line }, ...said } = shortage
  return {
    ...blanks<StockoutLine>('repurchaseMode', 'repurchaseModeTime', 'handleResult', 'handleTime'),
    ...said,
    ...goodsOf(line),
    bookCode: order.bookCode,
    bookTime: order.bookTime,
    stockQuestion: '供应商上报缺货',
    handleState: String(stateOf(ask, shortage)),
    timeoutValue: shortage.reportTime + TIME_TO_DECIDE,
    actualTruePrice: line.price,
    reportUserName: REPORTER,
  }
}
