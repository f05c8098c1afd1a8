/*
 * Serves notices that are built from a fixed table, with the set of readers on each notice as the
 * only state that changes. Requests that read go through `noticesFor`, which turns that set into a
 * `readFlag` for the user who asks. Marking as read works on the kept notices themselves, because
 * the copies from `noticesFor` carry no readers.
 */
import type { PageAddress } from '../../../src/config/pageTable'
import type { Answers, Ask } from '../../answer'
import type { Motif } from '../../artwork'
import { found, need, paged } from '../../answer'
import { AMBER, artwork, RED } from '../../artwork'
import { HOUR } from '../../clock'
import { part } from '../../part'

/**
 * `msgTypeId` ties a type to the first column of `noticeTable`.
 */
const TYPES = [
  { msgTypeId: 8, typeName: '优惠活动', logoPic: 'pictures/wrapped-gift.svg' },
  { msgTypeId: 1, typeName: '平台通知', logoPic: 'pictures/loudspeaker.svg' },
  { msgTypeId: 2, typeName: '到货提醒', logoPic: 'pictures/delivery-truck.svg' },
]

/** A notice leads to its own text, unless it has another link or (null) none. */
const noticeTable: [type: number, title: string, text: string, link?: PageAddress | null, picture?: Motif][] = [
  [8, '周末备货节', '周五至周日，下单满200元减12元，先领券再下单。', '/pages/coupons/couponsReceive', ['周末备货', '满200元减12元', 'shopping-bags', RED]],
  [8, '贵州风味上新', '酸汤底料、糟辣椒、折耳根本周上架，欢迎尝鲜。', undefined, ['贵州风味', '山里的好味道', 'hot-pepper', AMBER]],
  [1, '配送时间调整通知', '自下周一起，早间配送提前至5:30开始，请安排好收货人员。'],
  [1, '电子发票已上线', '订单完成后即可申请电子发票，1个工作日内开出。'],
  [1, '系统维护完成', '昨夜的系统维护已经完成，感谢您的耐心等待。', null],
  [2, '上海青已到货', '您关注的上海青今天早上刚到仓，现在下单明早送达。', '/pages/goodsModule/goodsInfo?id=2001'],
]

/**
 * The place in the table gives both id and age: the first notice is 1 hour old, the second 10 and
 * the sixth 46. The table therefore has to run from newest to oldest. A link of null is passed on
 * as it is, and only a missing one becomes the notice's own page.
 */
const noticesOf = part(({ now }) => noticeTable.map(([msgTypeId, title, msgAbstract, link, picture], n) => ({
  id: n + 1,
  msgTypeId,
  title,
  msgAbstract,
  createTime: now() - (n * 9 + 1) * HOUR,
  picUrl: picture && artwork('banner', picture),
  linkUrl: link === undefined ? `/pages/message/messageIntro?id=${n + 1}&clientid=null` : link,
  /** User codes. */
  readers: new Set<string>(),
})))

/**
 * Without a type the notices of all types are returned. `Number` lets a type sent as text match
 * too.
 */
function noticesFor({ world, user }: Ask, type?: unknown) {
  return noticesOf(world)
    .filter(({ msgTypeId }) => type === undefined || msgTypeId === Number(type))
    .map(({ readers, ...notice }) => ({ ...notice, readFlag: readers.has(user.info.userCode) }))
}

export const noticeAnswers: Answers = {
  noReadNum: ask => noticesFor(ask).filter(({ readFlag }) => !readFlag).length,
  myMsgType(ask) {
    need(ask.data, 'appId')
    // `hasMsg` tells whether the user has at least one unread notice of the type, not whether
    // there are notices at all.
    return TYPES.map(type => ({ ...type, hasMsg: noticesFor(ask, type.msgTypeId).some(({ readFlag }) => !readFlag) }))
  },
  msgTypePage(ask) {
    need(ask.data.search, 'appId', 'msgTypeId')
    return paged(noticesFor(ask, ask.data.search.msgTypeId), ask.data)
  },
  allMsgRead({ world, user, data }) {
    need(data, 'appId', 'msgTypeId')
    // A set keeps each user once, so repeating the request changes nothing.
    noticesOf(world).filter(({ msgTypeId }) => msgTypeId === Number(data.msgTypeId)).forEach(({ readers }) => readers.add(user.info.userCode))
    return true
  },
  getMsgDetail(ask) {
    // Looking at a notice leaves its `readFlag` alone; that changes only through `allMsgRead`.
    const notice = found(noticesFor(ask).find(({ id }) => id === Number(ask.data.msgPublishId)), '消息不存在')
    return { ...notice, msgContent: `<p>尊敬的客户：</p><p>${notice.msgAbstract}</p><p>如有疑问，请联系<b>您的销售顾问</b>。</p>` }
  },
}
