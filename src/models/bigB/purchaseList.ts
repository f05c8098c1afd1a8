import type { CartTotals } from '../cart/cartLine'
import type { Fen } from '../common/money'
import type { AssortmentLine } from './assortment'
import { sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { lineTotal, priceValue } from '../common/money'

/** A line of the shop's cart. */
export interface PurchaseListLine extends AssortmentLine {
  /** Packs, or the quantity that the buyer has typed. */
  amount: number
  truePrice: Fen
  /** Units of stock that one pack takes. */
  fixedAmount?: number | null
}

/** The packs that the stock covers. */
export function maxSaleCount({ stockCount, fixedAmount }: PurchaseListLine): number {
  return Math.floor(Number(stockCount) / (Number(fixedAmount) || 1)) || 0
}

export function hasStock(line: PurchaseListLine): boolean {
  return maxSaleCount(line) > 0
}

/** The ticked lines that are in stock, in the order in which they were ticked. */
export function tickedLines(ids: number[], whole: PurchaseListLine[]): PurchaseListLine[] {
  return ids.flatMap(id => whole.find(line => sameCode(line.id, id) && hasStock(line)) ?? [])
}

/** The totals of a purchase list, to which no full reduction applies. */
export function listTotals(lines: PurchaseListLine[]): CartTotals {
  const total = sum(lines.map(({ totalTruePrice }) => priceValue(totalTruePrice)))
  const count = Number(sum(lines.map(({ amount }) => Number(amount))).toFixed(2))
  return { count, total, real: total, reduction: 0, gap: 0 }
}

/** How many packs the buyer gets of the number that they want; `isCut` when the stock covers fewer. */
export function allowedAmount(line: PurchaseListLine, wanted: number): { amount: number, isCut: boolean } {
  const amount = Math.max(Math.floor(wanted) || 1, 1)
  const most = maxSaleCount(line)
  return { amount: Math.min(amount, most), isCut: amount > most }
}

export function amountChange({ truePrice }: PurchaseListLine, amount: number) {
  return { amount, totalTruePrice: lineTotal(truePrice, amount) }
}
