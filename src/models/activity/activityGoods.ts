import type { Product } from '../goods/product'
import type { PriceLine } from '../home/showcase'
import { sameCode } from '../common/codes'
import { priceValue } from '../common/money'
import { getFloorPriceUnit, isSoldByPackage, shownUnit } from '../goods/units'

export interface Specialty {
  backgroundImg?: string | null
  specialtyName?: string | null
}

/** The price on a product's card; undefined when the backend withholds the norms. Hot goods of suppliers always show the lowest price. */
export function cardPrice(product: Product, { hot = false } = {}): PriceLine | undefined {
  const [first, second] = product.normWeChartVo ?? []
  if (!first)
    return undefined
  if (!priceValue(first.showPrice) || (hot && product.supplierId))
    return { amount: product.floorPrcie || product.floorPrice, from: !!second, unit: getFloorPriceUnit(product) }
  return { amount: isSoldByPackage(product, first) ? first.truePrice : first.showPrice, from: false, unit: shownUnit(product, first) }
}

/** The struck-out price on the card of hot goods. */
export function formerPrice({ normWeChartVo, priceUnitName }: Product): PriceLine | undefined {
  const [first, second] = normWeChartVo ?? []
  return priceValue(first?.originalUnitPrice) ? { amount: first.originalUnitPrice, from: !!second, unit: priceUnitName ?? '' } : undefined
}

/** The index of the norm that the backend names as the cheapest, else of the first norm. */
export function cheapestNormIndex({ normWeChartVo, minNormId }: Product): number {
  return Math.max(0, (normWeChartVo ?? []).findIndex(({ id }) => sameCode(id, minNormId)))
}

/** What each norm holds, such as "1斤" and "20斤". */
export function packTexts({ normWeChartVo }: Product): string[] {
  return (normWeChartVo ?? []).filter(({ amount }) => amount).map(({ amount, priceUnitName }) => `${amount}${priceUnitName ?? ''}`)
}

/** What changes on a product when one more of a norm is in the cart, which now holds `amount` of it. */
export function oneMore({ normWeChartVo, shoppingCartCount }: Product, normIndex: number, amount?: number): Partial<Product> {
  return {
    shoppingCartCount: Number(shoppingCartCount ?? 0) + 1,
    normWeChartVo: normWeChartVo?.map((norm, index) => index === normIndex ? { ...norm, normShoppingCartCount: amount } : norm),
  }
}
