import type { ChosenRole } from '../account/role'
import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import type { Product } from '../goods/product'
import type { ProductDetail } from '../goods/productDetail'
import { isPersonal } from '../account/role'
import { sameCode } from '../common/codes'
import { priceValue } from '../common/money'
import { buildRoute } from '../common/route'
import { getFloorPriceUnit } from '../goods/units'

/** The places of the home page for which the platform picks goods. */
export const IndexType = { Bargains: 1, Popular: 2, Dishes: 3, Taste: 4, Featured: 5, Origin: 6 } as const

export interface ExclusiveModule {
  id: number
  indexType?: Code | null
  /** The picture of the module's title. */
  exclusiveUrl?: string | null
  backgroundUrl?: string | null
  backgroundColor?: string | null
  productListVos?: { picUrl?: string | null, productNormEntity?: { unitPrice?: Fen } | null }[] | null
}

export interface ExclusiveProduct extends Product {
  /** A wide picture. */
  outImage?: string | null
  /** Where the product comes from. */
  productExtPro?: string | null
  /** For dishes only. */
  productWebCharDetailVo?: Pick<ProductDetail, 'proList' | 'detailPicList'> | null
}

/** The flash sale that runs, or the next one. */
export interface FlashSaleActivity {
  id: number
  countdownSeconds?: number | null
  nextStartCountdownSeconds?: number | null
  productList?: { productPic?: string | null, activitySalePrice?: Fen }[] | null
}

export interface SaleRegion {
  regionName: string
  parentRegionName?: string | null
}

export interface PriceLine {
  amount: Fen
  /** `amount` is the lowest of several prices. */
  from: boolean
  unit: string
}

/** The price that the first norm is shown with, else the product's lowest. */
export function priceLine(product: Product, { members = false } = {}): PriceLine {
  const norms = product.normWeChartVo ?? []
  if (priceValue(norms[0]?.showPrice))
    return { amount: norms[0].showPrice, from: false, unit: norms[0].showUnit ?? '' }
  const from = norms.length > 1
  return members && product.memberPrice
    ? { amount: product.memberPrice, from, unit: product.priceUnitName ?? '' }
    : { amount: product.floorPrcie, from, unit: getFloorPriceUnit(product) }
}

export function isBargainHall({ indexType }: ExclusiveModule): boolean {
  return sameCode(indexType, IndexType.Bargains)
}

export function exclusiveTarget(module: ExclusiveModule, role?: ChosenRole): string {
  const look = { exclusiveId: module.id, bgImg: module.backgroundUrl, bgColor: module.backgroundColor }
  if (!isBargainHall(module))
    return buildRoute('/pages/activity/popularGoods', look)
  return role && isPersonal(role)
    ? buildRoute('/pages/activity/exclusiveGoods', { type: IndexType.Bargains })
    : buildRoute('/pages/activity/midnightSnack/midnightSnack', look)
}

/** What the strip counts down to: the end of the sale, else the start of the next. */
export function saleCountdown({ countdownSeconds, nextStartCountdownSeconds }: FlashSaleActivity, now: number) {
  if (Number(countdownSeconds) > 0)
    return { label: '距结束：', deadline: now + countdownSeconds! * 1000 }
  if (Number(nextStartCountdownSeconds) > 0)
    return { label: '距开始：', deadline: now + nextStartCountdownSeconds! * 1000 }
}

export function regionLabel({ regionName, parentRegionName }: SaleRegion): string {
  return parentRegionName ? `${parentRegionName} · ${regionName}` : regionName
}

export function regionPlace({ regionName, parentRegionName }: SaleRegion) {
  return { province: parentRegionName || regionName, city: regionName }
}
