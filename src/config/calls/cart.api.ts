import type { CartLine, FullReductionTier } from '../../models/cart/cartLine'
import type { OrderWindow } from '../../models/cart/cartTexts'
import type { DeliveryTimes } from '../../models/cart/deliveryGroups'
import type { DeliverySet } from '../../models/cart/settlement'
import type { SendTimes } from '../../models/checkout/delivery'
import type { PlacedOrder, StockOutOption } from '../../models/checkout/orderRequest'
import type { Page } from '../../models/common/paging'
import type { Coupon } from '../../models/coupon/coupon'
import type { Product } from '../../models/goods/product'
import type { HelpOrderLine } from '../../models/message/helpOrder'
import type { PaymentParameters } from '../../models/order/payment'
import { get, once, post, REQUIRED } from '../endpoint'

/** Cart, delivery settings, order creation and payment. */
export default {
  // What went in twice is seen in the cart, and taken out there.
  addCart: once(post<number | { amount: number, shoppingCartId?: number | null }>('/dorvshop/shopping_cart/addCart'), { asks: false, onlyCart: true }),
  validPage: post<CartLine[]>('/dorvshop/shopping_cart/validPage', []),
  copyPage: post<CartLine[]>('/dorvshop/shopping_cart/copyPage', []),
  copyCart: once(post('/dorvshop/shopping_cart/copyCart')),
  invalidPage: post<CartLine[]>('/dorvshop/shopping_cart/invalidPage', []),
  discount_info: get<{ detailList?: FullReductionTier[] | null }[]>('/dorvshop/discount_info/getInfo', []),
  delCartByIds: post('/dorvshop/shopping_cart/delByIds'),
  setUse: post('/dorvshop/shopping_cart/setUse'),
  addAmount: post<number>('/dorvshop/shopping_cart/addAmount'),
  getAmount: get<number>('/dorvshop/shopping_cart/getAmount', 0),
  payWayList: post('/dorvshop/set_pay_way/payWayList'),
  accountPayWay: get<{ userFlag?: boolean | number | null }>('/dorvshop/set_pay_way/accountPayWay'),
  set_stockout: get<StockOutOption[]>('/dorvshop/set_stockout/appList', []),
  set_send_single: get('/dorvshop/set_send_single/appList'),
  set_send_time: get<SendTimes>('/dorvshop/set_send_time/getSet', REQUIRED),
  getDeliveryPrice: get('/dorvshop/book_info/getDeliveryPrice'),
  findListSettlementSet: get('/dorvshop/settlement_set/findListSettlementSet'),
  addOrder: post<PlacedOrder>('/dorvshop/book_info/addOrder', REQUIRED),
  addOrderStorageSelfExtract: post('/dorvshop/book_info/addOrderStorageSelfExtract'),
  payBook: post<PaymentParameters>('/dorvshop/book_info/payBook', REQUIRED),
  payBookAnother: post('/dorvshop/book_info/payBookAnother'),
  callBackBook: post<PaymentParameters>('/dorvshop/book_info/callBackBook', REQUIRED),
  findAppPageList: post<Page<Product>>('/dorvshop/product/findAppPageList', {}),
  help_order_item: get<HelpOrderLine[]>('/dorvshop/help_order_item/findList', []),
  help_order_item_add: post('/dorvshop/help_order_item/add'),
  help_order_item_del: get('/dorvshop/help_order_item/deleteByIds'),
  getDeliveryTypeSetTime: get<DeliveryTimes>('/dorvshop/set_system_switch/getDeliveryTypeSetTime', {}),
  findFrontListByProductNormId: get<Product[]>('/dorvshop/productPromRelation/findFrontListByProductNormId', []),
  findFrontFullPricePageList: post<Page<Product>>('/dorvshop/supplier_product/findFrontFullPricePageList', {}),
  validAddOrder: post('/dorvshop/book_info/validAddOrder'),
  findDeliveryFee: get<{ deliverPrice?: number | null, deliveryFeeBigBookPrice?: number | null }>('/dorvshop/set_delivery_fee/findDeliveryFee', REQUIRED),
  findCart: get('/dorvshop/bankStorage/findCart'),
  productAvailableList: post<Coupon[]>('/dorvshop/coupons_send_record/productAvailableList', []),
  getDeliveryTypeSetTimeNew: get<DeliverySet>('/dorvshop/book_delivery/getDeliveryTypeSetTime'),
  getCartAddOrderTime: get<OrderWindow>('/dorvshop/set_order_time/getAddOrderTime', {}),
}
