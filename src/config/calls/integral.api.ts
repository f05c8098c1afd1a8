/** Points home, prize draw, sign-in. */
export default {
  pointsHome: 'POST /dorvshop/pointsUserDetail/pointsHome',
  getPointPrizeList: 'POST /dorvshop/prize/getPrizeList',
  getLuckyDraw: 'POST /dorvshop/prize/luckyDraw',
  pointsSign: 'POST /dorvshop/pointsUserDetail/sign',
  findPointsPageList: 'POST /dorvshop/pointsUserDetail/findAppPageList',
  getPointsAccount: 'POST /dorvshop/pointsUserAccount/getPointsAccount',
  getRichText: 'GET /dorvshop/richText/getRichText',
} as const
