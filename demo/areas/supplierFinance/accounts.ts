/*
 * Draws up a supplier's daily accounts and answers requests for their lists, lines, deductions and
 * spreadsheet. Accounts are recomputed from sales and charged duties at each request, by accounts
 * for every day with a sale and accountOn for a single day. Only the supplier's confirmations are
 * kept, in givenAnswers, keyed by an id that comes out the same each time because it is built from
 * day and supplier.
 */
import type { Answers, OpenAsk } from '../../answer'
import { sum } from '../../../src/models/common/lists'
import { yuanText } from '../../../src/models/common/money'
import { AccountAnswer } from '../../../src/models/supplier/finance/accounts'
import { EXPIRED, found, need, paged, spreadsheet } from '../../answer'
import { DAY, dayOf, isWithin, timeText } from '../../clock'
import { part } from '../../part'
import { lineTotal } from '../order/world'
import { supplierOf } from '../supplier/world'
import { chargedDuties } from '../supplierAfterSale/world'
import { goodsOf, salesOf } from '../supplierOrders/world'
import { costOf } from './world'

const PAID_AFTER = 3 * DAY

/** What suppliers have answered, by the id of the account. */
const givenAnswers = part(() => new Map<number, AccountAnswer>())

export const accountAnswers: Answers = {
  // Goes straight to accountOn, because accounts has no entry for a day without sales.
  findTodayAccount: ask => accountOn(ask, dayOf(ask.world.now())).totals,
  supplier_account_findPageList(ask) {
    need(ask.data.search, 'supplierId', 'yearAndMonth')
    const entries = accounts(ask).filter(({ accountDate }) => accountDate.startsWith(ask.data.search.yearAndMonth)).map(({ id, accountNumber, accountDate, totals }) => {
      // Dates in year-month-day form compare correctly as text. On 2024-05-10 the limit is
      // 2024-05-07, so the account of the 6th is paid and that of the 7th is not yet.
      const paid = accountDate < dayOf(ask.world.now() - PAID_AFTER)
      // An answer the supplier gave wins; without one, a paid account counts as confirmed and an
      // unpaid one as open.
      const supplierConfirmState = givenAnswers(ask.world).get(id) ?? (paid ? AccountAnswer.Confirmed : AccountAnswer.Open)
      return { id, accountNumber, accountDate, settlementMoney: totals.settlementMoney, paymentState: paid ? 2 : 1, supplierConfirmState }
    })
    return paged(entries, ask.data)
  },
  supplier_account_changeSupplierConfirmState(ask) {
    need(ask.data, 'supplierConfirmState')
    // Looking the id up among the supplier's own accounts keeps answers from being stored for
    // unknown ones.
    const { id } = found(accounts(ask).find(each => each.id === Number(ask.data.id)), '对账单不存在')
    givenAnswers(ask.world).set(id, Number(ask.data.supplierConfirmState))
    return true
  },
  supplier_account_detail_findPageList: ask => paged(accountLines(ask, ask.data.search.accountNumber), ask.data),
  supplier_deduct_detail_findPageList(ask) {
    const { startDeductTime, endDeductTime, accountNumber = '' } = ask.data.search
    const supplierId = supplierOf(ask).id
    // The account number is rebuilt from the day of the charge, the same day accountOn uses to
    // subtract it, so a deduction points to the account it reduced.
    const deductions = chargedDuties(ask.world, supplierId).filter(({ createTime }) => isWithin(createTime, startDeductTime, endDeductTime)).map(({ id, of, createTime, deductAmount }) => ({
      id,
      accountNumber: `DZ${accountId(supplierId, dayOf(createTime))}`,
      bookCode: of.order.bookCode,
      skuValue: of.line.pack.skuValue,
      amount: of.line.amount,
      packgeUnitName: of.line.pack.packgeUnitName,
      deductAmount,
      sourceType: 1,
      describeCount: of.description,
      deductTime: timeText(createTime),
    }))
    return paged(deductions.filter(each => each.accountNumber.includes(accountNumber)), ask.data)
  },
}

export function accountSheet(ask: OpenAsk) {
  // An OpenAsk may come without a user, so this has to be checked before any account is looked up.
  if (!ask.user)
    return EXPIRED
  const rows = accountLines(ask, ask.data.accountNumber).map(line => [line.bookCode, line.productName, line.skuValue, line.amountTotal, yuanText(line.settlementMoney)])
  return spreadsheet([['订单编号', '商品', '规格', '数量', '结算金额'], ...rows])
}

/**
 * Day 2024-05-10 and supplier 501 give 20240510501.
 */
function accountId(supplierId: number, day: string): number {
  return Number(`${day.replace(/-/g, '')}${supplierId}`)
}

/** One account for each day with a sale, the latest first. */
function accounts(ask: OpenAsk) {
  const sales = salesOf(ask.world, supplierOf(ask).id)
  // A Set keeps the order of first appearance, so the accounts are latest first as long as salesOf
  // is. The sales are handed on to spare accountOn from fetching them for every day.
  return [...new Set(sales.map(({ order }) => dayOf(order.payTime!)))].map(day => accountOn(ask, day, sales))
}

/** What was paid on a day, less its fees and the duties of that day. */
function accountOn(ask: OpenAsk, accountDate: string, allSales = salesOf(ask.world, supplierOf(ask).id)) {
  const supplierId = supplierOf(ask).id
  const sales = allSales.filter(({ order }) => dayOf(order.payTime!) === accountDate)
  const accountMoney = sum(sales, ({ line }) => lineTotal(line))
  const totalOtherMoney = sum(sales, costOf)
  // Duties count on the day they were charged, whatever day the order was paid. Sales of 10000
  // with costs of 300 and duties of 500 settle at 9200.
  const totalDeductMoney = sum(chargedDuties(ask.world, supplierId).filter(({ createTime }) => dayOf(createTime) === accountDate), each => each.deductAmount)
  const id = accountId(supplierId, accountDate)
  const totals = { accountMoney, totalOtherMoney, totalDeductMoney, settlementMoney: accountMoney - totalOtherMoney - totalDeductMoney }
  return { id, accountNumber: `DZ${id}`, accountDate, sales, totals }
}

function accountLines(ask: OpenAsk, accountNumber: unknown) {
  return found(accounts(ask).find(each => each.accountNumber === accountNumber), '对账单不存在').sales.map(({ order, line }) => {
    // Duties are not taken off here, so the lines add up to the account's settlement plus its
    // totalDeductMoney.
    const settlementMoney = lineTotal(line) - costOf({ order, line })
    return { id: line.id, ...goodsOf(line), bookCode: order.bookCode, amountTotal: line.amount, packgeUnitName: line.pack.packgeUnitName, settlementMoney }
  })
}
