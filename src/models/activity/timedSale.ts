import type { Fen } from '../common/money'

/** A part of the day, in seconds after local midnight. */
export interface TimeSlot {
  id: number
  startt: number
  endt: number
}

/** A sale to personal buyers in some time slots of the day. */
export interface TimedSale {
  templateName?: string | null
  activityTitle?: string | null
  timeSlots?: TimeSlot[] | null
}

export interface TimedGoods {
  productId: number
  productName: string
  productPicture?: string | null
  /** What is left of `initStock`. */
  stock: number
  initStock: number
  limiting: number
  activityPrice: Fen
  originalPrice: Fen
}

export type SlotState = 'upcoming' | 'running' | 'ended'

export const SLOT_LABELS: Record<SlotState, string> = { upcoming: '即将开始', running: '火热抢购中', ended: '已结束' }

const midnight = (now: number) => new Date(now).setHours(0, 0, 0, 0)

export function secondsOfDay(now: number): number {
  return Math.floor((now - midnight(now)) / 1000)
}

export function slotState({ startt, endt }: TimeSlot, now: number): SlotState {
  if (secondsOfDay(now) < startt)
    return 'upcoming'
  return secondsOfDay(now) < endt ? 'running' : 'ended'
}

/** When the next of these slots starts or ends, in milliseconds; nothing once all have ended. */
export function nextTurn(slots: TimeSlot[], now: number): number | undefined {
  const ahead = slots.flatMap(({ startt, endt }) => [startt, endt]).filter(turn => turn > secondsOfDay(now))
  return ahead.length ? midnight(now) + Math.min(...ahead) * 1000 : undefined
}

/** In whole percent. */
export function soldShare({ stock, initStock }: Pick<TimedGoods, 'stock' | 'initStock'>): number {
  return stock > 0 ? Math.max(0, Math.floor((initStock - stock) * 100 / initStock)) : 100
}
