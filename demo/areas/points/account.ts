/*
 * Serves the points account: balance, movements, weekly sign-in, gifts to other users and the
 * raffle. Accounts are found by user code, and changes go through `move`, with a positive amount
 * to add and a negative one to spend. The kind stored with a movement is also what the list
 * filters by and what sign-ins are recognized by, so the names written here must stay equal to
 * those in SOURCES.
 */
import type { Answers, Ask } from '../../answer'
import dayjs from 'dayjs'
import { RAFFLE_SOURCE, SIGNED } from '../../../src/models/loyalty/points/account'
import { need, paged, Refusal } from '../../answer'
import { dayOf } from '../../clock'
import { MIN_POINTS, move, pointsOf } from '../payment/accounts'
import { luckOf, streakOf, WEEK_POINTS } from './world'

/** The kinds of movements, by their `sourceType`. */
const SOURCES: Record<string, string> = {
  101: '签到',
  [RAFFLE_SOURCE]: '积分抽奖',
  103: '下单奖励',
  104: '评价奖励',
  105: '消费',
  106: '退款',
  107: '积分赠送',
  108: '充值',
  109: '积分换商品',
  110: '大转盘',
  111: '开盲盒',
  112: '积分乐',
}

const DRAW_COSTS = 20
/** A roll from 0 to 100 wins the first prize whose `upTo` is above it; above the last one nothing is won. */
const PRIZES = [
  { id: 1, name: '200积分', points: 200, upTo: 3 },
  { id: 2, name: '50积分', points: 50, upTo: 15 },
  { id: 3, name: '下次好运', points: 0, upTo: 30 },
  { id: 4, name: '20积分', points: 20, upTo: 55 },
  { id: 5, name: '10积分', points: 10, upTo: 85 },
]

const RULES = `<h3>如何获取积分</h3><p>1. 每天签到可得5至50积分。</p><p>2. 下单和评价订单都可获得积分。</p><p>3. 参与积分抽奖，或接受好友赠送。</p>
<h3>如何使用积分</h3><p>1. 满${MIN_POINTS}积分即可在下单时抵扣货款，订单取消后退回。</p><p>2. 每次抽奖消耗${DRAW_COSTS}积分。</p>`

const own = ({ world, user }: Ask) => pointsOf(world, user.info.userCode)
const signInTimes = (ask: Ask) => own(ask).movements.filter(({ kind }) => kind === '签到').map(({ createTime }) => createTime)
/** Monday is 0. */
const weekday = (time: number) => (dayjs(time).day() + 6) % 7

export const rules: Answers = {
  getRichText: ({ data }) => ({ richText: data.name === 'points' ? RULES : undefined }),
}

export const account: Answers = {
  getPointsAccount(ask) {
    const { balance, status } = own(ask)
    // Each source becomes an object of its own, such as { 101: '签到' }.
    return { totalPoints: balance, minUsePoints: MIN_POINTS, status, sourceTypeDescList: Object.entries(SOURCES).map(([code, name]) => ({ [code]: name })) }
  },

  findPointsPageList(ask) {
    const { yearMonth = '', sourceType } = ask.data.search ?? {}
    // A missing `yearMonth` becomes an empty text, which every day starts with, so it filters
    // nothing. An unknown `sourceType` maps to undefined and lets no movement through.
    const movements = own(ask).movements.filter(({ kind, createTime }) => dayOf(createTime).startsWith(yearMonth) && (!sourceType || kind === SOURCES[sourceType]))
    return paged(movements.map(({ id, kind, amount, balance, createTime }) => ({ id, sourceTypeDesc: kind, points: amount, balance, createTime })), ask.data)
  },

  pointsHome(ask) {
    const now = ask.world.now()
    const times = signInTimes(ask)
    const { length, today } = streakOf(ask.world, times)
    const weekSignRecordList = WEEK_POINTS.map((points, n) => {
      // Counts from this week's Monday: on a Wednesday `weekday` is 2, so n = 0 is two days back
      // and n = 6 is the Sunday four days ahead.
      const day = dayOf(dayjs(now).add(n - weekday(now), 'day').valueOf())
      return { id: n + 1, points, signDate: times.map(dayOf).includes(day) ? day : undefined }
    })
    return { totalPoints: own(ask).balance, signDays: length, todaySingStatus: today ? SIGNED : '1', weekSignRecordList }
  },

  pointsSign(ask) {
    // The movement booked below is itself the record of the sign-in, so it makes this check refuse
    // a second one on the same day.
    if (streakOf(ask.world, signInTimes(ask)).today)
      throw new Refusal('今日已签到')
    // Goes by the weekday and not by the streak: Monday gives 5 points and Sunday 50.
    const points = WEEK_POINTS[weekday(ask.world.now())]
    move(ask.world, own(ask), { kind: '签到', amount: points })
    return { points }
  },

  transferPoints(ask) {
    const { world, data } = ask
    need(data, 'phone', 'points')
    const receiver = world.users.find(({ info }) => info.mobile === data.phone)
    if (!receiver)
      return { points: 0, desc: '接收人不是平台用户' }
    // The negated form also turns down a word or NaN, because comparing those with a number is
    // false.
    if (!(data.points > 0 && data.points <= own(ask).balance))
      return { points: 0, desc: '积分不足' }
    // A gift of 30 is booked as -30 here and +30 at the receiver, so the sum of both accounts
    // stays the same.
    move(world, own(ask), { kind: '积分赠送', amount: -data.points })
    move(world, pointsOf(world, receiver.info.userCode), { kind: '积分赠送', amount: data.points })
    return { points: data.points, desc: undefined }
  },

  getPointPrizeList: () => ({ prizeList: PRIZES.map(({ id, name, points }) => ({ id, name, points })), luckyDrawPoints: DRAW_COSTS }),

  getLuckyDraw(ask) {
    const { world } = ask
    // The price is booked before the roll, so a draw without a prize costs it too. A prize is a
    // second movement: winning 50 leaves 30 more than before.
    move(world, own(ask), { kind: SOURCES[RAFFLE_SOURCE], amount: -DRAW_COSTS })
    const roll = luckOf(world).roll()
    // Takes the first match, so PRIZES must stay sorted by `upTo`. A roll of 20 is past 3 and 15
    // but below 30 and wins the third prize; from 85 up there is none.
    const prize = PRIZES.find(({ upTo }) => roll < upTo)
    // The third prize has 0 points: it is returned as a prize but books no movement.
    if (prize?.points)
      move(world, own(ask), { kind: SOURCES[RAFFLE_SOURCE], amount: prize.points })
    return prize && { prizeId: prize.id, prizeName: prize.name, points: prize.points }
  },
}
