import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { priceValue, yuanText } from '../../common/money'

/** Any other type is a lottery too. The id of a game equals its type. */
export const ParadiseType = { Exchange: 1, Wheel: 2, BlindBox: 3, Lottery: 4 } as const
export const PrizeState = { Won: 1, Claimed: 2, Completed: 3 } as const
/** The `successCode` of a claim by a user without an address. */
export const NO_ADDRESS = '500'

/** An entry of the points centre. */
export interface PointsParadise {
  id: Code
  paradiseType: Code
  name?: string | null
  labelDes?: string | null
  logUrl?: string | null
  /** What one go costs. */
  points?: number | null
}

/** Goods that a paradise exchanges or raffles. */
export interface ParadiseProduct {
  productId: Code
  productName: string
  picUrl?: string | null
  /** In the exchange what is paid besides the points; in a game what the prize is worth. */
  minPrice?: Fen
  exchangePoints?: number | null
  /** How rare it is in the blind box. */
  productType?: Code | null
  winningRatioMin?: number | null
  winningRatioMax?: number | null
}

/** A go at the wheel or the blind box. */
export interface GoodsDraw {
  /** True when goods were won. */
  flag?: boolean | null
  productId?: Code | null
  productName?: string | null
  picUrl?: string | null
  msg?: string | null
}

export interface PrizeRecord {
  id: Code
  productId?: Code | null
  productName?: string | null
  picUrl?: string | null
  rewardPoints?: number | null
  winningLevel?: number | null
  minPrice?: Fen
  state?: Code | null
}

const COMMON = { label: '普通款', background: '#D2FFE6', color: '#07B855' }
const RARITIES: Partial<Record<number, typeof COMMON>> = {
  1: { label: '稀世款', background: '#FFE0FF', color: '#410D8A' },
  2: { label: '珍奇款', background: '#FFF3D7', color: '#FFB200' },
  3: { label: '卓越款', background: '#FFDED3', color: '#FF531D' },
}

export const isExchange = ({ paradiseType }: PointsParadise) => sameCode(paradiseType, ParadiseType.Exchange)

/** The wins of the lottery come from two calls, those of the other games from one. */
export const hasLotteryWins = (paradiseId?: Code) => !sameCode(paradiseId, ParadiseType.Wheel) && !sameCode(paradiseId, ParadiseType.BlindBox)

export const rarityOf = ({ productType }: ParadiseProduct) => RARITIES[Number(productType)] ?? COMMON

/** In percent. */
export function chanceOf({ winningRatioMin, winningRatioMax }: ParadiseProduct): number {
  return Number(((winningRatioMax ?? 0) - (winningRatioMin ?? 0)).toFixed(6))
}

export function marketPrice({ minPrice }: ParadiseProduct): string {
  return priceValue(minPrice) ? yuanText(priceValue(minPrice)) : ' - '
}
