import type { Gift } from './productDetail'
import type { SortEntry } from './sort'

/** A supplier as buyers see it. */
export interface StorefrontSupplier {
  id: number
  aliasName?: string | null
  supplierProductCountVo?: { productCount?: number | null, productMonthSaleCount?: number | null } | null
  /** Paths of pictures, with commas between them. */
  businessLicenseUrl?: string | null
  foodBusinessLicense?: string | null
}

export const GiftRelation = { AllGoods: 1, ListedGoods: 2 } as const

/** What has to be bought for a gift. */
export interface GiftConditions {
  fullPrice?: number | null
  limitGiftAmount?: number | null
  relationType?: number | null
  relationProductNormList?: Gift[] | null
}

export const storefrontSorts: SortEntry[] = [
  { id: 2, sortName: '价格', hasType: true, value: 1 },
  { id: 3, sortName: '销量', value: 2 },
  { id: 4, sortName: '新品' },
]
