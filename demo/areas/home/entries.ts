import type { PageAddress } from '../../../src/config/pageTable'
import type { Advert } from '../../../src/models/home/adverts'
import type { Motif } from '../../artwork'
import { Role } from '../../../src/models/account/role'
import { AdvertType } from '../../../src/models/home/adverts'
import { AMBER, artwork, BLUE, GREEN, PURPLE, RED } from '../../artwork'

// Where the home page leads. Many pages have no other way in.

/** The role of users who aren't logged in: they see no adverts for pages that need an account. */
export const GUEST = 0
const ALL = [Role.Government, Role.Shop, Role.Personal]
const ANYONE = [GUEST, ...ALL]
const SHOPS = [Role.Shop]
const PERSONS = [Role.Personal]

const link = (adverLink: PageAddress) => ({ adverType: AdvertType.Link, adverLink })

const bannerTable: [roles: number[], Motif, Partial<Advert>][] = [
  [ANYONE, ['当季鲜蔬', '清晨采摘 当日送达', 'leafy-green', GREEN], { adverType: AdvertType.Category, parentIds: '11001', parentName: '蔬菜' }],
  [ANYONE, ['限时抢购', '整点开抢 售完即止', 'alarm-clock', RED], link('/pages/activity/timeLimit?id=1')],
  [ANYONE, ['贵州风味', '山里的好味道', 'hot-pepper', AMBER], { adverType: AdvertType.Specialty, specialtyId: 1 }],
  [ANYONE, ['爆品预售', '提前下单 到货更省', 'package', BLUE], link('/pages/activity/advanceProduct')],
  [ANYONE, ['一起拼团', '人越多 价越低', 'handshake', RED], link('/pages/activity/groupBuy')],
  [ANYONE, ['上海青', '今天早上刚到仓', 'seedling', GREEN], { adverType: AdvertType.Goods, productId: 2001, isPreSale: 0, isNewUserProduct: 0 }],
  [ALL, ['积分中心', '每天签到 积分换好礼', 'coin', AMBER], link('/pages/points/points')],
  [ALL, ['会员专区', '每天一份免费菜', 'crown', PURPLE], link('/pages/memberCenter/memberCenter')],
  [SHOPS, ['领券进货', '先领券再下单更省', 'shopping-bags', AMBER], link('/pages/coupons/couponsReceive')],
  [SHOPS, ['专供商城', '按清单订货 隔天送达', 'department-store', BLUE], link('/pages/bigBRole/specialStore')],
  [[GUEST, ...PERSONS], ['到店自提', '下班顺路带回家', 'convenience-store', BLUE], link('/pages/pickUp/storeList')],
  [PERSONS, ['会员中心', '等级越高 权益越多', 'gem-stone', PURPLE], link('/pages/member/member')],
  [PERSONS, ['美食广场', '晒晒今天的拿手菜', 'pot-of-food', RED], link('/pages/square/square')],
  [PERSONS, ['好友助力', '邀好友 拿好货', 'wrapped-gift', AMBER], link('/pages/helpShare/helpShare')],
]

/** Shown to shops. */
const noticeTable: [title: string, linkUrl?: PageAddress][] = [
  ['今晚23点前下单，明早9点前送达'],
  ['平台通知和到货提醒都在消息中心', '/pages/message/message'],
  ['意见建议、投诉和常见问题请到这里', '/pages/msgIndex/msgIndex'],
  ['进货有疑问？问问您的销售顾问', '/pages/chat/chat'],
  ['会员日将至，查看您的等级权益', '/pages/member/member'],
  ['进货得积分，积分可抽奖', '/pages/integral/interests'],
  ['同行都在聊什么？来广场看看', '/pages/square/square'],
  ['邀请同行开店，双方都得优惠券', '/pages/share/share'],
  ['把App推荐给店里的伙伴', '/pages/otherModule/download'],
  // The special store is for a VIP shop, which sees no banners.
  ['协议商品请到专供商城下单', '/pages/bigBRole/specialStore'],
]

const popUpTable: [roles: number[], Motif, PageAddress][] = [
  [SHOPS, ['周末备货', '满200元减12元', 'shopping-bags', RED], '/pages/coupons/couponsReceive'],
  [PERSONS, ['邀请有礼', '好友下单 你得优惠券', 'wrapped-gift', RED], '/pages/share/share'],
  [PERSONS, ['有话想说', '意见建议 我们都在听', 'speech-balloon', GREEN], '/pages/msgIndex/msgIndex'],
  [PERSONS, ['消息中心', '到货提醒不错过', 'bell', BLUE], '/pages/message/message'],
]

/** The menu shows these activities after the categories; each opens the goods of its `activityId`. */
export const menuActivities = [
  { activityId: 1, typeName: '限时促销', picUrl: 'pictures/fire.svg' },
  { activityId: 4, typeName: '新品尝鲜', picUrl: 'pictures/sparkles.svg' },
]

export const banners = bannerTable.map(([roles, motif, target], n) => ({ roles, advert: { id: n + 1, picUrl: artwork('banner', motif), ...target } }))
export const notices = noticeTable.map(([title, linkUrl], n) => ({ id: n + 1, title, linkUrl }))
export const popUps = popUpTable.map(([roles, motif, linkUrl]) => ({ roles, advert: { popupUrl: artwork('poster', motif), linkUrl } }))
