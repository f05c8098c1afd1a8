import type { ReceiveAddress } from '../../models/account/address'
import type { Adviser, AdviserUser } from '../../models/account/adviser'
import type { ShopRecord, Staff, StaffedShop, TeamRecord } from '../../models/account/role'
import type { TokenData, UserInfo } from '../../models/account/session'
import type { ListReply, Page, RowsReply } from '../../models/common/paging'
import type { InvitationRecord } from '../../models/invitation/invitation'
import type { PointsDetail, PointsTotals, WeekRecord } from '../../models/loyalty/points/ledger'
import type { LotteryTicket, PeriodRewards } from '../../models/loyalty/points/lottery'
import type { GoodsDraw, ParadiseProduct, PointsParadise, PrizeRecord } from '../../models/loyalty/points/paradise'
import type { FeedbackRecord, HelpArticle } from '../../models/message/feedback'
import type { PaymentParameters } from '../../models/order/payment'
import type { MerchantRecord } from '../../models/shop/audit'
import type { ConsignableGoods, ConsignableType } from '@/models/warehouse/consignment'
import { get, once, post, REQUIRED } from '../endpoint'

/** Login, user, shops, advisers, points, lotteries, IM, feedback. */
export default {
  login: post<TokenData>('/account/login/app', REQUIRED),
  wechatLogin: post('/account/wechat/login'),
  loginOut: get('/account/login/out'),
  loadCaptcha: post('/account/login/loadCaptcha'),
  personInfo: get<UserInfo>('/account/user_info/personInfo'),
  captchaPicture: get<{ image: string, key: string }>('/account/login/captcha', REQUIRED),
  generateWechatQrCode: post<{ wechatQrCode?: string | null }>('/account/user_info/generateWechatQrCode', REQUIRED),
  getShareRecord: post<Page<InvitationRecord>>('/account/user_recomment_info/findPageWechatList', {}),
  getUserBarCode: get<{ userHideBarCode: string, userBarCode: string, userQrCode: string }>('/account/login/getUserBarCode'),
  createUserToken: get('/account/login/createUserToken'),
  findByUserTel: get<TeamRecord[]>('/dorvshop/gov_enterprise/findByUserTel', []),
  getUserRestaurantList: post<ShopRecord[]>('/dorvbiz/waiter_info/getUserRestaurantList', []),
  shop_res_cooperation: get('/dorvbiz/shop_res_cooperation/findByCode'),
  restaurant_receive: get<ReceiveAddress[]>('/dorvshop/restaurant_receive/appBookGet', []),
  edit_restaurant_receive: once(post('/dorvshop/restaurant_receive/saveInfo')),
  getGovBdTel: get('/dorvshop/gov_enterprise/getBdInfo'),
  getBdInfo: get<Adviser>('/dorvbiz/restaurant/getBdInfo'),
  getBdTel: get<Adviser>('/dorvbiz/restaurant/getBdTel'),
  restaurant_shop_add: once(post('/dorvbiz/restaurant_shop/addApply')),
  business_provider: get<MerchantRecord>('/account/business_provider/loadByCode'),
  govFindByTel: get<Staff>('/dorvshop/gov_enter_user/findByTel'),
  findByResTel: get<Staff>('/dorvbiz/waiter_info/findByResTel'),
  getPromoteBindState: get<number>('/account/promote/getPromoteBindState'),
  promoteBinding: get('/account/promote/promoteBinding'),
  generateQrCodeByRoleCode: get<{ qrCodeUrl?: string | null }>('/dorvshop/exclusive/generateQrCodeByRoleCode'),
  myWallet: get<{ balanceMoney?: number | null }>('/dorvshop/userWallet/myWallet'),
  myWalletHistory: post('/dorvshop/userWallet/myWalletHistory'),
  bandUserMobile: post('/account/user_info/bandUserMobile'),
  getWeekPoints1: get<WeekRecord>('/dorvshop/points_detail/getWeekPoints'),
  signPointsSource1: get('/dorvshop/points_detail/signPointsSource'),
  findInfoByUserCode1: get<PointsTotals>('/dorvshop/points/findInfoByUserCode'),
  findListToFront1: get<PointsParadise[]>('/dorvshop/points_paradise/findListToFront', []),
  findListByPointsParadiseId1: get<ParadiseProduct[]>('/dorvshop/points_paradise_product/findListByPointsParadiseId', []),
  clickBigWheelOrBlindBox: once(post<GoodsDraw>('/dorvshop/points_my_reward/clickBigWheelOrBlindBox', {})),
  findRewardInfoByUserCode: get<PrizeRecord[]>('/dorvshop/points_my_reward/findInfoByUserCode', []),
  getLotteryResultsToFront: get<string>('/dorvshop/points_lottery_ticket/getLotteryResultsToFront'),
  addLotteryTicket: once(post('/dorvshop/points_lottery_ticket/addLotteryTicket')),
  findCurrentOnlineLotteryTicketCount: get<number>('/dorvshop/points_lottery_ticket/findCurrentOnlineCount'),
  findLotteryTicketListByUserCode: get<LotteryTicket[]>('/dorvshop/points_lottery_ticket/findInfoByUserCode', []),
  findCurrentPeriodRewardResult: get<PeriodRewards>('/dorvshop/points_lottery_result/findCurrentPeriodReward'),
  points_lottery_result: get<PrizeRecord[]>('/dorvshop/points_lottery_result/findInfoByUserCode', []),
  editState: get<{ successCode?: number | string | null }>('/dorvshop/points_my_reward/editState', {}),
  findSumCountJsonResult: get<PointsTotals>('/dorvshop/points/findSumCountJsonResult'),
  points_detail: post<Page<PointsDetail>>('/dorvshop/points_detail/findListByUserCode', {}),
  points_recharge: post<Page<PointsDetail>>('/dorvshop/points_recharge/findInfoByUserCode', {}),
  findPointsBookProductList: post<Page<PointsDetail>>('/dorvshop/points_paradise_product/findPointsBookProductList', {}),
  findListByPProductId: get('/dorvshop/points_paradise_product/findListByPProductId'),
  userPointsRecharge: post<PaymentParameters>('/dorvshop/points/recharge', REQUIRED),
  wangYiIMToken: get('/dorvshop/im/marketing/token'),
  getImUserId: get<string | { data: string }>('/dorvshop/im/marketing/getImUserId', REQUIRED),
  findDefultSetBusinessArea: get<{ areaCode?: string | null }>('/dorvshop/setBusinessArea/findDefultSetBusinessArea'),
  synchronizeTqOtherUser: post<AdviserUser[]>('/dorvshop/marketing/sync/synchronizeTqOtherUser', []),
  updateReadState: post('{marketingHost}/mall/im/updateReadState'),
  addUnRead: post('{marketingHost}/mall/im/addUnRead'),
  submitFeedback: once(post('{marketingHost}/informationFeedback/submitFeedback')),
  myFeedbackList: get<RowsReply<FeedbackRecord>>('{marketingHost}/informationFeedback/myFeedbackList', {}),
  commonProblemList: get<RowsReply<HelpArticle>>('{marketingHost}/informationFeedback/commonProblemList', {}),
  commonGuideList: get<RowsReply<HelpArticle>>('{marketingHost}/informationFeedback/commonGuideList', {}),
  findRestaurantOrWaiterByBdTelPageList: post<Page<StaffedShop>>('/dorvbiz/restaurant/findRestaurantOrWaiterByBdTelPageList', {}),
  oneClickSharing: once(post<number>('/dorvshop/shopping_cart/oneClickSharing', REQUIRED)),
  oneClickClearing: post('/dorvshop/shopping_cart/oneClickClearing'),
  isSharing: get<boolean>('/dorvshop/shopping_cart/isSharing', false),
  checkPuhuoUser: get<string>('/dorvshop/bankStorage/checkPuhuoUser'),
  bankStorage_puhuoProductType: get<ConsignableType[]>('/dorvshop/bankStorage/puhuoProductType', []),
  bankStorage_puhuoProductPageList: post<ListReply<ConsignableGoods>>('/dorvshop/puhuoPlateProduct/puhuoProductPageList', {}),
  tokenRenew: get<string>('/account/tokenChange/tokenRenew', REQUIRED),
  transferPoints: once(post<{ points?: number | null, desc?: string | null }>('/dorvshop/pointsUserDetail/transfer', {})),
  updateResKeyPasswordById: get('/dorvbiz/restaurant/updateResKeyPasswordById'),
  isCheckLookLicense: get<number>('/dorvshop/supplier/isCheckLookLicense'),
  getWaitReviewBook: get<{ bookCode: string }>('/dorvshop/book_info/getWaitReviewBook'),
  findInfoByRelationCode: get<{ enterpriseQrcode?: string | null }>('/dorvshop/setEnterpriseQrcode/findInfoByRelationCode'),
}
