/*
 * Answers the points centre: totals, bills by source, sign-in and buying points. It keeps no state
 * of its own: it reads movements through `entriesOf` and `totalsOf` and writes them through
 * `book`, which picks the sign by the source.
 */
import type { Answers, Ask } from '../../answer'
import { PointsSource } from '../../../src/models/loyalty/points/ledger'
import { LOYALTY_PAY_STYLE } from '../../../src/models/order/payment'
import { need, paged, Refusal } from '../../answer'
import { timeText } from '../../clock'
import { prepay } from '../payment/cashier'
import { book, entriesOf, streakOf, totalsOf, WEEK_POINTS } from './world'

/** Points per yuan. */
const RATE = 79

function signIns(ask: Ask) {
  return streakOf(ask.world, entriesOf(ask).filter(({ pointsSource }) => pointsSource === PointsSource.SignIn).map(({ time }) => time))
}

function totals(ask: Ask) {
  need(ask.data, 'userCode')
  return totalsOf(ask)
}

function bill(ask: Ask, source?: number) {
  need(ask.data.search, 'userCode', 'dataDate')
  // The money paid isn't in the entry, so it is worked back from the points: 790 points / 79 * 100
  // = 1000 cents.
  const records = entriesOf(ask).map(({ time, ...entry }) => ({
    ...entry,
    rechargeMoney: entry.pointsSource === PointsSource.Purchase ? Math.round(entry.points / RATE * 100) : undefined,
    dataDate: timeText(time),
  }))
  // The date is matched as the start of the time text. Without a `source` all kinds pass.
  return paged(records.filter(({ dataDate, pointsSource }) => dataDate.startsWith(ask.data.search.dataDate) && (!source || pointsSource === source)), ask.data)
}

export const ledger: Answers = {
  findInfoByUserCode1: totals,
  findSumCountJsonResult: totals,
  points_detail: ask => bill(ask),
  points_recharge: ask => bill(ask, PointsSource.Purchase),
  findPointsBookProductList: ask => bill(ask, PointsSource.Exchange),
  getWeekPoints1: ask => ({ memberWeekPoints: WEEK_POINTS.join(), continueSign: signIns(ask).length }),

  signPointsSource1(ask) {
    need(ask.data, 'pointsSource', 'userCode')
    const { length, today } = signIns(ask)
    if (today)
      throw new Refusal('今日已签到')
    // Today isn't signed yet, so `length` counts the days up to yesterday: 0 gives 5 points, and 6
    // or more stay at the last entry, 50.
    book(ask, PointsSource.SignIn, WEEK_POINTS[Math.min(length, WEEK_POINTS.length - 1)])
    return true
  },

  getPointsRechargeExchange: () => RATE,
  userPointsRecharge(ask) {
    const { world, data } = ask
    need(data, 'waitPayPrice', 'appCode')
    const amount = Number(data.waitPayPrice)
    // Handed to `prepay` as a callback, so points aren't booked when the payment is only prepared.
    // Parts of a point are dropped: 150 cents give 118.5, booked as 118.
    const onPaid = () => book(ask, PointsSource.Purchase, Math.floor(amount * RATE / 100))
    return prepay(world, data, { amount, subject: 'points', onPaid }, LOYALTY_PAY_STYLE.interfaceType)
  },
}
