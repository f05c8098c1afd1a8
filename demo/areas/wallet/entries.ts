import type { Answers } from '../../answer'
import type { Order } from '../order/world'
import { sum } from '../../../src/models/common/lists'
import { PayType } from '../../../src/models/order/payment'
import { REFUND_SUBJECT } from '../../../src/models/wallet/wallet'
import { need, paged } from '../../answer'
import { isWithin } from '../../clock'
import { ownOrder } from '../order/access'
import { lineRecord, orderRecord } from '../order/replies'
import { amountsOf, ordersOfBuyer } from '../order/world'

const PAYMENT_TYPES: Record<number, number> = { [PayType.Wechat]: 11, [PayType.Alipay]: 12 }

export const entryAnswers: Answers = {
  findPageListWallet({ world, buyer, data }) {
    need(data.search, 'orderDate', 'appCode', 'roleCode')
    const entries = ordersOfBuyer(world, buyer).flatMap(entriesOf).filter(({ orderTime }) => isWithin(orderTime, data.search.orderDate, data.search.orderDate))
    return paged(entries.sort((a, b) => b.orderTime - a.orderTime), data)
  },
  findProByBookCode(ask) {
    const order = ownOrder(ask, ask.segments[0])
    const productList = order.lines.map((line) => {
      const record = lineRecord(ask.world, order, line)
      return { ...record, normWeChartVo: { ...record.normWeChartVo, truePrice: line.price } }
    })
    return { ...orderRecord(ask.world, order), productList, productNum: productList.length, productCount: sum(order.lines, line => line.amount) }
  },
}

/** The wallet's entries for an order: its payment through a payment app, and its refund. */
function entriesOf(order: Order) {
  const { id, bookCode, state, payTime, cancelTime } = order
  const paymentType = PAYMENT_TYPES[order.payType]
  if (!payTime || !paymentType)
    return []
  const payment = { subjectCode: 11, subjectName: '订单支付', orderTime: payTime, totalAmount: amountsOf(order).bookPrice, bookCode, payState: state, paymentType, orderCode: `P${payTime}${id}` }
  const refunds = cancelTime ? [{ ...payment, subjectCode: REFUND_SUBJECT, subjectName: '订单退款', orderTime: cancelTime, paymentType: 0, orderCode: `T${cancelTime}${id}` }] : []
  return [payment, ...refunds]
}
