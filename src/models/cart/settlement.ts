import type { ChosenRole } from '../account/role'
import type { CartLine } from './cartLine'
import { isPersonal } from '../account/role'
import { isSet, sameCode } from '../common/codes'
import { isSoldOut } from '../goods/product'
import { deliveryText } from '../order/deliveryText'
import { isNightSnack, isSelfDefined, isShort, lineKey } from './cartLine'
import { repeatedLine } from './cartSelection'

/** The delivery texts that the backend has set for a buyer. */
export interface DeliveryTexts {
  sameDay?: string
  nextDay?: string
  /** The text that arrived last. */
  latest: string
}

export interface DeliverySet {
  restGroupDeliveryType: number
  isToday: number
  deliveryStartTime: string
  deliveryEndTime: string
}

/** Each answer sets either the same-day or the next-day text. */
export function readDeliverySet(set: DeliverySet | undefined, before: DeliveryTexts): DeliveryTexts {
  if (!set)
    return before
  const sameDay = sameCode(set.restGroupDeliveryType, 1)
  const text = deliveryText({ today: sameDay && sameCode(set.isToday, 1), start: set.deliveryStartTime, end: set.deliveryEndTime })
  return { ...before, [sameDay ? 'sameDay' : 'nextDay']: text, latest: text }
}

/** How an order is handed over: with `isSelectDate` false the text is fixed, with true the buyer still chooses. */
export interface Delivery {
  sendDate: string
  isSelectDate?: boolean
}

/** How the lines are delivered; undefined when the buyer has to choose between same-day and next-day goods. */
export function deliveryOf(lines: CartLine[], role: ChosenRole | undefined, { sameDay, nextDay, latest }: DeliveryTexts, now: Date): Delivery | undefined {
  if (isPersonal(role))
    return { sendDate: latest }
  const fixed = (sendDate: string) => ({ sendDate, isSelectDate: false })
  const tomorrow = (text = latest) => fixed(text.replace('今日', '次日'))
  const nightSnack = lines.some(isNightSnack)
  if (now.getHours() >= 12)
    return tomorrow(nightSnack ? sameDay : nextDay)
  const types = new Set(lines.map(({ deliveryType }) => Number(deliveryType)))
  if (nightSnack || (types.has(1) && !types.has(2)))
    return fixed(sameDay ?? latest)
  if (types.has(1))
    return undefined
  return types.has(2) ? tomorrow(nextDay) : { sendDate: latest, isSelectDate: true }
}

/** Why a selection can't become an order; shown in a dialog if `dialog` is there, else as a toast. */
export interface Refusal {
  text: string
  dialog?: { title?: string }
}

export const ONLY_SELF_DEFINED: Refusal = { text: '自定义商品必须搭配普通商品购买！' }

/** The first reason why lines selected in the cart can't be ordered. */
export function refusalOf(lines: CartLine[], cart: CartLine[]): Refusal | undefined {
  if (!lines.length)
    return { text: '请选择商品' }
  const repeated = repeatedLine(cart)
  if (repeated)
    return { text: `商品（${repeated.productName}在购物车中存在多条记录（红色虚线标记），请您核实商品数量并删除重复项!确保每个商品仅保留一条数据！`, dialog: { title: '购物车重复商品确认' } }
  return goodsRefusal(lines) ?? (lines.every(isSelfDefined) ? ONLY_SELF_DEFINED : undefined)
}

/** Why goods can't be ordered, from the cart or elsewhere: a missing price, too little stock, goods that don't mix, a wrong amount. */
export function goodsRefusal(lines: CartLine[]): Refusal | undefined {
  const unavailable = supplyRefusal(lines)
  if (unavailable)
    return unavailable
  if (isMixed(lines, 'bookProductSource'))
    return { text: '普通商品与夜宵商品不能混合购买，请检查！' }
  if (isMixed(lines, 'govEnterId'))
    return { text: '不能混合店铺购买！' }
  const wrong = lines.filter(({ amount }) => !(amount > 0))
  if (wrong.length)
    return { text: wrong.map(({ productName }) => productName).join('\n'), dialog: { title: '下列商品数量异常，请检查！' } }
}

/** A line without a price would be ordered for nothing. */
export function priceRefusal(lines: Pick<CartLine, 'productName' | 'truePrice'>[]): Refusal | undefined {
  const unpriced = lines.find(({ truePrice }) => !isSet(truePrice))
  return unpriced && { text: `商品（${unpriced.productName}）暂无价格，请刷新后重试` }
}

/** The first line without a price, else the first that the stock doesn't cover. */
export function supplyRefusal(lines: CartLine[]): Refusal | undefined {
  const unpriced = priceRefusal(lines)
  if (unpriced)
    return unpriced
  const short = lines.find(line => isSoldOut(line) || isShort(line, line.amount))
  if (short)
    return { text: `商品（${short.productName}剩余库存${short.stockCount ?? 0}${short.priceUnitName ?? ''}）库存不足!`, dialog: {} }
}

/** A selected line that can't be had: 1 out of stock, 2 no longer on sale. */
export type MissingLine = CartLine & { stateType: 1 | 2 }

/** Compares selected lines with what the backend has of them now; self-defined goods have no stock. */
export function missingLines(selected: CartLine[], current: CartLine[]): MissingLine[] {
  return selected.filter(line => !isSelfDefined(line)).flatMap((line): MissingLine[] => {
    const found = current.find(({ id }) => sameCode(id, line.id))
    if (!found)
      return [{ ...line, stateType: 2 }]
    return isShort(found, found.amount) ? [{ ...line, ...found, stateType: 1 }] : []
  })
}

/** Whether the backend now has another price for one of these lines. */
export function hasOtherPrice(lines: CartLine[], current: CartLine[]): boolean {
  return lines.some(line => current.some(now => lineKey(now) === lineKey(line) && now.truePrice !== line.truePrice))
}

function isMixed(lines: CartLine[], code: 'bookProductSource' | 'govEnterId'): boolean {
  return new Set(lines.map(line => isSet(line[code]) ? String(line[code]) : '')).size > 1
}
