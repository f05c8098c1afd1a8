/*
 * Answers the member points requests: balance, daily sign-in, gifts and exchange for coupons.
 * Everything rests on the buyer's ledger, and book adds each gain or spending to it. Streaks are
 * not stored but worked out from the sign-in entries, so those entries must stay in the ledger.
 * Gifts and coupons are looked up in the same filtered lists that the buyer is shown.
 */
import type { Answers, Ask } from '../../answer'
import dayjs from 'dayjs'
import { Role } from '../../../src/models/account/role'
import { CouponSource } from '../../../src/models/coupon/coupon'
import { MemberPointsSource } from '../../../src/models/member/memberPoints'
import { found, need, paged, Refusal } from '../../answer'
import { DAY, dayOf } from '../../clock'
import { couponsOf, heldBy, issue, validity } from '../coupon/world'
import { book, ledgerOf, totalOf } from './world'

const GIFTS = [
  { id: 1, giftName: '相伴一周年礼包', points: 100 },
  { id: 2, giftName: '平台周年感恩礼包', points: 30 },
]

export const points: Answers = {
  findTotalPoints: ({ world, buyer }) => totalOf(ledgerOf(world, buyer)),
  findPageListToFront: ({ world, buyer, data }) => paged(ledgerOf(world, buyer).entries, data),

  getWeekPoints(ask) {
    const now = ask.world.now()
    // dayjs counts Sunday as 0; here the week runs from Monday as 1 to Sunday as 7.
    const today = dayjs(now).day() || 7
    // Before today's sign-in the streak up to yesterday still counts, so it doesn't drop to 0
    // overnight.
    const streak = streakUntil(ask, now) || streakUntil(ask, now - DAY)
    const weekDayList = [1, 2, 3, 4, 5, 6, 7].map((weekDay) => {
      const signed = signInOn(ask, now + (weekDay - today) * DAY)
      // Today and later days assume signing in daily from now on. With a streak of 2 up to
      // yesterday and today being 3, day 3 is the third in a row and shows 1 point, and day 7 is
      // the seventh and shows 1.5. Past days without a sign-in show the basic 0.5.
      const inARow = weekDay < today ? 1 : streakUntil(ask, now - DAY) + 1 + weekDay - today
      return { weekDay, isSign: signed ? 1 : 0, points: signed?.points ?? rewardOf(inARow) }
    })
    return { continuityCount: streak, weekDayList }
  },
  memberPointsSource(ask) {
    const { world, buyer, data } = ask
    need(data, 'roleCode', 'pointsSource')
    if (signInOn(ask, world.now()))
      throw new Refusal('今日已签到')
    // The streak is taken up to yesterday plus one, because today's entry is booked only
    // afterwards.
    const reward = rewardOf(streakUntil(ask, world.now() - DAY) + 1)
    book(world, buyer, MemberPointsSource.SignIn, reward)
    return reward
  },

  findNewest: () => ({ points: 20, memberDay: '每月8日' }),

  findListToFront: giftsFor,
  giftExchangePoints(ask) {
    const { world, buyer, data } = ask
    const gift = found(giftsFor(ask).find(({ id }) => id === Number(data.id)), '礼包已领取')
    // Marking the gift as taken removes it from giftsFor, so a second request finds nothing.
    ledgerOf(world, buyer).takenGifts.add(gift.id)
    book(world, buyer, MemberPointsSource.Anniversary, gift.points)
    return true
  },

  findMemberCouListByRoleCode: ask => offersFor(ask).map(({ offer, cost }) => ({ ...offer, ...validity(ask.world.now()), points: cost })),
  pointsExchangeCoupons(ask) {
    const { world, buyer, data } = ask
    const { offer, cost } = found(offersFor(ask).find(each => each.offer.id === data.couponsId), '优惠券不存在')
    // The balance is checked before booking, so an exchange can't take it below zero; a cost equal
    // to the balance is allowed.
    if (totalOf(ledgerOf(world, buyer)) < cost)
      throw new Refusal('积分不足')
    book(world, buyer, MemberPointsSource.Coupon, -cost)
    heldBy(world, buyer).push(issue(world, offer))
    return true
  },
}

function signInOn({ world, buyer }: Ask, time: number) {
  return ledgerOf(world, buyer).entries.find(({ pointsSource, dataDate }) => pointsSource === MemberPointsSource.SignIn && dayOf(dataDate) === dayOf(time))
}

/**
 * Walks back day by day and stops at the first one without a sign-in.
 */
function streakUntil(ask: Ask, time: number): number {
  return signInOn(ask, time) ? 1 + streakUntil(ask, time - DAY) : 0
}

/**
 * Rewards repeat every seven days: days 3, 10 and 17 give 1 point, days 7 and 14 give 1.5, others
 * 0.5.
 */
function rewardOf(daysInARow: number): number {
  return { 3: 1, 0: 1.5 }[daysInARow % 7] ?? 0.5
}

function giftsFor({ world, buyer }: Ask) {
  return GIFTS.filter(({ id }) => !ledgerOf(world, buyer).takenGifts.has(id))
}

/** A yuan off costs ten points. */
function offersFor({ world, buyer }: Ask) {
  const source = buyer.roleCode === Role.Personal ? CouponSource.PointsMall : CouponSource.Platform
  return couponsOf(world).offers.filter(({ couponsSource, price, discount }) => couponsSource === source && price && !discount).slice(0, 4).map(offer => ({ offer, cost: offer.price / 10 }))
}
