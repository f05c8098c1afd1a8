import type { ActivityProduct, FlashSaleSlot } from '../goods/activity'
import type { SlotState } from './timedSale'
import { sameCode } from '../common/codes'
import { FlashSaleStatus, RunState } from '../goods/activity'

export const ALL_TYPES = 'all'

export const BUY_LABELS: Record<string, string> = {
  [FlashSaleStatus.Upcoming]: '即将开始',
  [FlashSaleStatus.OnSale]: '立即抢购',
  [FlashSaleStatus.Ended]: '已结束',
  [FlashSaleStatus.SoldOut]: '已抢光',
}

const STATES: Record<string, SlotState> = { [RunState.Upcoming]: 'upcoming', [RunState.Running]: 'running', [RunState.Ended]: 'ended' }

export function periodState(period?: FlashSaleSlot): SlotState | undefined {
  return STATES[String(period?.status)]
}

/** The period that is shown: the running one at first, and again when the one that the buyer has chosen is over. */
export function periodToShow(periods: FlashSaleSlot[], chosenId?: number): FlashSaleSlot | undefined {
  const chosen = periods.find(({ id }) => id === chosenId)
  const running = periods.find(period => periodState(period) === 'running')
  return chosen && periodState(chosen) !== 'ended' ? chosen : running ?? chosen
}

export function goodsOfType<T extends Pick<ActivityProduct, 'firstTypeId'>>(goods: T[], typeId?: number | string): T[] {
  return typeId === undefined || typeId === ALL_TYPES ? goods : goods.filter(({ firstTypeId }) => sameCode(firstTypeId, typeId))
}

/** Whether the activity price still applies to this buyer. */
export function hasSeckillPrice({ activityPriceFlag }: ActivityProduct): boolean {
  return sameCode(activityPriceFlag, 2)
}
