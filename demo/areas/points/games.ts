/*
 * Runs the games that give goods for points. A turn on the wheel or a blind box books its price
 * and then draws; a won product goes to the front of the player's prizes as Won, until `editState`
 * gives it another state. The lottery shares `drawGoods`, but books its stake itself and passes a
 * winning level.
 */
import type { Answers, Ask } from '../../answer'
import { PointsSource } from '../../../src/models/loyalty/points/ledger'
import { NO_ADDRESS, ParadiseType, PrizeState } from '../../../src/models/loyalty/points/paradise'
import { found, need, Refusal } from '../../answer'
import { book, goodsOf, luckOf, paradiseOf, PARADISES, playerOf } from './world'

/** Draws among the goods of a paradise; what is won waits to be claimed. */
export function drawGoods(ask: Ask, paradiseId: number, winningLevel?: number) {
  const { world } = ask
  const roll = luckOf(world).roll()
  // The range ends must rise, as the first one above the roll wins. On the wheel they are 10, 25,
  // 45 and 65: a roll of 30 wins the third product, and 65 or more wins nothing.
  const product = goodsOf(world, paradiseId).find(({ winningRatioMax }) => roll < winningRatioMax!)
  if (!product)
    return undefined
  const { productId, productName, picUrl, minPrice } = product
  playerOf(ask).prizes.unshift({ id: world.nextId(), paradiseId, productId, productName, picUrl, minPrice, winningLevel, rewardPoints: undefined, state: PrizeState.Won })
  return { productId, productName, picUrl }
}

export const games: Answers = {
  findListToFront1: () => PARADISES.map(({ icon, ...paradise }) => ({ ...paradise, paradiseType: paradise.id, logUrl: `pictures/${icon}.svg` })),
  findListByPointsParadiseId1: ({ world, data }) => goodsOf(world, Number(data.pointsParadiseId)),
  findRewardInfoByUserCode: ask => playerOf(ask).prizes.filter(({ paradiseId }) => paradiseId === Number(ask.data.pointsParadiseId)),

  clickBigWheelOrBlindBox(ask) {
    need(ask.data, 'pointsParadiseId', 'paradiseType', 'roleCode')
    const { id, points } = paradiseOf(ask.data.pointsParadiseId)
    if (id !== Number(ask.data.paradiseType))
      throw new Refusal('活动类型不正确')
    // Booked before the draw, so a turn that wins nothing is paid for as well.
    book(ask, id === ParadiseType.Wheel ? PointsSource.Wheel : PointsSource.BlindBox, points)
    const prize = drawGoods(ask, id)
    return prize ? { flag: true, ...prize, msg: undefined } : { flag: false, productId: undefined, msg: '很遗憾，未中奖' }
  },

  editState(ask) {
    const { world, data, user } = ask
    need(data, 'id', 'state')
    // Looks only for prizes still in the Won state, so one that has moved on can't be claimed
    // again.
    const prize = found(playerOf(ask).prizes.find(({ id, state }) => id === Number(data.id) && state === PrizeState.Won), '奖品已领取')
    // Returns before the state changes, so the prize can still be claimed once the user has an
    // address.
    if (!world.addresses.get(user.info.userCode)?.length)
      return { successCode: NO_ADDRESS }
    prize.state = Number(data.state)
    return { successCode: '200' }
  },
}
