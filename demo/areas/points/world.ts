import type { ParadiseProduct, PrizeRecord } from '../../../src/models/loyalty/points/paradise'
import type { Ask } from '../../answer'
import type { World } from '../../world'
import { sum } from '../../../src/models/common/lists'
import { isSpending, PointsSource } from '../../../src/models/loyalty/points/ledger'
import { ParadiseType } from '../../../src/models/loyalty/points/paradise'
import { found, Refusal } from '../../answer'
import { DAY, dayOf } from '../../clock'
import { part } from '../../part'

interface Entry {
  pointsSource: number
  points: number
  time: number
  rechargeMoney?: number
}

export interface Ticket {
  drawTime: number
  multiple: number
  lotteryType: number
  digits: string
  settled?: boolean
}

/** What the older ledger keeps of one user; every list has the latest first. */
export interface Player {
  entries: Entry[]
  prizes: (PrizeRecord & { paradiseId: number })[]
  tickets: Ticket[]
  pointsWins: PrizeRecord[]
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

export function playerOf({ world, user }: Pick<Ask, 'world' | 'user'>): Player {
  const players = playersOf(world)
  if (!players.has(user.info.userCode))
    players.set(user.info.userCode, newPlayer(world))
  return players.get(user.info.userCode)!
}

export function totalsOf({ entries }: Player) {
  const total = (list: Entry[]) => sum(list, ({ points }) => points)
  const earned = total(entries.filter(entry => !isSpending(entry)))
  return { totalPoints: earned - total(entries.filter(isSpending)), totalIncreasePoints: earned }
}

export function book(world: World, player: Player, entry: Omit<Entry, 'time'>) {
  if (isSpending(entry) && entry.points > totalsOf(player).totalPoints)
    throw new Refusal('积分不足')
  player.entries.unshift({ ...entry, time: world.now() })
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

function newPlayer(world: World): Player {
  const ago = (days: number) => world.now() - days * DAY
  const entries = [
    { pointsSource: PointsSource.SignIn, points: WEEK_POINTS[1], time: ago(1) },
    { pointsSource: PointsSource.SignIn, points: WEEK_POINTS[0], time: ago(2) },
    { pointsSource: PointsSource.Exchange, points: 300, time: ago(3) },
    { pointsSource: PointsSource.Purchase, points: 790, rechargeMoney: 1000, time: ago(4) },
    { pointsSource: PointsSource.Order, points: 775, time: ago(5) },
  ]
  return { entries, prizes: [], tickets: [], pointsWins: [] }
}
