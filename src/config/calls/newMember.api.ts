import type { Page } from '@/models/common/paging'
import type { Product } from '@/models/goods/product'
import type { MemberEquity, MemberRecord } from '@/models/member/membership'
import type { PaymentParameters } from '@/models/order/payment'
import { get, post, REQUIRED } from '../endpoint'

/** Membership equities, member info and yearly fee. */
export default {
  member_equity_findListToFront: get<MemberEquity[]>('/dorvshop/member_equity/findListToFront', []),
  member_equity_findMemberEquityProductList: post<Page<Product>>('/dorvshop/member_equity_product/findMemberEquityProductList', {}),
  member_equity_memberInfoEditVO: post('/dorvshop/member_info/memberInfoEditVO'),
  member_equity_isCheckMemberInfo: get<MemberRecord>('/dorvshop/member_info/isCheckMemberInfo'),
  member_equity_findListByParam: get<number>('/dorvshop/member_adelivery_fee/findListByParam'),
  member_equity_isCheckCollectionProduct: get<boolean>('/dorvshop/member_collectionp/isCheckCollectionProduct'),
  member_equity_add: post('/dorvshop/member_collectionp/add'),
  member_equity_recharge: post<PaymentParameters>('/dorvshop/member_info/recharge', REQUIRED),
  member_equity_getMemberYearFee: get<number>('/dorvshop/member_info/getMemberYearFee'),
}
