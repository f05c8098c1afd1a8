import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'
import { dealHoursTime, parseTime } from '../common/dates'
import { lineTotal, plainYuan } from '../common/money'

export const CouponSource = { Platform: 1, Merchant: 2, PointsMall: 3 } as const
export const CouponScope = { All: 0, Categories: 1, Products: 2 } as const
export const CouponKind = { Amount: 1, Discount: 2 } as const
export const CouponChannel = { App: 1, MiniProgram: 2, Both: 3 } as const
export const CouponState = { Usable: 1, Used: 2, Expired: 3 } as const
/** Why a coupon names a category. */
export const TypeSource = { Scope: 1, FirstCondition: 2, SecondCondition: 3 } as const

export interface CouponCategory {
  productTypeId: number
  productTypeName: string
  typeSource?: number | null
}

export interface CouponProduct {
  productId?: number | null
  productName: string
}

/** A coupon that a buyer holds or is offered; amounts in fen. */
export interface Coupon {
  /** The id of the buyer's own coupon, or of the offer. */
  id: number
  /** The id of the offer that the buyer's coupon came from. */
  couponsId?: number | null
  couponsName: string
  couponsSource?: number | null
  couponsType: number
  fullType?: number | null
  price: number
  /** The percentage of the price that is still paid with a discount coupon. */
  discount?: number | null
  /** The amount of goods from which on the coupon applies. */
  fullPrice?: number | null
  platformUse?: number | null
  /** Whether the coupon can be used for the goods in question. */
  useFlag?: boolean | null
  sendState?: number | null
  validDay?: number | null
  startTime?: Time
  endTime?: Time
  /** The time at which the coupon ends on its last day, in seconds after midnight. */
  useEndTime?: number | null
  remark?: string | null
  supplierId?: number | null
  supplierName?: string | null
  typeEntityList?: CouponCategory[] | null
  productEntityList?: CouponProduct[] | null
  /** 1: minimum amounts must also be spent in the categories below. */
  minFullPriceType?: number | null
  minFullPrice?: number | null
  minFullPriceTypeEntityList?: CouponCategory[] | null
  minTwoFullPrice?: number | null
  minTwoFullPriceTypeEntityList?: CouponCategory[] | null
}

/** A coupon in the coupon centre. */
export interface CouponOffer extends Coupon {
  /** 1: the buyer has it already. */
  isReceive?: number | null
  endTimeStr?: string | null
  useStartTimeStr?: string | null
  useEndTimeStr?: string | null
  couponsTypes?: CouponCategory[] | null
  productRelationList?: CouponProduct[] | null
}

/** A red envelope that an order has earned. */
export interface RedOffer {
  id: number
  redPrice?: number | null
  activeName?: string | null
  activeLabel?: string | null
  /** The pictures of the closed and of the open envelope. */
  expansionUrl?: string | null
  receiveUrl?: string | null
}

export interface RedEnvelope {
  id: number
  redPrice: number
  redActiveName: string
  startTime?: Time
  endTime?: Time
}

export function isDiscount({ fullType }: Pick<Coupon, 'fullType'>): boolean {
  return sameCode(fullType, CouponKind.Discount)
}

export function isMerchants({ couponsSource }: Coupon): boolean {
  return sameCode(couponsSource, CouponSource.Merchant)
}

export function discountText({ discount }: Pick<Coupon, 'discount'>): string {
  return `${(discount ?? 0) / 10}折`
}

export function thresholdText({ fullPrice }: Pick<Coupon, 'fullPrice'>): string {
  return fullPrice ? `满${plainYuan(fullPrice)}元可用` : '无门槛'
}

export function platformText(platformUse: Coupon['platformUse']): string {
  return ['', 'APP专属', '小程序专属', '通用'][Number(platformUse)] ?? ''
}

/** The validity line of a held coupon. */
export function expiryText({ endTime, useEndTime }: Coupon): string {
  return `到期时间：${useEndTime ? `${parseTime(endTime, 'y-m-d')} ${dealHoursTime(useEndTime, 'toD')}` : parseTime(endTime)}`
}

/** The validity line of personal, used and expired coupons. */
export function periodText({ startTime, endTime }: Pick<Coupon, 'startTime' | 'endTime'>): string {
  return `有效期：${parseTime(startTime, 'y.m.d')}-${parseTime(endTime, 'y.m.d')}`
}

export function scopeText({ couponsType }: Coupon): string {
  return ['适用全部商品', '适用指定分类', '适用指定商品'][Number(couponsType)] ?? ''
}

/** Whether the coupon is for some goods only. */
export function isLimited({ couponsType }: Coupon): boolean {
  return sameCode(couponsType, CouponScope.Categories) || sameCode(couponsType, CouponScope.Products)
}

export function hasConditions({ minFullPriceType }: Coupon): boolean {
  return sameCode(minFullPriceType, 1)
}

/** One line of the popup that shows what a coupon applies to. */
export interface ScopeEntry {
  name: string
  typeSource?: number | null
}

/** The products that a coupon applies to, or its categories followed by those of its conditions. */
export function scopeOf(coupon: Coupon): ScopeEntry[] {
  if (sameCode(coupon.couponsType, CouponScope.Products))
    return (coupon.productEntityList ?? []).map(({ productName }) => ({ name: productName }))
  const own = isLimited(coupon) ? [coupon.typeEntityList] : []
  const conditions = hasConditions(coupon) ? [coupon.minFullPriceTypeEntityList, coupon.minTwoFullPriceTypeEntityList] : []
  return [...own, ...conditions].flatMap(list => list ?? []).map(({ productTypeName, typeSource }) => ({ name: productTypeName, typeSource }))
}

/** What a search for coupons needs to know of a line of goods. */
export interface CouponLine {
  productId: number
  productFirstType?: number | null
  supplierId?: number | null
  truePrice?: Fen
  amount: number
}

/** What a search for coupons tells of the goods: the total of each line and of each first-level category. */
export function couponGoods(lines: CouponLine[]) {
  return {
    couponsProductIds: lines.map(line => ({ productId: line.productId, totalMoney: totalOf(line) })),
    couponsTypes: totalsBy(lines, ({ productFirstType }) => ({ productFirstType })),
  }
}

/** What a search for merchant coupons tells of the goods: the same totals, with the supplier of each. */
export function merchantCouponGoods(lines: CouponLine[]) {
  return {
    couponsProductIds: lines.map(line => ({ productId: line.productId, totalMoney: totalOf(line), supplierId: line.supplierId })),
    supplierCouponsTypes: totalsBy(lines, ({ supplierId, productFirstType }) => ({ supplierId, productFirstType })),
  }
}

function totalOf({ truePrice, amount }: CouponLine): number {
  return lineTotal(truePrice, amount)
}

function totalsBy<Group extends object>(lines: CouponLine[], groupOf: (line: CouponLine) => Group) {
  const totals = new Map<string, Group & { totalMoney: number }>()
  for (const line of lines) {
    const group = groupOf(line)
    const key = Object.values(group).join()
    totals.set(key, { ...group, totalMoney: (totals.get(key)?.totalMoney ?? 0) + totalOf(line) })
  }
  return [...totals.values()]
}
