import type { SelfDefinedProduct } from '../../models/cart/cartLine'
import { get, post } from '../endpoint'

/** Government-enterprise ordering. */
export default {
  addDefinedProduct: post('/dorvshop/gOrder/addDefinedProduct'),
  getDefinedProduct: get<SelfDefinedProduct[]>('/dorvshop/gOrder/getDefinedProduct'),
  enterPrice: get('/dorvshop/gOrder/enterPrice'),
  deleteDefinedProduct: get('/dorvshop/gOrder/deleteDefinedProduct'),
  booking: post('/dorvshop/gOrder/booking'),
  findRestaurantAccountStatus: get('/dorvshop/restaurantAccount/findRestaurantAccountStatus'),
}
