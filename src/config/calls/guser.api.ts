import type { SelfDefinedProduct } from '../../models/cart/cartLine'
import type { PlacedOrder } from '../../models/checkout/orderRequest'
import { get, once, post, REQUIRED } from '../endpoint'

/** Government-enterprise ordering. */
export default {
  addDefinedProduct: once(post('/dorvshop/gOrder/addDefinedProduct')),
  getDefinedProduct: get<SelfDefinedProduct[]>('/dorvshop/gOrder/getDefinedProduct', []),
  enterPrice: get('/dorvshop/gOrder/enterPrice'),
  deleteDefinedProduct: get('/dorvshop/gOrder/deleteDefinedProduct'),
  booking: post<PlacedOrder>('/dorvshop/gOrder/booking', REQUIRED),
  findRestaurantAccountStatus: get<boolean>('/dorvshop/restaurantAccount/findRestaurantAccountStatus'),
}
