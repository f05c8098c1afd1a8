import type { Norm, Product } from './product'
import { sameCode } from '../common/codes'
import { price, priceValue } from '../common/money'

/** The unit after a product's lowest price. */
export function getFloorPriceUnit(product: Product): string {
  const norms = product.normWeChartVo ?? []
  const norm = norms.find(({ unitPrice }) => sameCode(unitPrice, product.floorPrcie)) ?? norms[0]
  if (!norm)
    return product.priceUnitName ?? ''
  return shownUnit(product, norm)
}

/** A supplier's norm whose unit price is that of the whole package. */
export function isSoldByPackage({ supplierId }: Product, norm: Norm): boolean {
  return supplierId! > 0 && sameCode(norm.truePrice, norm.unitPrice)
}

/** The unit after the price that a list shows for a norm. */
export function shownUnit(product: Product, norm: Norm): string {
  if (isSoldByPackage(product, norm))
    return packageAmount(norm) + (norm.packgeUnitName ?? '')
  return (!product.supplierId && norm.showUnit) || norm.priceUnitName || ''
}

/** A norm's price per unit, for norms without a text of their own. */
export function getNormSkuValue(norm: Partial<Norm>): string {
  const perUnit = `${price(norm.unitPrice)}元/`
  if (!norm.supplierId)
    return perUnit + (norm.priceUnitName ?? '')
  return perUnit + packageAmount(norm) + (isPricedByPackage(norm) ? norm.packgeUnitName : norm.priceUnitName)
}

/** The price on a norm's button; personal buyers see a supplier's goods priced by the package. */
export function normPriceText(norm: Partial<Norm>, personal: boolean): string {
  return personal && norm.supplierId
    ? `${price(norm.truePrice)}元/${packageAmount(norm)}${norm.packgeUnitName}`
    : getNormSkuValue(norm)
}

/** What one of a norm holds, such as "1斤" or "每箱(20斤)". */
export function normCaption(norm: Partial<Norm>): string {
  const { supplierId, priceUnitName, packgeUnitName } = norm
  const count = supplierId ? norm.noteAmount : norm.amount
  if (!(count! > 0))
    return ''
  const packed = supplierId ? packgeUnitName !== priceUnitName && (count! > 1 || sameCode(norm.truePrice, norm.unitPrice)) : count! > 1
  return packed ? `每${packgeUnitName}(${count}${priceUnitName})` : `${count}${priceUnitName}`
}

/** How much one of a norm is, such as "5斤" or "1箱". */
export function getNormQuantity(norm: Partial<Norm>): string {
  const { amount, noteAmount, packgeUnitName, notePackgeUnitName } = norm
  const priceUnitName = norm.priceUnitName ?? ''
  if (!norm.supplierId)
    return `${amount ?? ''}${priceUnitName}`
  if (notePackgeUnitName === priceUnitName)
    return isPricedByPackage(norm) ? `${noteAmount || amount}${notePackgeUnitName}` : `${noteAmount ?? ''}${priceUnitName}`
  return isPricedByPackage(norm) && !priceValue(norm.tagTruePrice) ? `${amount}${packgeUnitName}` : `${noteAmount || amount}${priceUnitName}`
}

/** The unit at the end of a norm's text: that of "散装 5千克" is 千克, not 克. */
export function lastUnit(skuValue?: string | null): string {
  return /(?:千克|公斤|毫升|毫米|厘米|[a-z]+|.)$/i.exec(skuValue ?? '')?.[0] ?? ''
}

/** A norm in the few words that a product's row has for it. */
export function normSummary(norm: Partial<Norm>): string {
  const { amount, noteAmount, notePackgeUnitName, priceUnitName } = norm
  if (!norm.supplierId)
    return join(amount, priceUnitName)
  const packed = isPricedByPackage(norm) && !priceValue(norm.tagTruePrice) && notePackgeUnitName !== priceUnitName
  return packed ? join(amount, notePackgeUnitName) : join(noteAmount, priceUnitName)
}

function isPricedByPackage({ truePrice, unitPrice, noteAmount }: Partial<Norm>): boolean {
  return sameCode(truePrice, unitPrice) && noteAmount! > 1
}

function packageAmount({ noteAmount, packgeUnitName, priceUnitName }: Partial<Norm>): string {
  return packgeUnitName === priceUnitName ? String(noteAmount ?? '') : ''
}

/** What the quantity text of an order line is made of. */
export interface QuantityLine {
  amount?: number | string | null
  skuValue?: string | null
  supplierId?: number | null
  supplierType?: number | string | null
  /** The quantity in price units, where a supplier's line has one. */
  amountTotal?: number | null
  packageName?: string | null
  unitPriceName?: string | null
  notePackgeUnitName?: string | null
  weightNumberUnitName?: string | null
  trueWeightNumber?: number | string | null
}

/** How much an order line is; labels name the norm too. */
export function getProductNumber(line: QuantityLine, useSku = false): string {
  const { amount, amountTotal, packageName, notePackgeUnitName, weightNumberUnitName } = line
  const skuValue = line.skuValue ?? ''
  if (sameCode(line.supplierType, 4) && useSku && !skuValue.includes('/'))
    return sameCode(amount, 1) ? skuValue : `${amount}x( ${skuValue} )`
  if (!(line.supplierId! > 0))
    return join(line.trueWeightNumber, weightNumberUnitName)
  if (amountTotal! > 0)
    return join(amountTotal, line.unitPriceName !== packageName && packageName)
  return useSku ? skuValue : join(amount, weightNumberUnitName !== notePackgeUnitName && notePackgeUnitName)
}

function join(count?: number | string | null, unit?: string | false | null): string {
  return `${count ?? ''}${unit || ''}`
}
