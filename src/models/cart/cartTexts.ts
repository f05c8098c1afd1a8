import type { ChosenRole } from '../account/role'
import type { CartLine, CartTotals, FullReductionTier } from './cartLine'
import { isPersonal } from '../account/role'
import { isSet, sameCode } from '../common/codes'
import { dealHoursTime } from '../common/dates'
import { price, yuanText } from '../common/money'
import { lowStockText } from '../goods/product'

/** A piece of a text; the strong ones stand out. */
export interface TextPart {
  text: string
  strong?: boolean
}

/** A line's norm, and the remaining stock when little is left. */
export function specText(line: CartLine, role?: ChosenRole): string {
  return [normText(line, role), lowStockText(line)].filter(Boolean).join(' ')
}

function normText(line: CartLine, role?: ChosenRole): string {
  const { skuValue, supplierId, normAmount, noteAmount } = line
  const unit = line.priceUnitName ?? ''
  const pack = line.packgeUnitName ?? ''
  if (skuValue)
    return skuValue
  if (!supplierId)
    return `${normAmount ?? ''}${unit}${unit === pack ? '' : `/${pack}`}`
  if (unit === pack)
    return `${noteAmount ?? ''}${pack}`
  return isPersonal(role) ? `${normAmount ?? ''}${pack}` : `${noteAmount ?? ''}${unit}/${pack}`
}

/** The price that a line shows, and the unit that it is for. */
export function linePrice(line: CartLine) {
  const { truePrice, unitPrice, supplierId, normAmount, noteAmount, ratio, priceUnitName, packgeUnitName } = line
  const byNorm = sameCode(truePrice, unitPrice)
  const byPack = byNorm && Number(noteAmount) > 1
  const discounted = Number(ratio) > 0
  const count = supplierId && byNorm && priceUnitName === packgeUnitName ? noteAmount : ''
  // The discounted price is that of the whole norm, however many units it holds.
  const unit = byPack || (discounted && Number(normAmount) > 1) ? packgeUnitName : priceUnitName
  return { amount: byPack || discounted ? truePrice : unitPrice, unit: `${count ?? ''}${unit ?? ''}` }
}

/** How far the buyer is with the reduction on a first order. */
export function reductionText({ total, reached, next, gap }: CartTotals, tiers: FullReductionTier[]): TextPart[] {
  if (!tiers.length)
    return []
  if (!total)
    return [{ text: '首单' }, strong(tiers.map(offer).join('，'))]
  if (!reached)
    return [{ text: '首单' }, strong(`${offer(next!)}，`), { text: '还差' }, strong(yuanText(gap))]
  const further = next && [{ text: '，再买' }, strong(yuanText(gap)), { text: '元可享' }, strong(`${yuanText(next.fullNumber)}减${yuanText(next.subtractNumber)}`)]
  return [{ text: '已享' }, strong(offer(reached)), ...further ?? []]
}

export interface DeliveryFee {
  deliverPrice: number
  /** From this amount on, delivery is free. */
  deliveryFeeBigBookPrice: number
}

/** What is missing until delivery is free, or possible at all; nothing when the amount is enough, or delivery free anyway. */
export function deliveryGapText(real: number, fee: DeliveryFee, isMinimum: boolean): TextPart[] {
  const { deliverPrice, deliveryFeeBigBookPrice: threshold } = fee
  if (real >= threshold || (!isMinimum && !(deliverPrice > 0)))
    return []
  const terms = isMinimum ? `温馨提示：满${price(threshold)}元起送` : `实付金额不满${price(threshold)}元收${price(deliverPrice)}元运费`
  return [{ text: `${terms}，还差` }, strong(String(price(threshold - real))), { text: '元' }]
}

export interface OrderWindow {
  /** Seconds after midnight. */
  startTime?: number | null
  endTime?: number | null
  /** 1: there is a minimum order; 2: what the staff adds waits to be merged. */
  isRestaurantGroup?: number | null
}

/** When the platform takes orders, if that is known; the night's hours go on after 24. */
export function orderWindowText({ startTime, endTime }: OrderWindow): string {
  const clock = (seconds?: number | null) => isSet(seconds) ? dealHoursTime(seconds!, 'toD') : ''
  return isSet(startTime) || isSet(endTime) ? `温馨提示：平台下单时间为${clock(startTime)}-${clock(endTime)}` : ''
}

/** A count on a button or tab: "99+" above the most that it shows. */
export function countText(count: number, most = 99): string {
  return count > most ? '99+' : String(count)
}

function offer({ fullNumber, subtractNumber }: FullReductionTier): string {
  return `满${yuanText(fullNumber)}减${yuanText(subtractNumber)}`
}

function strong(text: string): TextPart {
  return { text, strong: true }
}
