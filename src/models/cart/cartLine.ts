import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import type { Product } from '../goods/product'
import { isSet, sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { lineTotal, priceValue } from '../common/money'

/** Goods of the two kinds are never mixed in one order. */
export const GoodsKind = { NightSnack: 1, Ordinary: 2 } as const

export const MAX_AMOUNT = 10000
export const MAX_TEXT = `最多只能购买${MAX_AMOUNT}件`

/** One norm in a buyer's cart. */
export interface CartLine extends Product {
  productId: number
  productNormId: number
  /** Norms in the cart. */
  amount: number
  /** Price units in one norm; amount × normAmount is what the stock must cover. */
  normAmount?: number | null
  truePrice: Fen
  /** The weight of one norm. */
  weightNumber?: number | string | null
  productFirstType?: number | null
  isNewUserProduct?: Code | null
  isPreSale?: Code | null
  /** The buyer whose cart the line is in. */
  roleCode?: number | null
  relationCode?: string | number | null
  /** On self-defined lines of enterprises only. */
  productGrade?: string | null
  productNorm?: string | null
  /** 0: the buyer has still to confirm the price of a self-defined line. */
  isMakeSure?: Code | null
  /** Chosen for settlement. */
  select?: boolean
}

/** Goods that an enterprise asked for in its own words; without a price until the platform has quoted one. */
export type SelfDefinedProduct = Pick<CartLine, 'id' | 'productName' | 'productNorm' | 'productGrade' | 'isMakeSure'> & { truePrice?: Fen }

const PRICES = ['truePrice', 'unitPrice', 'originalPrice', 'originalUnitPrice', 'promotePrice'] as const

/** A line as the app counts with it: prices deciphered to whole fen, the goods kind filled in. */
export function readCartLine(line: CartLine): CartLine {
  const free = sameCode(line.equityType, 1)
  const prices = PRICES.filter(name => free || isSet(line[name])).map(name => [name, free ? 0 : priceValue(line[name])])
  return { ...line, ...Object.fromEntries(prices), bookProductSource: Number(line.bookProductSource) || GoodsKind.Ordinary }
}

export function isShort({ stockSale, stockCount, normAmount }: Pick<CartLine, 'stockSale' | 'stockCount' | 'normAmount'>, amount: number): boolean {
  return sameCode(stockSale, 1) && Math.floor(amount * (normAmount ?? 1)) > (stockCount ?? 0)
}

/** How many of a norm the stock covers. */
export function stockedAmount({ stockCount, normAmount }: Pick<CartLine, 'stockCount' | 'normAmount'>): number {
  return Math.floor((stockCount ?? 0) / (normAmount || 1))
}

export const shortageText = (line: Pick<CartLine, 'stockCount' | 'normAmount'>) => `当前可购买数量:${stockedAmount(line)}`

/** What becomes of an amount that the buyer typed for a line, and what they are told about it. */
export function typedAmount(line: CartLine, text: string): { amount: number, message?: string } {
  const amount = Math.round(Number(text)) || 0
  if (amount < 1)
    return { amount: 1, message: '最少购买1件' }
  if (isShort(line, amount))
    return { amount: Math.min(Math.max(stockedAmount(line), 1), MAX_AMOUNT), message: shortageText(line) }
  return amount > MAX_AMOUNT ? { amount: MAX_AMOUNT, message: MAX_TEXT } : { amount }
}

export function isNightSnack({ bookProductSource }: CartLine): boolean {
  return sameCode(bookProductSource, GoodsKind.NightSnack)
}

export function isSelfDefined({ productGrade }: Pick<CartLine, 'productGrade'>): boolean {
  return isSet(productGrade)
}

/** Self-defined lines are numbered separately, so their ids can equal those of other lines. */
export function lineKey({ id, productGrade }: Pick<CartLine, 'id' | 'productGrade'>): string {
  return `${productGrade ?? ''} ${id}`
}

/** One rule of the full reduction: from `fullNumber` on, `subtractNumber` is taken off; both fen. */
export interface FullReductionTier {
  id: number
  fullNumber: number
  subtractNumber: number
}

export interface CartTotals {
  /** Pieces selected. */
  count: number
  /** Goods total. */
  total: number
  reduction: number
  /** What is to pay. */
  real: number
  /** The last tier reached. */
  reached?: FullReductionTier
  /** The tier that an order names: the first one with this reduction. */
  reduced?: FullReductionTier
  /** The next tier, and how much is missing for it. */
  next?: FullReductionTier
  gap: number
}

/** The one calculation behind every amount of a cart; tiers come with rising thresholds. */
export function cartTotals(lines: CartLine[], tiers: FullReductionTier[] = []): CartTotals {
  const selected = lines.filter(({ select }) => select)
  const total = sum(selected, ({ truePrice, amount }) => lineTotal(truePrice, amount))
  const at = tiers.reduce((last, { fullNumber }, i) => total > 0 && total >= fullNumber ? i : last, -1)
  const reduction = tiers[at]?.subtractNumber ?? 0
  const next = tiers[at + 1]
  return {
    count: sum(selected, ({ amount }) => Math.floor(Number(amount))),
    total,
    reduction,
    real: total - reduction,
    reached: tiers[at],
    reduced: tiers.find(({ subtractNumber }) => reduction && subtractNumber === reduction),
    next,
    gap: next ? next.fullNumber - total : 0,
  }
}
