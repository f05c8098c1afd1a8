import type { CartLine } from './cartLine'
import type { Delivery } from './settlement'
import { sameCode } from '../common/codes'
import { deliveryText } from '../order/deliveryText'

/** Goods that can be delivered together. */
export interface DeliveryGroup {
  name: string
  /** When the goods arrive; empty for goods that can go with the same-day or the next-day group. */
  date: string
  lines: CartLine[]
}

/** The backend's windows, such as "14:00-18:00". */
export interface DeliveryTimes {
  todayDelivery?: string | null
  tomorrowDelivery?: string | null
}

const SAME_DAY = 0
const NEXT_DAY = 1
const EITHER = 2

/** Same-day goods, next-day goods, and goods for either day, in this order; each group keeps the order of the cart. */
export function deliveryGroups(lines: CartLine[], times?: DeliveryTimes): DeliveryGroup[] {
  const group = ({ deliveryType }: CartLine) => [1, 2].findIndex(type => sameCode(deliveryType, type))
  return [
    { name: '当日达商品', date: dayText(true, times?.todayDelivery || '14:00-18:00'), lines: lines.filter(line => group(line) === SAME_DAY) },
    { name: '次日达商品', date: dayText(false, times?.tomorrowDelivery || '05:00-09:00'), lines: lines.filter(line => group(line) === NEXT_DAY) },
    { name: '今日及次日达商品', date: '', lines: lines.filter(line => group(line) < 0) },
  ]
}

/** The groups that are chosen at first: the earliest day that has goods, and the goods for either day. */
export function firstChoice(groups: DeliveryGroup[]): number[] {
  return [groups[SAME_DAY].lines.length ? SAME_DAY : NEXT_DAY, EITHER].filter(index => groups[index].lines.length)
}

/** Chooses a group or leaves it out. Same-day and next-day goods are never chosen together. */
export function toggleGroup(chosen: number[], index: number): number[] {
  if (chosen.includes(index))
    return chosen.filter(each => each !== index)
  return [...chosen.filter(each => each === EITHER || index === EITHER), index]
}

/** The lines of the chosen groups, and how they are delivered. */
export function chosenDelivery(groups: DeliveryGroup[], chosen: number[]): [CartLine[], Delivery] {
  const lines = groups.filter((_, index) => chosen.includes(index)).flatMap(({ lines }) => lines)
  const day = chosen.find(index => index !== EITHER)
  if (!chosen.length)
    return [lines, { sendDate: '' }]
  return [lines, { sendDate: groups[day ?? NEXT_DAY].date, isSelectDate: day === undefined }]
}

function dayText(today: boolean, window: string): string {
  const [start, end] = window.split('-')
  return deliveryText({ today, start, end })
}
