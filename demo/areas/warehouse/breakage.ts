import type { BreakageReport } from '../../../src/models/warehouse/breakage'
import type { Answers } from '../../answer'
import type { World } from '../../world'
import type { Goods } from '../goods/world'
import { canWithdraw, HandleWay, ReportState, TakeState } from '../../../src/models/warehouse/breakage'
import { blanks, found, need, pagedList, Refusal } from '../../answer'
import { DAY, dayOf, HOUR, isWithin } from '../../clock'
import { part } from '../../part'
import { holdingOf, holdingsOf, needStaff, productFields, putAway, takeOut } from './world'

type Report = BreakageReport & { productId: number, damageAmount: number, sendTime: number }

const HANDLING_TYPES = [{ key: '退回供应商', value: '1' }, { key: '平台报废', value: '2' }]
const REVIEWER = { checkUser: 'zhouli', checkUserName: '周丽' }

const STORIES: Partial<Report>[] = [
  { damageReason: '到货时外箱压坏' },
  { damageReason: '冷柜断电，已不新鲜', state: ReportState.Passed, takeState: TakeState.Taken, disposeScheme: '情况属实，同意报损', processMode: '退回供应商', ...REVIEWER },
  { damageReason: '存放过久，叶片发黄', state: ReportState.Refused, handleWay: HandleWay.Destroyed, disposeScheme: '照片看不清，请重新提交', ...REVIEWER },
  { damageReason: '数量点错了', state: ReportState.Withdrawn },
]

/** The latest first. */
const reportsOf = part(world => STORIES.map((story, n) => {
  const { goods } = holdingsOf(world).at(-1 - n)!
  const sendTime = world.now() - (n + 1) * DAY
  return newReport(world, goods, { damageAmount: n + 2, imgUrl: JSON.stringify([goods.picUrl]), sendTime, checkTime: story.checkUser ? sendTime + HOUR : undefined, ...story })
}))

export const breakage: Answers = {
  selfDepositRefuseRetreat({ data }) {
    need(data, 'productId')
    return HANDLING_TYPES
  },
  productSendDamage_pageList(ask) {
    needStaff(ask)
    const { keyWord = '', state = '', startTime, endTime } = ask.data
    const fitting = reportsOf(ask.world)
      .filter(report => (state === '' || report.state === state) && isWithin(report.sendTime, startTime, endTime))
      .filter(({ productName, barCode }) => `${productName} ${barCode}`.includes(keyWord))
    return pagedList(fitting, ask.data)
  },
  newAddBeforeFind(ask) {
    needStaff(ask)
    const { world, data } = ask
    return reportsOf(world).filter(({ productId, sendTime, state }) => productId === data.productId && dayOf(sendTime) === dayOf(world.now()) && state !== ReportState.Withdrawn)
  },
  productSendDamage_newAdd(ask) {
    needStaff(ask)
    const { world, data, user } = ask
    need(data, 'productId', 'handleWay', 'damageAmount', 'damageReason', 'imgUrl', 'roleCode')
    const { handleWay, damageAmount, damageReason, imgUrl, productRemoval } = data
    const holding = holdingOf(world, data.productId)
    takeOut(holding, damageAmount)
    const processMode = HANDLING_TYPES.find(({ value }) => value === productRemoval)?.key
    reportsOf(world).unshift(newReport(world, holding.goods, { handleWay, damageAmount, damageReason, processMode, imgUrl: JSON.stringify(imgUrl), sendUserName: user.info.realname }))
    return true
  },
  productSendDamage_revocation({ world, data, user }) {
    const report = found(reportsOf(world).find(({ id }) => id === Number(data.id) && user.warehouseCode))
    if (!canWithdraw(report))
      throw new Refusal('该报损不能撤回')
    report.state = ReportState.Withdrawn
    putAway(world, holdingOf(world, report.productId).goods, report.damageAmount)
    return true
  },
}

function newReport(world: World, goods: Goods, told: Partial<Report> & Pick<Report, 'damageAmount'>): Report {
  return {
    ...blanks<BreakageReport>('disposeScheme', 'processMode', 'checkUser', 'checkUserName', 'checkTime'),
    ...productFields(goods),
    ...{ id: world.nextId(), productPic: goods.picUrl, sendUserName: '钱勇', sendTime: world.now() },
    ...{ state: ReportState.Pending, takeState: TakeState.Waiting, handleWay: HandleWay.TakenBack },
    ...told,
  }
}
