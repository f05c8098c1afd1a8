import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import { priceValue } from '../../common/money'

/** Goods of one order line that are settled by what the scale shows. */
export interface WeighedItem {
  voucherId: number
  productId: number
  productNormId: number
  productName?: string | null
  /** The weight that was sold. */
  skuValue?: string | null
  noPrinterCount?: number | null
  printedCount?: number | null
  errorRangeDown?: number | string | null
  errorRangeUp?: number | string | null
  actualWeightUnit?: Code | null
  actualWeightUnitName?: string | null
  /** The price of one weight unit. */
  unitPrice?: Fen
  /** What was prepaid. */
  truePrice?: Fen
  actualWeight?: number | string | null
  actualTruePrice?: Fen
  returnTruePrice?: number | null
  /** Pictures of the scale, with commas between. */
  weightUrl?: string | null
}

export interface Weighing {
  actualWeight: string
  actualTruePrice: number
  /** The refund to the buyer; below 0 the amount that the buyer owes. */
  returnTruePrice: number
}

export enum Settlement {
  Refund = 1,
  MakeUp = 2,
}

/** A typed weight, cut after its first decimal; empty without a digit. A comma is a decimal point. */
export function formatNumber(typed?: number | string | null): string {
  const text = String(typed || '').replace(/[,，。]/g, '.').replace(/[^\d.]/g, '')
  return /\d/.test(text) ? /^\d+(?:\.\d?)?/.exec(text.replace(/^\./, '0.'))![0] : ''
}

export function hasRange({ errorRangeDown, errorRangeUp }: WeighedItem): boolean {
  return Boolean(Number(errorRangeDown) && Number(errorRangeUp))
}

/** Why a weight can't be taken; empty when it can, or when there is none. */
export function weightRefusal({ errorRangeDown, errorRangeUp }: WeighedItem, weight: string): string {
  if (weight && Number(weight) < Number(errorRangeDown))
    return '实际重量低于下限值，请重新调整'
  return weight && Number(weight) > Number(errorRangeUp) ? '实际重量高于上限值，请重新调整' : ''
}

export function weighingOf({ unitPrice, truePrice }: WeighedItem, actualWeight: string): Weighing {
  // In whole tenths, so that half a fen is exactly that.
  const actualTruePrice = Math.round(Math.round(Number(actualWeight) * 10) * priceValue(unitPrice) / 10)
  return { actualWeight, actualTruePrice, returnTruePrice: actualWeight ? priceValue(truePrice) - actualTruePrice : 0 }
}

export function weighingRequest(item: WeighedItem, weighing: Weighing, pictures: string[]) {
  const { voucherId, productId, productNormId, errorRangeDown, errorRangeUp, actualWeightUnit } = item
  return {
    voucherId,
    productId,
    productNormId,
    errorRangeDown,
    errorRangeUp,
    actualWeightUnit,
    ...weighing,
    returnReplType: weighing.returnTruePrice > 0 ? Settlement.Refund : Settlement.MakeUp,
    returnTruePrice: Math.abs(weighing.returnTruePrice),
    weightUrl: pictures.join(','),
  }
}

export type WeighingRequest = ReturnType<typeof weighingRequest>
