/** Order product adjustments. */
export default {
  getBookProductAdjustedList: 'POST /dorvshop/book_info/getBookProductAdjustedList',
  getBookProductAdjustedCountInfo: 'POST /dorvshop/book_info/getBookProductAdjustedCountInfo',
  addBookProductAdjusted: 'POST /dorvshop/book_info/addBookProductAdjusted',
  getWaitBookProductAdjustedList: 'POST /dorvshop/book_info/getWaitBookProductAdjustedList',
} as const
