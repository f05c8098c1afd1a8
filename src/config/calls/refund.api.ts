import type { PendingAdjustments } from '../../models/checkout/amounts'
import type { WeightAdjustment } from '../../models/order/adjustment'
import type { AdjustmentTotals } from '../../models/order/order'
import { post } from '../endpoint'

/** Order product adjustments. */
export default {
  getBookProductAdjustedList: post<{ list?: WeightAdjustment[] | null, total?: number | null }>('/dorvshop/book_info/getBookProductAdjustedList', {}),
  getBookProductAdjustedCountInfo: post<AdjustmentTotals>('/dorvshop/book_info/getBookProductAdjustedCountInfo'),
  addBookProductAdjusted: post('/dorvshop/book_info/addBookProductAdjusted'),
  getWaitBookProductAdjustedList: post<PendingAdjustments>('/dorvshop/book_info/getWaitBookProductAdjustedList'),
}
