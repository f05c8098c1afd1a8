/*
 * Gathers the figures for a supplier's home page: today's takings, open work, product counts,
 * latest notices and a chart of orders over time. Nothing is stored here. Each call works the
 * figures out from the sales, cases and listings of the supplier who asks, measured against the
 * world's clock. The notice answers are merged into the same area.
 */
import type { Answers, Area } from '../../answer'
import dayjs from 'dayjs'
import { sum } from '../../../src/models/common/lists'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { found } from '../../answer'
import { dayOf } from '../../clock'
import { CaseState } from '../afterSale/world'
import { lineTotal } from '../order/world'
import { supplierOf } from '../supplier/world'
import { casesOfSupplier } from '../supplierAfterSale/world'
import { stateCounts } from '../supplierGoods/inventory'
import { byOrder, salesOf, stateOf } from '../supplierOrders/world'
import { noticeAnswers, noticesOf } from './notices'

const PERIODS = [['day', 'MM-DD'], ['week', 'MM-DD周'], ['month', 'M月']] as const

const answers: Answers = {
  supplier_findSupplierIndexStatisticData(ask) {
    const { world } = ask
    const { id } = supplierOf(ask)
    const sales = salesOf(world, id)
    const today = sales.filter(({ order }) => dayOf(order.payTime!) === dayOf(world.now()))
    const todaySaleMoney = sum(today, ({ line }) => lineTotal(line))
    // Values the goods before any reduction, and the discount is this sum less what was paid. Each
    // line is rounded before adding, so an original price of 333 and an amount of 2.5 add 833.
    const todayProductMoney = sum(today, ({ line }) => Math.round(Number(line.pack.originalPrice ?? line.price) * line.amount))
    const goods = stateCounts(ask)
    // todayBookCount counts orders, while stayDeliveryProductAmount counts order lines, so an
    // order with three lines to ship adds three.
    return {
      indexUpdateTime: world.now(),
      todaySaleMoney,
      todayProductMoney,
      todayDiscountMoney: todayProductMoney - todaySaleMoney,
      todayBookCount: byOrder(today).length,
      stayDeliveryProductAmount: sales.filter(({ order }) => stateOf(order) === LineState.ToShip).length,
      afterSaleBookCount: casesOfSupplier(world, id).filter(({ handleStatus }) => handleStatus !== CaseState.Done).length,
      stateOneProductCount: goods.statedProductCount,
      stateTwoProductCount: goods.noStateProductCount,
      stockCountLessProductCount: goods.lessCount,
      supplierPromptList: noticesOf(world, id).slice(0, 5),
    }
  },
  supplier_findSupplierIndexStatisticChartData(ask) {
    // dateType counts from 1, so 1 is day and 3 is month. A value outside the table finds nothing
    // and is refused.
    const [unit, pattern] = found(PERIODS[ask.data.dateType - 1], '缺少参数dateType')
    const orders = byOrder(salesOf(ask.world, supplierOf(ask).id))
    // Gives seven slots, oldest first, ending with the current one. On 10 March the day slots run
    // from 4 to 10 March.
    const slots = [6, 5, 4, 3, 2, 1, 0].map(ago => dayjs(ask.world.now()).subtract(ago, unit).startOf(unit))
    const bookCountList = slots.map(slot => ({ timeSlot: slot.format(pattern), bookCount: orders.filter(({ order }) => slot.isSame(order.payTime, unit)).length }))
    // A supplier without orders gets no list, while one whose orders are all older gets seven
    // zeros.
    return { bookCountList: orders.length ? bookCountList : undefined }
  },
}

export const supplierHome: Area = { answers: { ...answers, ...noticeAnswers } }
