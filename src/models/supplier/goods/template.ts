import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import type { Product, Property } from '../../goods/product'
import type { NormTerms, PictureRecord } from './product'
import { sameCode } from '../../common/codes'

/** The backend spells the package of a template without its second "a". */
export interface TemplateNorm extends NormTerms {
  id: number
  noteAmount?: number | null
  noteUnitName?: string | null
  notePackgeUnit: number
  notePackgeUnitName: string
  packgeUnitName?: string | null
  originalPrice?: Fen
  originalUnitPrice?: Fen
  memberPrice?: Fen
}

/** A product of the platform that a new one can be copied from. A supplier's own is previewed in this form too. */
export interface Template {
  id: number
  productName: string
  typeId?: number | null
  parentIds?: string | null
  supplierId?: number | null
  isFullGift?: number | null
  picList?: PictureRecord[] | null
  detailPicList?: PictureRecord[] | null
  qcReport?: string | null
  proList?: Property[] | null
  tagList?: Product['tagList']
  normWeChartVo?: TemplateNorm[] | null
  priceUnitName?: string | null
  stockSale?: Code | null
  stockCount?: number | null
  isMoreAndLess?: Code | null
  confirmNorm?: Code | null
}

export interface TemplateRow extends Pick<Template, 'id' | 'productName' | 'proList'> {
  skuValueList?: string[] | null
}

export function isInStock({ stockSale, stockCount }: Template): boolean {
  return sameCode(stockSale, 0) || (sameCode(stockSale, 1) && Number(stockCount) > 0)
}

/** The remaining stock when little is left, such as "剩余 7袋". */
export function remainderText({ stockSale, stockCount, supplierId, priceUnitName }: Template, norm?: TemplateNorm): string {
  const isLittle = sameCode(stockSale, 1) && Number(stockCount) > 0 && Number(stockCount) <= 10
  return isLittle ? `剩余 ${stockCount}${(supplierId ? norm?.packgeUnitName : priceUnitName) ?? ''}` : ''
}
