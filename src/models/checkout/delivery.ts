import dayjs from 'dayjs'
import { getTime, getWeek } from '../common/dates'
import { parseDeliveryText } from '../order/deliveryText'

const DAY = 'YYYY-MM-DD'
const HOUR = 3600
/** Today's delivery windows close this many seconds before their end. */
const LAST_CALL = 1800

/** A delivery window, in seconds after midnight. */
export interface TimeWindow {
  startTime: number
  endTime: number
}

/** How many days ahead a role can order, and the delivery windows of each day. */
export interface SendTimes {
  dayNum?: number | null
  timeList?: TimeWindow[] | null
}

/** When an order is delivered, in the form that calls take. */
export interface DeliverySlot {
  deliveryDate: string
  beginTime: number
  endTime: number
}

/** Instant delivery from a nearby storage, for personal buyers. */
export interface InstantOffer {
  isHaveFee?: string | null
  /** Minutes. */
  deliveryTime?: number | null
  deliveryFee?: number | null
  storageCode?: string | null
  /** From this order amount on, delivery is free. */
  storageFullMoney?: number | null
}

/** From which amount on delivery is free: in the home area, and elsewhere. */
export interface FreeDeliverySet {
  defaultAreaCode?: string | null
  areaCode?: string | null
  deliveryFeeBigBookPrice?: number | null
  cqdeliveryFeeFeeBigBookPrice?: number | null
}

export function freeDeliveryFrom(set: FreeDeliverySet): number {
  const atHome = String(set.defaultAreaCode) === String(set.areaCode)
  return Number(atHome ? set.deliveryFeeBigBookPrice : set.cqdeliveryFeeFeeBigBookPrice) || 0
}

export function isOffered(offer?: InstantOffer): offer is InstantOffer {
  return offer?.isHaveFee === 'yes' && Number(offer.deliveryTime) > 0
}

/** The days to choose from. Only shops and enterprises are served on the same day. */
export function deliveryDays(dayNum: number, { personal, nextDayGoods }: { personal: boolean, nextDayGoods: boolean }, now: number): string[] {
  const first = nextDayGoods ? 2 : Number(personal)
  const end = nextDayGoods ? Math.max(dayNum, 3) : dayNum
  return Array.from({ length: Math.max(end - first, 0) }, (_, n) => dayjs(now).add(first + n, 'day').format(DAY))
}

export function isToday(day: string | undefined, now: number): boolean {
  return day === dayjs(now).format(DAY)
}

export function midnight(now: number): number {
  return dayjs(now).startOf('day').valueOf()
}

export function openWindows(windows: TimeWindow[], deliveryDate: string | undefined, now: number): TimeWindow[] {
  return windows.filter(({ endTime }) => isOpen({ deliveryDate, endTime }, now))
}

/** Only the windows of today close. */
export function isOpen({ deliveryDate, endTime }: { deliveryDate?: string, endTime: number }, now: number): boolean {
  const time = dayjs(now)
  return !isToday(deliveryDate, now) || endTime - time.hour() * HOUR - time.minute() * 60 > LAST_CALL
}

/** The preset slot: the first window of the first day after today. Delivery today has to be chosen. */
export function firstSlot(days: string[], [window]: TimeWindow[], now: number): DeliverySlot | undefined {
  const day = days.find(each => !isToday(each, now))
  return day && window ? slotOf(day, window) : undefined
}

export function slotOf(deliveryDate: string, { startTime, endTime }: TimeWindow): DeliverySlot {
  return { deliveryDate, beginTime: startTime, endTime }
}

/** Reads "预计次日05:00-09:00可送达" and "2025-03-02 05:00-09:00". The backend is told whole hours. */
export function slotOfText(text: string, now: number): DeliverySlot | undefined {
  const window = parseDeliveryText(text)
  if (!window)
    return undefined
  const date = /^\d{4}-\d{1,2}-\d{1,2}(?= )/.exec(text)?.[0]
  return {
    deliveryDate: date ?? dayjs(now).add(window.today ? 0 : 1, 'day').format(DAY),
    beginTime: Number.parseInt(window.start) * HOUR,
    endTime: Number.parseInt(window.end) * HOUR,
  }
}

export function instantSlot({ deliveryTime }: InstantOffer, now: number): DeliverySlot {
  const arrival = dayjs(now).add(Number(deliveryTime), 'minute')
  const secondsOf = (time: dayjs.Dayjs) => time.hour() * HOUR + time.minute() * 60 + time.second()
  return { deliveryDate: arrival.format(DAY), beginTime: secondsOf(dayjs(now)), endTime: secondsOf(arrival) }
}

export function dayLabel(day: string): string {
  const date = dayjs(day)
  return `${date.format('MM月DD日')}(${getWeek(date.day())})`
}

export function windowLabel(start: number, end: number): string {
  return `${getTime(start)}-${getTime(end)}`
}

export function slotLabel({ deliveryDate, beginTime, endTime }: DeliverySlot): string {
  return `${dayLabel(deliveryDate)} ${windowLabel(beginTime, endTime)}`
}
