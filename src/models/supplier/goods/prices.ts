import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { priceValue, yuanText, yuanToFen } from '../../common/money'

const USUAL_RATE = 15
const TOLERATED_PERCENT = 20

export const WRONG_PRICE = {
  unitPrice: '请输入正确的单价(保留两位小数)',
  truePrice: '请输入正确的售价(保留两位小数)',
}

/** `unitPrice` is per pricing unit, `truePrice` is what one package sells for. */
export type PriceField = keyof typeof WRONG_PRICE

export interface Packaging {
  /** The pricing unit: what the unit price is quoted per. */
  calcUnitName: string
  pkgUnitName: string
  unitCount?: number | string | null
}

/** A norm as it is about to be saved. */
export interface PricedNorm {
  normId?: number
  unitCount?: number | string | null
  priceUnitName: string
  pkgUnitName: string
  notePackageUnitName: string
  unitPrice: number
  truePrice: number
}

export interface PriceChange {
  priceType: 'ascend' | 'descend'
  /** The position of the norm, from 1. */
  priceIndex: number
  origionPrice: number
  newPrice: number
}

/** What the supplier is asked before prices are saved. */
export interface PriceQuestion {
  productName: string
  norms: PricedNorm[]
  /** If there are any, a warning is shown instead of the confirmation. */
  changes: PriceChange[]
}

/** The pricing unit is not stored: where both prices are the same, it is the package. */
export function pricingUnit(norm: { unitPrice: Fen, truePrice: Fen, priceUnitName: string }, packageUnitName: string): string {
  return priceValue(norm.truePrice) === priceValue(norm.unitPrice) ? packageUnitName : norm.priceUnitName
}

/** The sale price in yuan; empty while a number is missing. */
export function salePriceFrom(unitPrice: string, packaging: Packaging): string {
  const count = pricingUnits(packaging)
  return count > 0 && Number(unitPrice) > 0 ? twoDecimals(Number(unitPrice) * count) : ''
}

/** The unit price in yuan; empty while a number is missing. */
export function unitPriceFrom(salePrice: string, packaging: Packaging): string {
  const count = pricingUnits(packaging)
  return count > 0 && Number(salePrice) > 0 ? twoDecimals(Number(salePrice) / count) : ''
}

/** What keeps typed prices from being saved. */
export function wrongPrice(unitPrice: string, salePrice: string): string | undefined {
  if (!isPrice(unitPrice))
    return WRONG_PRICE.unitPrice
  return isPrice(salePrice) ? undefined : WRONG_PRICE.truePrice
}

/** The fen that are saved for typed prices which `wrongPrice` has let pass. */
export function savedPrices(unitPrice: string, salePrice: string, ratePer?: number | null) {
  const truePrice = yuanToFen(salePrice)!
  const keptPercent = Math.round(100 - rate(ratePer))
  return { unitPrice: yuanToFen(unitPrice)!, truePrice, estimateTruePrice: Math.floor(truePrice * keptPercent / 100) }
}

/** The estimated income in yuan as it is shown while typing; empty without a sale price. */
export function estimatedIncome(salePrice: string, ratePer?: number | null): string {
  return Number(salePrice) > 0 ? twoDecimals(Number(salePrice) * (100 - rate(ratePer)) / 100) : ''
}

/** The stored norms whose sale price is about to rise or fall by more than a fifth. */
export function checkPriceFluctuation(norms: Pick<PricedNorm, 'normId' | 'truePrice'>[], stored: { normId: number | string, truePrice: Fen }[]): PriceChange[] {
  return norms.flatMap(({ normId, truePrice: newPrice }, index) => {
    const twin = stored.find(norm => sameCode(norm.normId, normId))
    const origionPrice = priceValue(twin?.truePrice)
    if (!twin || Math.abs(newPrice - origionPrice) * 100 <= origionPrice * TOLERATED_PERCENT)
      return []
    return { priceType: newPrice > origionPrice ? 'ascend' : 'descend', priceIndex: index + 1, origionPrice, newPrice }
  })
}

/** Halves go up, also those that lie a sliver below the half in binary. */
export function twoDecimals(value: number): string {
  return yuanText(Math.round(value * 100 + 1e-6))
}

function pricingUnits({ calcUnitName, pkgUnitName, unitCount }: Packaging): number {
  return calcUnitName === pkgUnitName ? 1 : Number(unitCount)
}

function isPrice(text: string): boolean {
  return /^\d+(?:\.\d{1,2})?$/.test(text) && Number(text) > 0
}

function rate(ratePer?: number | null): number {
  return Number(ratePer) || USUAL_RATE
}
