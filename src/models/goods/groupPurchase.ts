import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'
import { last } from '../common/lists'

/** Goods that get cheaper the more people buy them together. */
export interface GroupOffer {
  id: number
  /** Milliseconds since the epoch. */
  endTime: number
  groupPeople: number
  currentPeople: number
  purchaseStages?: { id: number, stageStartPeople: number, stageEndPeople: number, stagePrice: Fen }[] | null
  purchaseProductList?: { productId?: number | null, productName?: string | null, productPicture?: string | null, truePrice?: Fen }[] | null
  /** 1: this buyer has joined. */
  isPartIn?: number | null
  /** 1: ended. */
  type?: number | null
}

/** The price of the stage that the group is in; the last one's when it has outgrown them all. */
export function groupPrice({ purchaseStages, currentPeople }: GroupOffer): Fen {
  const stage = purchaseStages?.find(({ stageEndPeople }) => stageEndPeople > currentPeople) ?? last(purchaseStages)
  return stage?.stagePrice
}

/** How full the group is, in whole percent. */
export function groupShare({ currentPeople, groupPeople }: GroupOffer): number {
  return Math.min(100, Math.floor(currentPeople / groupPeople * 100)) || 0
}

/** Whether the group still takes buyers, and its remaining time is shown. */
export function isGathering({ type, currentPeople, groupPeople }: GroupOffer): boolean {
  return !sameCode(type, 1) && currentPeople < groupPeople
}

export function groupState({ isPartIn, type, currentPeople, groupPeople }: GroupOffer): 'joined' | 'ended' | 'full' | 'open' {
  if (sameCode(isPartIn, 1))
    return 'joined'
  if (sameCode(type, 1))
    return 'ended'
  return currentPeople < groupPeople ? 'open' : 'full'
}
