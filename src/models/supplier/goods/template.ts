import type { Code } from '../../common/codes'
import type { Fen } from '../../common/money'
import type { Product, Property } from '../../goods/product'
import type { NormTerms, PictureRecord } from './product'

/** The backend spells the package of a template without its second "a". */
export interface TemplateNorm extends NormTerms {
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
