import type { PointsAccount } from '../../models/order/payment'
import { get, post } from '../endpoint'

/** Points home, prize draw, sign-in. */
export default {
  pointsHome: post('/dorvshop/pointsUserDetail/pointsHome'),
  getPointPrizeList: post('/dorvshop/prize/getPrizeList'),
  getLuckyDraw: post('/dorvshop/prize/luckyDraw'),
  pointsSign: post('/dorvshop/pointsUserDetail/sign'),
  findPointsPageList: post('/dorvshop/pointsUserDetail/findAppPageList'),
  getPointsAccount: post<PointsAccount>('/dorvshop/pointsUserAccount/getPointsAccount'),
  getRichText: get('/dorvshop/richText/getRichText'),
}
