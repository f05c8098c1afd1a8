import type { Service } from '../../answer'
import { yuanText } from '../../../src/models/common/money'
import { need, spreadsheet } from '../../answer'
import { ownOrder } from './access'
import { amountsOf, lineTotal } from './world'

export const salesSheet: Service = {
  at: 'GET /dorvshop/book_info/detailExcel',
  answer(ask) {
    need(ask.data, 'appId', 'id', 'fileName')
    const order = ownOrder(ask, ask.data.id)
    return spreadsheet([
      ['订单编号', '商品', '规格', '数量', '单价', '金额'],
      ...order.lines.map(line => [order.bookCode, line.goods.productName, line.pack.skuValue, line.amount, yuanText(line.price), yuanText(lineTotal(line))]),
      ['实付', '', '', '', '', yuanText(amountsOf(order).bookPrice)],
    ])
  },
}
