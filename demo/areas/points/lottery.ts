/*
 * Sells lottery tickets and pays them out. Results are never stored: `resultAt` derives them from
 * the draw time alone, so the results shown and those used for the payout agree. Nothing here runs
 * at the draw itself; `settled` catches up when the user asks for winnings or tickets.
 */
import type { Answers, Ask } from '../../answer'
import { PointsSource } from '../../../src/models/loyalty/points/ledger'
import { LotteryType, multiples, nextDraw } from '../../../src/models/loyalty/points/lottery'
import { ParadiseType } from '../../../src/models/loyalty/points/paradise'
import { found, need } from '../../answer'
import { DAY, HOUR, timeText } from '../../clock'
import { drawGoods } from './games'
import { book, luckOf, paradiseOf, playerOf, playersOf } from './world'

/** Points for three, two and one right digits. */
const REWARDS = [5000, 500, 50]
/** How many others take part in every draw. */
const REGULARS = 128

/**
 * Keeps the last three digits, filled up with zeros: 7 becomes 0-0-7 and 1234.9 becomes 2-3-4.
 */
const digitsOf = (number: number) => [...String(Math.floor(number) % 1000).padStart(3, '0')].join('-')
const resultAt = (drawTime: number) => digitsOf(drawTime / HOUR * 379)

/** Pays out the user's tickets whose draw is over. */
function settled(ask: Ask) {
  const { world } = ask
  const player = playerOf(ask)
  for (const ticket of player.tickets.filter(({ settled, drawTime }) => !settled && drawTime <= world.now())) {
    // Set for losing tickets too, so each ticket is looked at once and never paid twice.
    ticket.settled = true
    const drawn = resultAt(ticket.drawTime).split('-')
    // Compares place by place and counts the wrong digits. 1-2-3 against a drawn 1-5-3 has one
    // wrong, so level 2 and 500 points times the multiple; three wrong give level 4, which is past
    // REWARDS.
    const winningLevel = 1 + ticket.digits.split('-').filter((digit, n) => digit !== drawn[n]).length
    if (winningLevel > REWARDS.length)
      continue
    if (ticket.lotteryType === LotteryType.Goods) {
      // The multiple plays no part here: the ticket gets one draw among the lottery's goods, and
      // the level is only kept with the prize.
      drawGoods(ask, ParadiseType.Lottery, winningLevel)
      continue
    }
    const rewardPoints = REWARDS[winningLevel - 1] * ticket.multiple
    player.pointsWins.unshift({ id: world.nextId(), rewardPoints, winningLevel, productId: undefined, state: undefined })
    // The points centre has no name for winnings.
    book(ask, PointsSource.Order, rewardPoints)
  }
  return player
}

export const lottery: Answers = {
  findCurrentPeriodRewardResult: () => ({ firstRewardResult: REWARDS[0], secondRewardResult: REWARDS[1], thirdRewardResult: REWARDS[2] }),
  points_lottery_result: ask => settled(ask).pointsWins,

  findCurrentOnlineLotteryTicketCount({ world }) {
    // Counts players and not tickets: someone with several open tickets adds one to the 128.
    return REGULARS + [...playersOf(world).values()].filter(({ tickets }) => tickets.some(({ drawTime }) => drawTime > world.now())).length
  },

  getLotteryResultsToFront({ world }) {
    // Starts a day back and steps on from that draw to the next, so the earlier result comes
    // first.
    const earlier = nextDraw(world.now() - DAY).time
    return [earlier, nextDraw(earlier).time].map(resultAt).join()
  },

  findLotteryTicketListByUserCode(ask) {
    need(ask.data, 'userCode')
    // The digits are held back until the ticket is settled, which the call just before has done
    // for each draw that is over.
    return settled(ask).tickets.map(({ drawTime, multiple, digits, settled }) => ({ lotteryTime: timeText(drawTime), multiple, lotteryResults: settled ? digits : undefined }))
  },

  addLotteryTicket(ask) {
    const { world, data } = ask
    need(data, 'roleCode', 'userCode', 'lotteryType')
    const { value: multiple } = found(multiples.find(({ value }) => value === data.multiple), '倍数不正确')
    const player = playerOf(ask)
    // The stake grows with the multiple: at 20 points, a multiple of 2 costs 40.
    book(ask, PointsSource.Lottery, paradiseOf(data.pointsParadiseId).points * multiple)
    // A roll below 100 times 10 covers 000 to 999: 4.27 becomes 42.7 and then 0-4-2.
    player.tickets.unshift({ drawTime: nextDraw(world.now()).time, multiple, lotteryType: data.lotteryType, digits: digitsOf(luckOf(world).roll() * 10) })
    return true
  },
}
