import { get, post } from '../endpoint'

/** Member points, member day, member coupons and gifts. */
export default {
  findTotalPoints: get('/dorvshop/member_earn_points/findTotalPoints'),
  findPageListToFront: post('/dorvshop/member_earn_points/findPageListToFront'),
  getWeekPoints: get('/dorvshop/member_earn_points/getWeekPoints'),
  memberPointsSource: get('/dorvshop/member_earn_points/memberPointsSource'),
  findInfoByUserCode: get<{ memberLevelName?: string | null }>('/dorvshop/member_info/findInfoByUserCode'),
  findNewest: get('/dorvshop/member_day/findNewest'),
  findMemberCouListByRoleCode: get('/dorvshop/coupons_template/findMemberCouListByRoleCode'),
  pointsExchangeCoupons: post('/dorvshop/coupons_send_record/pointsExchangeCoupons'),
  findListToFront: get('/dorvshop/member_year_gift/findListToFront'),
  giftExchangePoints: get('/dorvshop/member_year_gift/giftExchangePoints'),
}
