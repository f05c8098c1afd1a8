/*
 * Serves one order as a spreadsheet: a heading row, then a row for each order line, which repeats
 * the order's code and delivery date so that it can stand alone.
 */
import type { Service } from '../../answer'
import { need, spreadsheet } from '../../answer'
import { ownOrder } from '../order/access'

export const deliveryNote: Service = {
  at: 'GET /dorvshop/book_info/exportDeliveryNoteByBookId',
  answer(ask) {
    need(ask.data, 'appId', 'id', 'fileName')
    const { bookCode, deliveryDate, lines } = ownOrder(ask, ask.data.id)
    return spreadsheet([
      ['订单编号', '配送日期', '商品', '规格', '数量', '备注'],
      ...lines.map(({ goods, pack, amount, remark }) => [bookCode, deliveryDate, goods.productName, pack.skuValue, amount, remark]),
    ])
  },
}
