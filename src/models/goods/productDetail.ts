import type { Fen } from '../common/money'
import type { Norm, Picture, Product, Property } from './product'
import { isSet, sameCode } from '../common/codes'
import { DESCRIPTION } from './product'

/** A product as its own page shows it. */
export interface ProductDetail extends Product {
  detailPicList?: Picture[] | null
  /** The picture of its quality report. */
  qcReport?: string | null
  similarRecommendList?: Product[] | null
  newMonthSaleCount?: number | null
  confirmNorm?: number | null
  fullGiftCount?: number | null
  /** How many products the supplier offers, and how many it sells in a month. */
  productCount?: number | null
  productMonthSaleCount?: number | null
}

/** What the platform promises with every product. */
export interface ProductService {
  id: number
  serviceName: string
  isShow?: number | null
  serviceDesc?: string | null
  picUrl?: string | null
}

/** What the price of one 斤 is made of. */
export type PriceParts = Partial<Record<'costPrice' | 'warehouseLogisticsFee' | 'storageLogisticsFee' | 'sellPieceFee' | 'platformServiceFee' | 'truePrice', Fen>>

/** What a supplier gives with orders from an amount on. */
export interface GiftOffer {
  activeName: string
  fullPrice: number
  /** Gifts per order. */
  limitGiftAmount: number
  fullGiftProductNormList?: Gift[] | null
}

export interface Gift extends Product {
  productId: number
  /** Spelt so by the backend. */
  prodcutNormId: number
}

/** Origin, storage and the like: shown among the attributes whatever their source. */
const ATTRIBUTES = new Set(['10', '11', '26'])
/** Properties that are shown elsewhere, or only meant for the platform. */
const UNLISTED = new Set(['商品描述', '标签', '地址', '联系方式'])

/** The attributes in the strip below the name. */
export function attributeStrip({ proList }: Product): Property[] {
  return (proList ?? []).filter(({ propertiesId, sourceType }) =>
    !sameCode(propertiesId, DESCRIPTION) && (sameCode(sourceType, 2) || ATTRIBUTES.has(String(propertiesId))))
}

export function descriptionOf({ proList }: Product): string {
  return proList?.find(({ propertiesId }) => sameCode(propertiesId, DESCRIPTION))?.extPro ?? ''
}

/** The properties that are listed by name and value. */
export function listedProperties({ proList }: Product): Property[] {
  return (proList ?? []).filter(({ propertiesName, extPro }) => !UNLISTED.has(propertiesName!) && isSet(extPro) && extPro !== 'Invalid date')
}

/** First-level categories whose pictures show the actual goods; the version service can name others. */
const UNMARKED = [14045, 12599, 12900]

/** Whether the buyer is told that the pictures are examples. */
export function hasExamplePictures({ parentIds }: Product, unmarked = UNMARKED): boolean {
  const root = Number.parseInt(parentIds ?? '')
  return root > 0 && !unmarked.some(id => sameCode(id, root))
}

/** A norm without a stock of its own is never sold out. */
export function isNormSoldOut({ stockCount }: Norm): boolean {
  return isSet(stockCount) && Number(stockCount) <= 0
}
