import type { ParadiseProduct, PrizeRecord } from '../../../src/models/loyalty/points/paradise'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import { sum } from '../../../src/models/common/lists'
import { isSpending, PointsSource } from '../../../src/models/loyalty/points/ledger'
import { ParadiseType } from '../../../src/models/loyalty/points/paradise'
import { found } from '../../answer'
import { DAY, dayOf } from '../../clock'
import { part } from '../../part'
import { move, pointsOf } from '../payment/accounts'

type PointsUser = Pick<Ask, 'world' | 'user'>

export interface Ticket {
  drawTime: number
  multiple: number
  lotteryType: number
  digits: string
  settled?: boolean
}

/** What one user has won and staked; every list has the latest first. */
export interface Player {
  prizes: (PrizeRecord & { paradiseId: number })[]
  tickets: Ticket[]
  pointsWins: PrizeRecord[]
}

/** What the points centre and its games call the movements of the user's account. */
const KINDS: Record<number, string> = {
  [PointsSource.SignIn]: '签到',
  [PointsSource.Purchase]: '充值',
  [PointsSource.Order]: '下单奖励',
  [PointsSource.Exchange]: '积分换商品',
  [PointsSource.Wheel]: '大转盘',
  [PointsSource.BlindBox]: '开盲盒',
  [PointsSource.Lottery]: '积分乐',
}

export const WEEK_POINTS = [5, 10, 15, 20, 25, 30, 50]

export const PARADISES = [
  { id: ParadiseType.Exchange, name: '积分兑换', labelDes: '积分当钱花', icon: 'shopping-bags', points: 0 },
  { id: ParadiseType.Wheel, name: '幸运大转盘', labelDes: '50积分转一次，新鲜好菜带回家', icon: 'ferris-wheel', points: 50 },
  { id: ParadiseType.BlindBox, name: '开盲盒', labelDes: '100积分开一盒，盒盒有惊喜', icon: 'wrapped-gift', points: 100 },
  { id: ParadiseType.Lottery, name: '积分乐', labelDes: '每天14点、21点开奖', icon: 'admission-tickets', points: 20 },
]

/** Where the winning ranges of a paradise's goods end, in percent. */
const RANGES: Record<number, number[]> = {
  [ParadiseType.Exchange]: [0, 0, 0, 0, 0, 0],
  [ParadiseType.Wheel]: [10, 25, 45, 65],
  [ParadiseType.BlindBox]: [5, 20, 50, 100],
  [ParadiseType.Lottery]: [50, 100],
}

/** Tests load the dice: `luckOf(world).roll = () => 0`. */
export const luckOf = part(() => ({ roll: () => Math.random() * 100 }))

export const playersOf = part(() => new Map<string, Player>())

export function playerOf({ world, user }: PointsUser): Player {
  const players = playersOf(world)
  if (!players.has(user.info.userCode))
    players.set(user.info.userCode, { prizes: [], tickets: [], pointsWins: [] })
  return players.get(user.info.userCode)!
}

export function totalsOf({ world, user }: PointsUser) {
  const { balance, movements } = pointsOf(world, user.info.userCode)
  return { totalPoints: balance, totalIncreasePoints: sum(movements, ({ amount }) => Math.max(amount, 0)) }
}

/** The user's movements. Those that the points centre has no name for count as earned by orders, or spent on goods. */
export function entriesOf({ world, user }: PointsUser) {
  return pointsOf(world, user.info.userCode).movements.map(({ kind, amount, createTime }) => {
    const named = Object.keys(KINDS).find(source => KINDS[Number(source)] === kind)
    return { pointsSource: Number(named ?? (amount > 0 ? PointsSource.Order : PointsSource.Exchange)), points: Math.abs(amount), time: createTime }
  })
}

export function book({ world, user }: PointsUser, pointsSource: number, points: number) {
  move(world, pointsOf(world, user.info.userCode), { kind: KINDS[pointsSource], amount: isSpending({ pointsSource }) ? -points : points })
}

/** How many days in a row the user has signed in, up to today or, before today's sign-in, up to yesterday. */
export function streakOf(world: World, times: number[]) {
  const days = new Set(times.map(dayOf))
  const today = days.has(dayOf(world.now()))
  let length = 0
  while (days.has(dayOf(world.now() - (length + (today ? 0 : 1)) * DAY)))
    length++
  return { length, today }
}

export const paradiseOf = (id: unknown) => found(PARADISES.find(paradise => paradise.id === Number(id)), '活动不存在')

export function goodsOf({ goods }: World, paradiseId: number): ParadiseProduct[] {
  const exchanged = paradiseId === ParadiseType.Exchange
  return (RANGES[paradiseId] ?? []).map((winningRatioMax, n, ends) => {
    const { id, productName, picUrl, minPrice } = goods[(paradiseId * 3 + n * 17) % goods.length]
    const price = exchanged ? { exchangePoints: 200 + n * 100, minPrice: n % 2 * 190 } : { exchangePoints: undefined, minPrice }
    return { productId: id, productName, picUrl, ...price, productType: n + 1, winningRatioMin: ends[n - 1] ?? 0, winningRatioMax }
  })
}
