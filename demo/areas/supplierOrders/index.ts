/*
 * Shows a supplier its paid order lines, as pages, counts and a spreadsheet, and takes its replies
 * about deliveries and shortages. `matching` is the common way in: it narrows the supplier's paid
 * lines by the order's state and by the filters sent, so list, counts and export agree. Replies
 * are added to the world's record and not to the order; `orderLine` joins a shortage back to its
 * line when the list is read.
 */
import type { SupplierOrderLine } from '../../../src/models/supplier/orders/orderLine'
import type { Answers, Area, OpenAsk } from '../../answer'
import type { World } from '../../world'
import type { Sale } from './world'
import { getTime } from '../../../src/models/common/dates'
import { sum } from '../../../src/models/common/lists'
import { yuanText } from '../../../src/models/common/money'
import { OrderState } from '../../../src/models/order/order'
import { Shipping } from '../../../src/models/supplier/delivery/shipping'
import { LineState, ReportSource } from '../../../src/models/supplier/orders/orderLine'
import { EXPIRED, found, need, paged, Refusal, spreadsheet } from '../../answer'
import { dayOf } from '../../clock'
import { lineTotal } from '../order/world'
import { supplierOf } from '../supplier/world'
import { vouchersOf } from '../supplierLabels/world'
import { byOrder, goodsOf, paidLines, repliesOf, SERVICE_RATE, stateOf } from './world'

const answers: Answers = {
  getOrderPageList(ask) {
    const { search } = ask.data
    need(search, 'supplierId', 'bookState')
    // Lines of shipped orders are found among the finished ones, so this case takes those and
    // keeps the ones whose order is still in state Shipped. Other values go to `matching` as they
    // are.
    const sales = search.bookState === Shipping.Shipped
      ? matching(ask, search, LineState.Finished).filter(({ order }) => order.state === OrderState.Shipped)
      : matching(ask, search, search.bookState)
    const printed = vouchersOf(ask.world, supplierOf(ask).id).filter(({ labelling }) => labelling.printed).map(({ line }) => line)
    return paged(sales.map(sale => ({ ...orderLine(ask.world, sale), printerState: printed.includes(sale.line) ? 2 : 1 })), ask.data)
  },
  findSupplierOrderCountVo(ask) {
    const count = (state: LineState) => matching(ask, ask.data, state).length
    return { treatSendCount: count(LineState.ToShip), finishedCount: count(LineState.Finished), cancelCount: count(LineState.Cancelled) }
  },
  findSupplierDeliveryCanceledList(ask) {
    // The filters are left empty, so what else the request holds has no effect. `cancelTime!`
    // relies on cancelled orders having one.
    const today = matching(ask, {}, LineState.Cancelled).filter(({ order }) => dayOf(order.cancelTime!) === dayOf(ask.world.now()))
    // Lines of 2 and 3 in one order make one row with a `productCount` of 5.
    return byOrder(today).map(({ order: { bookCode, payTime, cancelTime }, lines }) => ({ bookCode, payTime, cancelTime, productCount: sum(lines, line => line.amount) }))
  },
  supplierReply_addSupplierReply(ask) {
    need(ask.data, 'supplierId', 'performaceState')
    repliesOf(ask.world).fulfilments.push({ supplierId: supplierOf(ask).id, deliveryDate: ask.data.deliveryDate, createTime: ask.world.now() })
    return true
  },
  supplierDeliveryReply_addSupplierDeliveryReply(ask) {
    need(ask.data, 'id', 'stockAmount', 'stockReason', 'performaceState', 'dataSource')
    const { world, data: { id, stockAmount, stockReason, dataSource } } = ask
    // Only reports on order lines are checked; those from other sources are recorded with the id
    // as sent.
    if (dataSource === ReportSource.OrderLines) {
      const sale = found(matching(ask, {}, LineState.ToShip).find(({ line }) => line.id === id), '该商品已不在待发货列表中')
      // One report per line: a second is refused whatever its amount. For a line of 5, up to 5 can
      // be reported missing.
      if (stockOutOf(world, sale) || stockAmount > sale.line.amount)
        throw new Refusal('缺货数量超过了待发货数量')
    }
    repliesOf(world).stockOuts.push({ id, supplierId: supplierOf(ask).id, dataSource, stockAmount, stockReason, createTime: world.now() })
    return true
  },
}

function deliveryList(ask: OpenAsk) {
  // The user can be absent here, so this comes before the supplier is looked up.
  if (!ask.user)
    return EXPIRED
  const rows = matching(ask, ask.data, ask.data.state).map(({ order, line }) =>
    [order.bookCode, order.deliveryDate, line.goods.productName, line.pack.skuValue, line.amount, yuanText(lineTotal(line))])
  return spreadsheet([['订单编号', '配送日期', '商品', '规格', '数量', '金额'], ...rows])
}

function matching(ask: OpenAsk, { bookCode = '', deliveryDate, deliveryMode, restaurantType }: OpenAsk['data'], state: unknown): Sale[] {
  // A filter that is left out lets all lines pass, `bookCode` matches in part, and the numeric
  // ones may be sent as text.
  return paidLines(ask.world, supplierOf(ask).id).filter(({ order }) => stateOf(order) === Number(state)
    && order.bookCode.includes(bookCode)
    && (!deliveryDate || order.deliveryDate === deliveryDate)
    && (!deliveryMode || order.deliveryMode === Number(deliveryMode))
    && (!restaurantType || order.restaurantType === Number(restaurantType)))
}

function stockOutOf(world: World, { line }: Sale) {
  // The id alone is not enough, since reports from other sources are kept in the same list.
  return repliesOf(world).stockOuts.find(({ id, dataSource }) => id === line.id && dataSource === ReportSource.OrderLines)
}

function orderLine(world: World, { order, line }: Sale): SupplierOrderLine {
  const { goods, pack, amount, adjustment } = line
  const { productName, productPic, skuValue } = goodsOf(line)
  const stockOut = stockOutOf(world, { order, line })
  const truePrice = lineTotal(line)
  // `answerTruePrice` prefers the pack's `originalPrice`: 1200 for 3 pieces gives 3600.
  // `deduServicetruePrice` is the line total less the rounded service share; at a rate of 5, 10000
  // would leave 9500. A line without a price counts as a full gift, and `receiveState` is 1 once
  // the order has a `shipTime` and is no longer in state Shipped.
  return {
    id: line.id,
    bookCode: order.bookCode,
    productName,
    picture: productPic,
    skuValue,
    amount,
    amountTotal: amount,
    supplierId: goods.supplierId,
    packageName: pack.packgeUnitName,
    unitPriceName: pack.priceUnitName,
    payTime: order.payTime,
    payState: stateOf(order) === LineState.Cancelled ? 3 : 1,
    deliveryDate: order.deliveryDate,
    beginTime: getTime(order.beginTime),
    endTime: getTime(order.endTime),
    relationName: order.relationName,
    restaurantType: order.restaurantType,
    isReply: stockOut && 2,
    stockAmount: stockOut?.stockAmount,
    isMoreAndLess: Number(goods.isMoreAndLess),
    moreAndLessStatus: adjustment && String(adjustment.status),
    moreAndLessType: adjustment?.type,
    moreAndLessQuantity: adjustment?.quantity,
    moreAndLessAmount: adjustment?.amount,
    isFullGift: line.price ? 0 : 1,
    remark: line.remark,
    truePrice,
    answerTruePrice: Number(pack.originalPrice ?? line.price) * amount,
    deduServicetruePrice: truePrice - Math.round(truePrice * SERVICE_RATE / 100),
    deliveryTime: order.shipTime,
    receiveState: order.shipTime && order.state !== OrderState.Shipped ? 1 : undefined,
    updateTime: order.cancelTime,
  }
}

export const supplierOrders: Area = {
  answers,
  services: { exportSupplierDeliveryAppList: { at: 'GET /dorvshop/supplier_order/exportSupplierDeliveryAppList', answer: deliveryList } },
}
