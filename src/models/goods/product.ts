import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'

/** 1 same day, 2 next day. */
export type DeliveryType = 1 | 2

export interface Norm {
  id: number
  skuValue?: string
  /** Units of stock that one of this norm takes. */
  amount?: number
  normShoppingCartCount?: number
  truePrice?: Fen
  unitPrice?: Fen
  originalPrice?: Fen
  originalUnitPrice?: Fen
  promotePrice?: Fen
  priceUnitName?: string
  packgeUnitName?: string
  noteAmount?: number
  showUnit?: string
  promotionalCondition?: number
  fullPrice?: number
  supplierId?: number
  [field: string]: any
}

/** A property of a product: of source type 2 an attribute, 3 a tag. */
export interface Property {
  propertiesId: number | string
  propertiesName?: string
  sourceType?: number | string
  extPro?: string
}

export interface Product {
  id: number
  productId?: number
  productName: string
  productCode?: string
  picUrl?: string
  picList?: { thumbnailUrl: string, thumbnailType?: number }[]
  /** 1: no more than `stockCount` can be sold. */
  stockSale?: number
  stockCount?: number
  /** The stock of pick-up goods. */
  stock?: number
  /** Whole products in the cart, where they are counted so. */
  shoppingCartCount?: number
  normWeChartVo?: Norm[]
  supplierId?: number
  supplierName?: string
  priceUnitName?: string
  /** Spelt so by the backend. */
  floorPrcie?: Fen
  deliveryType?: DeliveryType
  bookProductSource?: number
  /** What a list shows; absent where prices are masked. */
  minPrice?: Fen
  maxPrice?: Fen
  proList?: Property[]
  tagList?: { tagName?: string }[]
  [field: string]: any
}

export function isSoldOut({ stockSale, stockCount }: Pick<Product, 'stockSale' | 'stockCount'>): boolean {
  return sameCode(stockSale, 1) && !(Number(stockCount) > 0)
}

/** What is left of the platform's own goods when it is little, such as "剩余8斤". */
export function lowStockText({ supplierId, stockSale, stockCount, priceUnitName }: Partial<Product>): string {
  const low = !supplierId && sameCode(stockSale, 1) && stockCount! >= 1 && stockCount! <= 10
  return low ? `剩余${stockCount}${priceUnitName ?? ''}` : ''
}

export const DESCRIPTION = 12

/** The properties that a card lists, by their source; the description is never among them. */
export function propertyTexts({ proList = [] }: Product, source: 'attribute' | 'tag'): string[] {
  const sourceType = source === 'attribute' ? 2 : 3
  return proList
    .filter(property => sameCode(property.sourceType, sourceType) && !sameCode(property.propertiesId, DESCRIPTION))
    .map(({ extPro }) => extPro ?? '')
}
