import type { Page } from '../../models/common/paging'
import type { Coupon, CouponOffer, RedEnvelope, RedOffer } from '../../models/coupon/coupon'
import type { CouponUsage, MerchantCoupons } from '../../models/coupon/couponChoice'
import type { CouponOrderDetail } from '../../models/supplier/marketing/couponUse'
import { get, once, post } from '../endpoint'

/** Buyer coupons and red envelopes. */
export default {
  coupons_send_record_list: post<Page<Coupon>>('/dorvshop/coupons_send_record/appPage', {}),
  coupons_send_record_num: get<number>('/dorvshop/coupons_send_record/appCount', 0),
  couponsSendRecordSendSave: once(post('/dorvshop/coupons_send_record/receiveSave'), { asks: false }),
  newCheck: get<boolean>('/dorvshop/product_coupons_template/newCheck'),
  newList: get<Coupon[]>('/dorvshop/product_coupons_template/newList', []),
  getNewCoupons: post('/dorvshop/product_coupons_template/getNewCoupons'),
  myCouponPage: post<Page<Coupon>>('/dorvshop/product_coupons_record/myPage', {}),
  myCouponCount: get<{ waitCount: number, useCount: number, overCount: number }>('/dorvshop/product_coupons_record/myCount'),
  findListByParam: get<Coupon[]>('/dorvshop/coupons_auto_send_record/findListByParam', []),
  findNewCouponsByParam: get<Coupon[]>('/dorvshop/product_coupons_record/findNewCouponsByParam', []),
  findTagCouByRestaurantCode: get<CouponOffer[]>('/dorvshop/restaurant_level/findTagCouByRestaurantCode', []),
  findRedPriceByBookCode: get<RedOffer>('/dorvshop/red_active/findRedPriceByBookCode'),
  red_envelope_add: post('/dorvshop/red_envelope/add'),
  findNoUseByRelationCode: get('/dorvshop/red_envelope/findNoUseByRelationCode'),
  findListByRelationCode: get<RedEnvelope[]>('/dorvshop/red_envelope/findListByRelationCode', []),
  coupons_product_type_findFrontList: get('/dorvshop/coupons_product_type/findFrontList'),
  coupons_send_record_appPageFromSupplier: post<MerchantCoupons[]>('/dorvshop/coupons_send_record/appPageFromSupplier', []),
  coupons_send_record_findCouponsBookInfoDetailById: get<CouponOrderDetail>('/dorvshop/coupons_send_record/findCouponsBookInfoDetailById'),
  findCouponsUseLookList: post<CouponUsage>('/dorvshop/coupons_send_record/findCouponsUseLookList'),
}
