import type { ChosenRole, ShopRecord } from '../account/role'
import type { Choice } from '../common/choices'
import type { OrderRecord } from '../order/order'
import { Role } from '../account/role'
import { isSet, sameCode } from '../common/codes'
import { getDay, getTime, parseTime } from '../common/dates'
import { OrderState } from '../order/order'
import { PLAIN_CANCEL_QUESTION } from '../order/orderTexts'

const USUAL_ADVANCE_DAYS = 2
const MOST_ADVANCE_DAYS = 15

/** A day for which the shop has ordered. */
export interface OrderDate {
  deliveryDate: string
  bookCodeCount: number
}

export const ORDER_STATES: Choice[] = [
  { value: '', label: '全部' },
  { value: OrderState.ToShip, label: '待发货' },
  { value: OrderState.Shipped, label: '待收货' },
  { value: OrderState.Finished, label: '已完成' },
  { value: OrderState.Cancelled, label: '已取消' },
]

/** The first and the last day for which a shop can order today. */
export function deliveryBounds(advanceDays?: number | null) {
  return { minDate: getDay(isSet(advanceDays) ? Number(advanceDays) : USUAL_ADVANCE_DAYS), maxDate: getDay(MOST_ADVANCE_DAYS) }
}

/** A chosen day, or nothing once it can't be ordered for. */
export function dayWithin({ minDate, maxDate }: ReturnType<typeof deliveryBounds>, day: string): string {
  return day >= minDate && day <= maxDate ? day : ''
}

export function deliveryTime({ deliveryDate, beginTime, endTime }: OrderRecord): string {
  return `${parseTime(deliveryDate, 'y-m-d')} ${getTime(beginTime)}~${getTime(endTime)}`
}

export function cancelQuestion(role?: ChosenRole): string {
  return sameCode(role?.code, Role.Personal)
    ? PLAIN_CANCEL_QUESTION
    : '取消订单后，剩余订单总额若不足100元或蔬菜、速食熟食订单不足50元，则将取消所有订单，是否确认取消？'
}

export const SHOP_TERMS = ['isDeliverySaleNote', 'settlementMode', 'isShowMoney', 'restaurantLevel', 'areaCode'] as const

/** The role with these terms as the shop has them now. */
export function withShopTerms(role: ChosenRole, shop: ShopRecord, terms: readonly (keyof ShopRecord & keyof ChosenRole)[]): ChosenRole {
  return { ...role, ...Object.fromEntries(terms.map(name => [name, shop[name] ?? ''])) }
}
