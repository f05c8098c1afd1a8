/*
 * Answers a supplier's questions about its half-monthly statements and takes its confirmation or
 * query. A statement stores its sales and the supplier's answer, while its amounts are worked out
 * by settle at each request, so duties charged later still show. Sales that no statement covers
 * are found by unreconciled and served separately.
 */
import type { Statement } from '../../../src/models/supplier/finance/statements'
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import type { DemoStatement } from './world'
import { sum } from '../../../src/models/common/lists'
import { StatementAnswer } from '../../../src/models/supplier/finance/statements'
import { found, need, paged, Refusal } from '../../answer'
import { DAY, isWithin } from '../../clock'
import { lineTotal } from '../order/world'
import { supplierOf } from '../supplier/world'
import { byOrder, goodsOf, salesOf } from '../supplierOrders/world'
import { feesOf, settle, statementsOf } from './world'

const ANSWER_WITHIN = 4 * DAY

export const statementAnswers: Answers = {
  supplierStatement(ask) {
    const { search } = ask.data
    need(search, 'supplierId')
    const listed = own(ask).filter(({ createTime }) => isWithin(createTime, search.billStartDate, search.billEndDate))
    return paged(listed.map(statement => statementRow(ask.world, statement)), ask.data)
  },
  confirmSupplierStatement(ask) {
    const { statementId, confirmStatus, desc } = ask.data
    const statement = found(own(ask).find(({ id }) => id === statementId), '账单不存在')
    // Confirming is final. A query leaves confirmed false, so the supplier can still confirm or
    // ask again, and the new desc replaces the old one.
    if (statement.confirmed)
      throw new Refusal('账单已确认')
    // A query needs its text, whereas a confirmation may come without one.
    if (confirmStatus === StatementAnswer.Query)
      need(ask.data, 'desc')
    Object.assign(statement, { confirmed: confirmStatus === StatementAnswer.Confirm, query: desc })
    return true
  },
  getSupplierStatementProductList(ask) {
    const { supplierStatementId, startDate, endDate, productName = '' } = ask.data.search
    const { sales, supplierId, confirmed } = found(own(ask).find(({ id }) => id === supplierStatementId), '账单不存在')
    // The filter works on lines, so an order can appear with just those of its products that
    // match.
    const matching = sales.filter(({ order, line }) => isWithin(order.bookTime, startDate, endDate) && `${order.bookCode} ${line.goods.productName}`.includes(productName))
    // Each line is settled as if it were a statement of its own. The spread of settle adds refunds
    // and the bill to the rates and fees of feesOf.
    return paged(byOrder(matching).map(({ order, lines }) => ({
      bookCode: order.bookCode,
      bookTime: order.bookTime,
      statementStatus: confirmed ? '2' : '1',
      productList: lines.map(line => ({ ...goodsOf(line), itemQuantity: line.amount, ...feesOf({ order, line }), ...settle(ask.world, supplierId, [{ order, line }]) })),
    })), ask.data)
  },
  getNotStatementList(ask) {
    const { startDate, endDate } = ask.data.search
    return paged(unreconciled(ask).filter(({ bookTime }) => isWithin(bookTime, startDate, endDate)), ask.data)
  },
  getNotStatementAmount(ask) {
    // Covers every unreconciled order: the date range of the list isn't applied here.
    const orders = unreconciled(ask)
    return { amount: orders.length, truePrice: sum(orders, order => order.truePrice) }
  },
}

function own(ask: Ask): DemoStatement[] {
  const { id } = supplierOf(ask)
  return statementsOf(ask.world).filter(({ supplierId }) => supplierId === id)
}

function unreconciled(ask: Ask) {
  // Lines are compared as objects, not by id. This works because statements hold the same line
  // objects that salesOf returns; with copies, every sale would seem unreconciled.
  const covered = new Set(own(ask).flatMap(({ sales }) => sales.map(({ line }) => line)))
  return byOrder(salesOf(ask.world, supplierOf(ask).id).filter(({ line }) => !covered.has(line))).map(({ order: { bookCode, state, bookTime }, lines }) => ({
    bookCode,
    state,
    bookTime,
    amount: sum(lines, line => line.amount),
    truePrice: sum(lines, lineTotal),
    bookProductList: lines.map(line => ({ ...goodsOf(line), amount: line.amount, unitPrice: line.price, truePrice: lineTotal(line) })),
  }))
}

function statementRow(world: World, { id, supplierId, createTime, sales, confirmed, paid, adjustedAmount }: DemoStatement): Statement {
  // The adjustment is added after settling, and a negative one lowers the bill: 20000 with -1500
  // gives 18500. The time left to confirm is in whole seconds and stops at 0; a statement one day
  // old has 259200 left.
  const settlement = settle(world, supplierId, sales)
  return {
    id,
    createTime,
    ...settlement,
    billAmount: settlement.billAmount + adjustedAmount,
    adjustedAmount,
    adjustedAmountDesc: adjustedAmount ? '扣回上期多结的周转筐押金' : undefined,
    orderQuantity: byOrder(sales).length,
    confirmStatus: confirmed ? '2' : '1',
    remainingConfirmTime: Math.max(Math.floor((createTime + ANSWER_WITHIN - world.now()) / 1000), 0),
    paymentStatus: paid ? '2' : '1',
  }
}
