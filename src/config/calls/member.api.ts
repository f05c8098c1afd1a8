/** Member points, member day, member coupons and gifts. */
export default {
  findTotalPoints: 'GET /dorvshop/member_earn_points/findTotalPoints',
  findPageListToFront: 'POST /dorvshop/member_earn_points/findPageListToFront',
  getWeekPoints: 'GET /dorvshop/member_earn_points/getWeekPoints',
  memberPointsSource: 'GET /dorvshop/member_earn_points/memberPointsSource',
  findInfoByUserCode: 'GET /dorvshop/member_info/findInfoByUserCode',
  findNewest: 'GET /dorvshop/member_day/findNewest',
  findMemberCouListByRoleCode: 'GET /dorvshop/coupons_template/findMemberCouListByRoleCode',
  pointsExchangeCoupons: 'POST /dorvshop/coupons_send_record/pointsExchangeCoupons',
  findListToFront: 'GET /dorvshop/member_year_gift/findListToFront',
  giftExchangePoints: 'GET /dorvshop/member_year_gift/giftExchangePoints',
} as const
