import type { Fen } from './money'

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
  [field: string]: any
}
