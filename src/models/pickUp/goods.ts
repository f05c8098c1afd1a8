import type { Norm, Product } from '../goods/product'
import { isSoldOut, lowStockText } from '../goods/product'

export function isOutAtPoint({ stockSale, stock }: Product): boolean {
  return isSoldOut({ stockSale, stockCount: stock })
}

/** The pick-up point's remaining stock when little is left, for goods of any supplier. */
export function leftAtPoint({ stockSale, stock, priceUnitName }: Product): string {
  return lowStockText({ stockSale, stockCount: stock, priceUnitName })
}

export function packCaption({ amount, priceUnitName, packgeUnitName }: Norm): string {
  const units = `${amount ?? ''}${priceUnitName ?? ''}`
  return Number(amount) > 1 ? `每${packgeUnitName ?? ''}(${units})` : units
}
