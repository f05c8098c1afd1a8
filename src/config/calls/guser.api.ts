/** Government-enterprise ordering. */
export default {
  addDefinedProduct: 'POST /dorvshop/gOrder/addDefinedProduct',
  getDefinedProduct: 'GET /dorvshop/gOrder/getDefinedProduct',
  enterPrice: 'GET /dorvshop/gOrder/enterPrice',
  deleteDefinedProduct: 'GET /dorvshop/gOrder/deleteDefinedProduct',
  booking: 'POST /dorvshop/gOrder/booking',
  findRestaurantAccountStatus: 'GET /dorvshop/restaurantAccount/findRestaurantAccountStatus',
} as const
