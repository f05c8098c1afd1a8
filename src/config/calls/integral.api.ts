import type { Page } from '../../models/common/paging'
import type { PointsHome, PointsMovement, RaffleDraw, RafflePrizes } from '../../models/loyalty/points/account'
import type { PointsAccount } from '../../models/order/payment'
import { get, once, post } from '../endpoint'

/** Points home, prize draw, sign-in. */
export default {
  pointsHome: post<PointsHome>('/dorvshop/pointsUserDetail/pointsHome'),
  getPointPrizeList: post<RafflePrizes>('/dorvshop/prize/getPrizeList'),
  getLuckyDraw: once(post<RaffleDraw>('/dorvshop/prize/luckyDraw')),
  pointsSign: once(post<{ points?: number | null }>('/dorvshop/pointsUserDetail/sign'), { asks: false }),
  findPointsPageList: post<Page<PointsMovement>>('/dorvshop/pointsUserDetail/findAppPageList', {}),
  getPointsAccount: post<PointsAccount>('/dorvshop/pointsUserAccount/getPointsAccount'),
  getRichText: get<{ richText?: string | null }>('/dorvshop/richText/getRichText'),
}
