/** Membership equities, member info and yearly fee. */
export default {
  member_equity_findListToFront: 'GET /dorvshop/member_equity/findListToFront',
  member_equity_findMemberEquityProductList: 'POST /dorvshop/member_equity_product/findMemberEquityProductList',
  member_equity_memberInfoEditVO: 'POST /dorvshop/member_info/memberInfoEditVO',
  member_equity_isCheckMemberInfo: 'GET /dorvshop/member_info/isCheckMemberInfo',
  member_equity_findListByParam: 'GET /dorvshop/member_adelivery_fee/findListByParam',
  member_equity_isCheckCollectionProduct: 'GET /dorvshop/member_collectionp/isCheckCollectionProduct',
  member_equity_add: 'POST /dorvshop/member_collectionp/add',
  member_equity_recharge: 'POST /dorvshop/member_info/recharge',
  member_equity_getMemberYearFee: 'GET /dorvshop/member_info/getMemberYearFee',
} as const
