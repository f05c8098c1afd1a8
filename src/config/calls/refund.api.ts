import { post } from '../endpoint'

/** Order product adjustments. */
export default {
  getBookProductAdjustedList: post('/dorvshop/book_info/getBookProductAdjustedList'),
  getBookProductAdjustedCountInfo: post('/dorvshop/book_info/getBookProductAdjustedCountInfo'),
  addBookProductAdjusted: post('/dorvshop/book_info/addBookProductAdjusted'),
  getWaitBookProductAdjustedList: post('/dorvshop/book_info/getWaitBookProductAdjustedList'),
}
