import type { Ask, OpenAsk } from '../../answer'
import { Buffer } from 'node:buffer'
import { sum } from '../../../src/models/common/lists'
import { yuanText } from '../../../src/models/common/money'
import { Bytes, EXPIRED, need, spreadsheet } from '../../answer'
import { dayOf, isWithin } from '../../clock'
import { casesOf } from '../afterSale/world'
import { isIn } from '../goods/world'
import { adjustmentTotals } from '../order/replies'
import { adjustmentsOf, lineTotal, ordersOfBuyer, totalOf } from '../order/world'

export function findExpenditureMoney(ask: Ask) {
  const { world } = ask
  const orders = paidOrders(ask)
  const lines = orders.flatMap(order => order.lines)
  const bookPayPrice = totalOf(orders)
  const afterSaleRefundPrice = sum(casesOf(world), ({ order, handlePrice = 0 }) => orders.includes(order) ? handlePrice : 0)
  const { yiBu, yiTui } = adjustmentTotals(adjustmentsOf(orders).map(({ adjustment }) => adjustment))
  const days = orders.map(({ bookTime }) => dayOf(bookTime))
  const trendVos = world.categories
    .filter(({ parentId }) => !parentId)
    .map(({ id, typeName }) => ({ typeName, expenditurePrice: sum(lines.filter(({ goods }) => isIn(goods, id)), lineTotal) }))
    .filter(({ expenditurePrice }) => expenditurePrice)
    .sort((a, b) => b.expenditurePrice - a.expenditurePrice)
    .map(rank => ({ ...rank, proportion: Number((rank.expenditurePrice / sum(lines, lineTotal)).toFixed(4)) }))
  return {
    ...{ bookPayPrice, afterSaleRefundPrice, trendVos },
    refunded: yiBu - yiTui,
    totalPrice: bookPayPrice - afterSaleRefundPrice + yiBu - yiTui,
    everyDay: Object.fromEntries(days.map(day => [day, totalOf(orders.filter(({ bookTime }) => dayOf(bookTime) === day))])),
  }
}

export function exportSpending(ask: OpenAsk) {
  if (!ask.user)
    return EXPIRED
  const rows = paidOrders(ask).flatMap(({ bookTime, bookCode, lines }) => lines.map(line => [dayOf(bookTime), bookCode, line.goods.productName, line.amount, yuanText(lineTotal(line))]))
  return rows.length ? spreadsheet([['日期', '订单编号', '商品', '数量', '金额'], ...rows]) : new Bytes('application/vnd.ms-excel', Buffer.alloc(0))
}

function paidOrders({ world, buyer, data }: OpenAsk) {
  need(data, 'carryDate', 'roleCode')
  return ordersOfBuyer(world, buyer).filter(({ bookTime, payTime, cancelTime }) => payTime && !cancelTime && isWithin(bookTime, data.carryDate, data.carryDate))
}
