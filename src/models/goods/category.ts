import type { Fen } from '../common/money'
import type { Product } from './product'

type Id = number | string

/** A node of the three category levels. */
export interface ProductType {
  id: Id
  typeName: string
  firstTypeUrl?: string | null
}

/** An activity that goods of a first-level category take part in. */
export interface ActivityType {
  activityType: number
  activityName: string
}

/** One norm of a product at its activity price; `id` is the activity entry's own. */
export interface ActivityProduct extends Product {
  productId: number
  normId: number
  skuValue: string
  unitPrice: Fen
  truePrice: Fen
  activityType: number
  /** 2: the activity price applies. */
  activityPriceFlag: number
  activityUnitPrice: Fen
  activitySalePrice: Fen
}

/** A category whose goods are delivered at set times, which the buyer is told. */
export const VALUE_MARKET = { id: 11066, typeName: '超值卖场' }

/** The width of a first-level category, and of the part of their strip that is seen, in rpx. */
const ITEM = 132
const STRIP = 639

/** How far the strip is moved so that a chosen category and the one after it are seen. */
export function stripOffset(position: number): number {
  return ITEM * (position + 1) > STRIP ? ITEM * (position + 2) - STRIP : 0
}
