import type { Page } from '@/models/common/paging'
import type { AnniversaryGift, MemberCoupon, MemberDay, MemberPointsEntry, SignWeek } from '@/models/member/memberPoints'
import { get, once, post } from '../endpoint'

/** Member points, member day, member coupons and gifts. */
export default {
  findTotalPoints: get<number>('/dorvshop/member_earn_points/findTotalPoints'),
  findPageListToFront: post<Page<MemberPointsEntry>>('/dorvshop/member_earn_points/findPageListToFront', {}),
  getWeekPoints: get<SignWeek>('/dorvshop/member_earn_points/getWeekPoints'),
  memberPointsSource: get<number>('/dorvshop/member_earn_points/memberPointsSource'),
  findInfoByUserCode: get<{ memberLevelName?: string | null }>('/dorvshop/member_info/findInfoByUserCode'),
  findNewest: get<MemberDay>('/dorvshop/member_day/findNewest'),
  findMemberCouListByRoleCode: get<MemberCoupon[]>('/dorvshop/coupons_template/findMemberCouListByRoleCode', []),
  pointsExchangeCoupons: once(post('/dorvshop/coupons_send_record/pointsExchangeCoupons')),
  findListToFront: get<AnniversaryGift[]>('/dorvshop/member_year_gift/findListToFront', []),
  giftExchangePoints: once(get('/dorvshop/member_year_gift/giftExchangePoints'), { asks: false }),
}
