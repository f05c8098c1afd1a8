import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import type { Product } from '../goods/product'
import { sameCode } from '../common/codes'
import { priceValue } from '../common/money'

/** `isBanding`: whether a pack is on the purchase list. */
export const Listed = { Yes: 1, No: 2 } as const

/** A pack that can be put on the purchase list. */
export interface AssortmentPack {
  productId: number
  productNormId: number
  productName: string
  productPic?: string | null
  skuValue?: string | null
  isBanding?: Code | null
}

/** Goods that the shop and the platform have agreed on. */
export interface AssortmentLine extends Product, Pick<AssortmentPack, 'isBanding'> {
  productId: number
  productNormId: number
  restaurantCode?: string | null
  /** 2: the buyer types a quantity and a remark instead of counting packs. */
  isShowMoney?: Code | null
  /** The packs that the shop has bought before. */
  bAppProductListVoList?: AssortmentPack[] | null
  qcReport?: string | null
  remarks?: string | null
  noteUnit?: Code | null
  notePackgeUnit?: Code | null
  /** The line's total, only on the purchase list. */
  totalTruePrice?: Fen
}

export interface AssortmentCategory {
  firstTypeId: number
  typeName: string
  firstTypeUrl?: string | null
}

export interface TabCounts {
  totalProductCount?: number | null
  totalCartCount?: number | null
  bookCodeCount?: number | null
}

/** The inspection reports of one supplier. */
export interface SupplierReports {
  supplierName: string
  downloadList?: { qcReport: string }[] | null
}

export function hasOwnQuantity(line?: AssortmentLine): boolean {
  return sameCode(line?.isShowMoney, 2)
}

/** The unit that `unitPrice` is the price of. */
export function priceUnit(line: AssortmentLine): string {
  if (hasOwnQuantity(line))
    return line.notePackgeUnitName ?? ''
  const samePrice = priceValue(line.unitPrice) === priceValue(line.truePrice)
  return (samePrice && Number(line.noteAmount) > 1 ? line.packgeUnitName : line.priceUnitName) ?? ''
}

/** The quantity that the buyer has typed for a line of the purchase list. */
export function ownQuantity({ noteUnit, notePackgeUnit, noteAmount, amount }: AssortmentLine): string {
  return String((String(noteUnit ?? '') === String(notePackgeUnit ?? '') ? noteAmount : amount) ?? '')
}

/** What stays of a quantity while it is typed: digits, one dot, two decimals. "1." and "." wait for the next key. */
export function typedQuantity(text: string): string {
  const [whole, decimals] = text.replace(/[^\d.]/g, '').split(/\.+/)
  return whole.replace(/^0+(?=\d)/, '') + (decimals === undefined ? '' : `.${decimals.slice(0, 2)}`)
}
