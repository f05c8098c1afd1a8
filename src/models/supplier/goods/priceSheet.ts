import type { Packaging, PriceField } from './prices'
import type { SupplierNorm } from './product'
import { priceValue, yuanText } from '../../common/money'
import { pricingUnit, salePriceFrom, savedPrices, unitPriceFrom } from './prices'

/** A norm in the inventory's price sheet, with its prices in yuan as they are typed. */
export interface PriceLine extends SupplierNorm, Omit<Packaging, 'unitCount'> {
  pkgUnit: number
  unitPriceTemp: string
  truePriceTemp: string
}

export function priceLine(norm: SupplierNorm): PriceLine {
  return {
    ...norm,
    pkgUnit: norm.notePackageUnit,
    pkgUnitName: norm.notePackageUnitName,
    calcUnitName: pricingUnit(norm, norm.notePackageUnitName),
    unitPriceTemp: yuanText(priceValue(norm.unitPrice)),
    truePriceTemp: yuanText(priceValue(norm.truePrice)),
  }
}

/** The typed price keeps its text; the other price is calculated from it. */
export function withTypedPrice(line: PriceLine, field: PriceField, text: string): PriceLine {
  return field === 'unitPrice'
    ? { ...line, unitPriceTemp: text, truePriceTemp: salePriceFrom(text, line) }
    : { ...line, truePriceTemp: text, unitPriceTemp: unitPriceFrom(text, line) }
}

export function savedLine(line: PriceLine) {
  return { ...line, ...savedPrices(line.unitPriceTemp, line.truePriceTemp, line.ratePer) }
}
