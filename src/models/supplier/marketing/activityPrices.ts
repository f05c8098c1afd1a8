import type { Code } from '../../common/codes'
import type { ActivityProduct, OfferedNorm } from '../../goods/activity'
import { isSet, sameCode } from '../../common/codes'
import { priceValue } from '../../common/money'
import { AdjustType, PriceMode } from '../../goods/activity'

type Prices = Pick<OfferedNorm, 'unitPrice' | 'truePrice' | 'unitCount' | 'noteAmount'>

/** Digits with or without decimals; no sign, and no point at either end. */
export function isNumber(value: number | string): boolean {
  return /^\d+(?:\.\d+)?$/.test(String(value))
}

export function yuanToCent(yuan: string): number {
  return Math.round(Number(yuan) * 100)
}

export function isFixed({ priceMode }: Pick<ActivityProduct, 'priceMode'>): boolean {
  return sameCode(priceMode, PriceMode.Fixed)
}

/** Price units in one norm. */
export function getPriceCount({ unitCount, noteAmount, unitPrice, truePrice }: Prices): number {
  const stated = Number(unitCount || noteAmount)
  if (stated > 0)
    return stated
  const unit = priceValue(unitPrice)
  return (unit && Math.round(priceValue(truePrice) / unit)) || 1
}

/** The activity prices that follow from a rate in percent. */
export function calcScalePrice(norm: Prices, rate: number, adjustType?: Code | null) {
  const direction = sameCode(adjustType, AdjustType.Raise) ? 1 : sameCode(adjustType, AdjustType.Lower) ? -1 : 0
  const factor = 1 + direction * rate / 100
  const unit = Math.round(priceValue(norm.unitPrice) * factor)
  const ordinary = priceValue(norm.truePrice)
  return { unit, sale: ordinary ? Math.round(ordinary * factor) : unit * getPriceCount(norm) }
}

/** The activity's sale price that follows from its unit price. */
export function calcSalePriceByUnit(norm: Prices, activityUnitPrice: number): number {
  const unit = priceValue(norm.unitPrice)
  const sale = priceValue(norm.truePrice)
  return unit && sale ? Math.round(sale * activityUnitPrice / unit) : activityUnitPrice * getPriceCount(norm)
}

/** A product as it is sent: fixed prices that came enciphered go back as plain fen, all else as it stands. */
export function fixedPriceToCent(product: ActivityProduct): ActivityProduct {
  const plain = (fen: ActivityProduct['fixedUnitPrice']) => isSet(fen) ? priceValue(fen) : fen
  return { ...product, fixedUnitPrice: plain(product.fixedUnitPrice), fixedSalePrice: plain(product.fixedSalePrice) }
}

/** Missing, empty or zero. An enciphered price is there. */
export function isLacking(value?: number | string | null): boolean {
  return !value || Number(value) === 0
}

export function lacksSettings(product: ActivityProduct): boolean {
  const { adjustType, adjustRate, activitySalePrice, activityUnitPrice, limitAmount } = product
  return [adjustType, activitySalePrice, activityUnitPrice, limitAmount].some(isLacking) || (!isFixed(product) && isLacking(adjustRate))
}
