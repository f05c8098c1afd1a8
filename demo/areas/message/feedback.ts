/*
 * Answers requests for help articles and for user feedback. The articles come from two fixed
 * tables through handlers that the articles function builds, while feedback lives in a list per
 * world, seeded for every user and extended by submitFeedback. The replies use their own shape
 * with code, rows and total, which rows produces from the page parameters pageNum and pageSize.
 */
import type { FeedbackRecord } from '../../../src/models/message/feedback'
import type { Answers, Ask } from '../../answer'
import { IssueType } from '../../../src/models/message/feedback'
import { need, paged } from '../../answer'
import { DAY, HOUR, timeText } from '../../clock'
import { part } from '../../part'

type Articles = Record<string, [title: string, text: string][]>

/** Help articles, by their tab's value in the dictionary. */
const PROBLEMS: Articles = {
  1: [['收不到验证码怎么办？', '请确认手机号无误，<b>60秒</b>后重新获取。'], ['一个账号能管理几家店？', '数量不限，在“我的”页面切换店铺。']],
  2: [['几点前下单能次日送达？', '每晚<b>23点</b>前下单，次日9点前送达。'], ['称重商品怎么结算？', '按实际送达的重量多退少补。'], ['下单后还能取消吗？', '发货前可在订单详情中取消。']],
  3: [['商品有问题怎么办？', '请在收货后<b>24小时</b>内申请售后，并附上照片。']],
}

const GUIDES: Articles = {
  1: [['餐饮店如何快速补货', '打开上一笔订单，点“再来一单”，改好数量即可。'], ['如何让后厨一起点货', '员工加入店铺后，共用同一个购物车。']],
  2: [['便利店如何整件进货', '在规格中选择<b>整件</b>或<b>整箱</b>。']],
  3: [['食堂如何对账开票', '每月账单生成后，可合并申请发票。']],
}

/**
 * Every user gets a copy of these, dated 1, 2 and 3 days back with ids such as 70, 71 and 72 for
 * user id 7. An entry with a reply is answered two hours after its creation.
 */
const seeds: [issueType: string, text: string, pictures?: string[], reply?: string][] = [
  [IssueType.Suggestion, '希望能多上一些本地的时令野菜。'],
  [IssueType.Complaint, '今早送到的蔬菜有不少压坏了。', ['tomato', 'leafy-green', 'cucumber', 'eggplant', 'broccoli'], '非常抱歉，已为您退款，并要求仓库改进包装。'],
  [IssueType.Problem, '搜索“土豆”时偶尔没有结果。', undefined, '问题已经修复，感谢您的反馈。'],
]

/** The latest first. */
const feedbackOf = part(({ users, now }) => users.flatMap(({ info }) => seeds.map(([issueType, problemDescription, pictures, platformReply], n): FeedbackRecord & { userId: unknown } => ({
  id: info.id! * 10 + n,
  userId: info.id,
  issueType,
  problemDescription,
  problemImage: pictures?.map(name => `pictures/${name}.svg`).join(','),
  createTime: timeText(now() - (n + 1) * DAY),
  replyStatus: platformReply ? '1' : '0',
  replyTime: platformReply && timeText(now() - (n + 1) * DAY + 2 * HOUR),
  platformReply,
}))))

/**
 * Translates the page parameters into the names that paged takes. total counts the whole list, not
 * just the page.
 */
function rows<Row>(all: Row[], { pageNum, pageSize }: Ask['data']) {
  return { code: 200, rows: paged(all, { current: pageNum, size: pageSize }).records, total: all.length }
}

/**
 * Builds a handler for one table; field names the request parameter that holds the tab. A tab
 * without articles gives an empty list.
 */
function articles(table: Articles, field: string) {
  return ({ data }: Ask) => {
    need(data, field)
    // Ids are made from tab and position: the second article of tab 2 gets 201.
    return rows((table[data[field]] ?? []).map(([problemTitle, text], n) => ({ id: data[field] * 100 + n, problemTitle, problemContent: `<p>${text}</p>` })), data)
  }
}

export const feedbackAnswers: Answers = {
  commonProblemList: articles(PROBLEMS, 'problemType'),
  commonGuideList: articles(GUIDES, 'shopType'),
  submitFeedback({ world, user, data }) {
    need(data, 'issueType', 'dataSources')
    const { issueType, problemDescription, problemImage } = data
    const createTime = timeText(world.now())
    // The reply is stored together with the feedback, so a new entry is already answered at its
    // creation time.
    const reply = { replyStatus: '1', replyTime: createTime, platformReply: '已收到，客服将在1个工作日内与您联系。' }
    // Adding at the front keeps the newest feedback first, and the owner is the signed-in user.
    feedbackOf(world).unshift({ id: world.nextId(), userId: user.info.id, issueType, problemDescription, problemImage, createTime, ...reply })
    return { code: 200 }
  },
  myFeedbackList({ world, user, data }) {
    need(data, 'issueType', 'userId')
    // Rows are chosen by the signed-in user's id; the userId in the data must be sent but selects
    // nothing.
    return rows(feedbackOf(world).filter(({ userId, issueType }) => userId === user.info.id && issueType === data.issueType), data)
  },
}
