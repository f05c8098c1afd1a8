import type { CartLine, CartTotals } from '../cart/cartLine'
import type { DraftLine } from '../checkout/draft'
import type { Product } from '../goods/product'
import { sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { lineTotal } from '../common/money'
import { DESCRIPTION, isSoldOut, propertyTexts } from '../goods/product'
import { normSummary } from '../goods/units'

/** One norm in the purchase list that an adviser has put together for a shop. */
export interface HelpOrderLine extends Omit<CartLine, 'amount'> {
  amount: number | string
}

export const piecesOf = ({ amount }: HelpOrderLine) => Math.trunc(Number(amount)) || 0

export function helpOrderTotals(lines: HelpOrderLine[]): CartTotals {
  const total = sum(lines.map(({ truePrice, amount }) => lineTotal(truePrice, amount)))
  return { count: sum(lines.map(piecesOf)), total, real: total, reduction: 0, gap: 0 }
}

export const checkoutCount = (count: number) => count > 100 ? '99+' : String(count)

/** The first line that the stock doesn't cover. */
export function shortLine(lines: HelpOrderLine[]): HelpOrderLine | undefined {
  return lines.find(line => isSoldOut(line) || (sameCode(line.stockSale, 1) && Number(line.amount) * (line.normAmount ?? 1) > Number(line.stockCount)))
}

/** A line with an id would be taken for one of the cart. */
export function draftLines(lines: HelpOrderLine[]): DraftLine[] {
  return lines.map(({ id, amount, ...line }) => ({ ...line, amount: Number(amount), show: false, select: true }))
}

/** The lines below a product's name: the properties of a supplier's product, else the first norms. */
export function summaryLines(product: Product): string[] {
  const { supplierId, proList } = product
  if (Number(supplierId) > 0 && proList?.some(({ propertiesId }) => !sameCode(propertiesId, DESCRIPTION)))
    return [propertyTexts(product, 'attribute').join(' | '), propertyTexts(product, 'tag').join('·')].filter(Boolean)
  const norms = product.normWeChartVo ?? []
  const texts = norms.slice(0, 2).filter(({ amount }) => amount).map(norm => normSummary({ ...norm, supplierId }))
  return [[...texts, ...norms.length > 2 ? ['…'] : []].join('　')]
}
