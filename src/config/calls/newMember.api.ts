import { get, post } from '../endpoint'

/** Membership equities, member info and yearly fee. */
export default {
  member_equity_findListToFront: get('/dorvshop/member_equity/findListToFront'),
  member_equity_findMemberEquityProductList: post('/dorvshop/member_equity_product/findMemberEquityProductList'),
  member_equity_memberInfoEditVO: post('/dorvshop/member_info/memberInfoEditVO'),
  member_equity_isCheckMemberInfo: get('/dorvshop/member_info/isCheckMemberInfo'),
  member_equity_findListByParam: get<number>('/dorvshop/member_adelivery_fee/findListByParam'),
  member_equity_isCheckCollectionProduct: get('/dorvshop/member_collectionp/isCheckCollectionProduct'),
  member_equity_add: post('/dorvshop/member_collectionp/add'),
  member_equity_recharge: post('/dorvshop/member_info/recharge'),
  member_equity_getMemberYearFee: get('/dorvshop/member_info/getMemberYearFee'),
}
