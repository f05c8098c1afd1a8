import type { CartLine, CartTotals } from '../../cart/cartLine'
import type { Refusal } from '../../cart/settlement'
import type { DraftLine } from '../../checkout/draft'
import type { Fen } from '../../common/money'
import { cartTotals, isSelfDefined } from '../../cart/cartLine'
import { goodsRefusal, ONLY_SELF_DEFINED } from '../../cart/settlement'
import { sameCode } from '../../common/codes'
import { parsePrice } from '../../common/money'

/** What the agent has put into the cart itself. */
export interface CartResult {
  message?: string | null
  picUrl?: string | null
  productName?: string | null
  skuValue?: string | null
  supplierName?: string | null
  quantity?: number | null
  price?: Fen
  unit?: string | null
}

export function normText({ skuValue, supplierId, normAmount, noteAmount, priceUnitName, packgeUnitName }: CartLine): string {
  const perPackage = priceUnitName === packgeUnitName ? '' : `/${packgeUnitName ?? ''}`
  return skuValue || `${(supplierId ? noteAmount : normAmount) ?? ''}${priceUnitName ?? ''}${perPackage}`
}

/** The totals of all lines: the card has no checkboxes, and no full reduction applies. */
export function cardTotals(lines: CartLine[]): CartTotals {
  return cartTotals(lines.map(line => ({ ...line, select: true })))
}

export function cardRefusal(lines: CartLine[]): Refusal | undefined {
  const onlySelfDefined = lines.every(isSelfDefined) && lines.some(({ isMakeSure }) => sameCode(isMakeSure, 1))
  return goodsRefusal(lines) ?? (onlySelfDefined ? ONLY_SELF_DEFINED : undefined)
}

/** Copies in whole fen. An order takes whole lines out of the cart, those that it names by id: one that has another amount there by now is not named. */
export function draftLines(lines: CartLine[], current = lines): DraftLine[] {
  const isUnchanged = (line: CartLine) => isSelfDefined(line) || current.some(({ id, amount }) => sameCode(id, line.id) && Number(amount) === Number(line.amount))
  return lines.map(line => parsePrice({ ...line, id: isUnchanged(line) ? line.id : undefined }))
}
