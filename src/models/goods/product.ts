import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'

/** 1 same day, 2 next day. */
export type DeliveryType = 1 | 2

/** A pack of a product, which is what goes into the cart. */
export interface Norm {
  id: number
  skuValue?: string | null
  /** Units of stock that one norm takes up. */
  amount?: number | null
  /** Price units in one package of a supplier's goods. */
  noteAmount?: number | null
  priceUnitName?: string | null
  packgeUnitName?: string | null
  noteUnitName?: string | null
  notePackgeUnitName?: string | null
  /** The price of one norm. */
  truePrice?: Fen
  /** The price of one price unit. */
  unitPrice?: Fen
  tagTruePrice?: Fen
  originalPrice?: Fen
  originalUnitPrice?: Fen
  promotePrice?: Fen
  memberPrice?: Fen
  showPrice?: Fen
  showUnit?: string | null
  /** The member discount. */
  ratio?: number | null
  productActivityType?: Code | null
  /** Beyond `limitAmount` norms, the price from before the activity applies. */
  formerTruePrice?: Fen
  limitAmount?: number | null
  isActivity?: Code | null
  /** What a promotion asks for: 2 related goods, 3 an order amount of `fullPrice`. */
  promotionalCondition?: Code | null
  fullPrice?: number | null
  /** Counted in norms. */
  stockCount?: number | null
  normShoppingCartCount?: number | null
  shoppingCartId?: number | string | null
  instanceId?: number | string | null
  supplierId?: number | null
}

/** A property of a product: of source type 2 an attribute, 3 a tag. */
export interface Property {
  propertiesId: Code
  propertiesName?: string | null
  sourceType?: Code | null
  extPro?: string | null
}

export interface Picture {
  thumbnailUrl: string
  /** 1: the main one. */
  thumbnailType?: number | null
}

/** What a screen sets on a product for the cart: where it was found and how it is bought. */
export interface PurchaseMarks {
  trafficSource?: Code | null
  /** 1 night snack, 2 ordinary goods. */
  bookProductSource?: number | null
  instanceId?: number | string | null
  isSelfExtract?: Code | null
  storageCode?: string | null
  pointsParadiseId?: number | string | null
  /** 1: member-equity goods, which cost nothing. */
  equityType?: Code | null
  govEnterId?: number | string | null
  isWholesale?: Code | null
}

/** Goods as lists name them. A record with a `productNormId` stands for one norm, and has that norm's members too. */
export interface Product extends PurchaseMarks, Norm {
  /** The product's id, in records whose `id` belongs to something else, such as a cart line. */
  productId?: number | null
  productNormId?: number | null
  productName: string
  productCode?: string | null
  picUrl?: string | null
  /** The picture in cart lines and the like, which have no `picUrl`. */
  productPic?: string | null
  picList?: Picture[] | null
  proList?: Property[] | null
  tagList?: { tagName?: string | null }[] | null
  normWeChartVo?: Norm[] | null
  typeId?: number | null
  secondTypeId?: number | null
  thirdTypeId?: number | null
  /** The ids of the category levels, joined by commas. */
  parentIds?: string | null
  supplierName?: string | null

  /** The price that lists show; absent where prices are masked. */
  minPrice?: Fen
  maxPrice?: Fen
  /** The product's lowest price; spelt so by the backend. */
  floorPrcie?: Fen
  /** The name of `floorPrcie` in the lists of home modules. */
  floorPrice?: Fen
  /** The norm that has the lowest price. */
  minNormId?: number | null
  dropTruePrice?: Fen
  /** What is paid besides points. */
  pointsPrice?: Fen
  isMinPrice?: Code | null
  isUseCoupons?: Code | null
  isPromotional?: Code | null
  /** 1: the product is a gift; 2, with `isReceiveFullGift` 2: a gift comes with it. */
  isFullGift?: Code | null
  isReceiveFullGift?: Code | null
  isClickReceiveFullGift?: Code | null

  /** 1: no more than `stockCount` price units can be sold. */
  stockSale?: Code | null
  /** The stock of pick-up goods. */
  stock?: number | null
  deliveryType?: DeliveryType | null
  /** 1: delivery starts the day after tomorrow. */
  isNextDayProduct?: Code | null
  /** 1: the buyer pays for the weight that is delivered. */
  isMoreAndLess?: Code | null
  monthSaleCount?: number | null

  isBuyed?: Code | null
  isLooked?: Code | null
  /** Bought in the last thirty days, whatever the name says. */
  lastSevenDayAmount?: number | null
  /** How many are in the cart, for goods that are counted by product and not by norm. */
  shoppingCartCount?: number | null
  /** On cart lines: 1 when the coupon that was asked about applies. */
  isCanUseCoupon?: Code | null
  /** On cart lines: the user who put the goods into the cart. */
  userCode?: string | null
}

export function isSoldOut({ stockSale, stockCount }: Pick<Product, 'stockSale' | 'stockCount'>): boolean {
  return sameCode(stockSale, 1) && !(Number(stockCount) > 0)
}

/** The remaining stock of the platform's own goods when little is left, such as "剩余8斤". */
export function lowStockText({ supplierId, stockSale, stockCount, priceUnitName }: Partial<Product>): string {
  const low = !supplierId && sameCode(stockSale, 1) && stockCount! >= 1 && stockCount! <= 10
  return low ? `剩余${stockCount}${priceUnitName ?? ''}` : ''
}

export const DESCRIPTION = 12

/** The properties that a card lists, by their source; the description is never among them. */
export function propertyTexts({ proList }: Pick<Product, 'proList'>, source: 'attribute' | 'tag'): string[] {
  const sourceType = source === 'attribute' ? 2 : 3
  return (proList ?? [])
    .filter(property => sameCode(property.sourceType, sourceType) && !sameCode(property.propertiesId, DESCRIPTION))
    .map(({ extPro }) => extPro ?? '')
}
