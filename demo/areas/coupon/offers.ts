import type { Coupon, CouponCategory } from '../../../src/models/coupon/coupon'
import { CouponChannel, CouponKind, CouponScope, CouponSource, TypeSource } from '../../../src/models/coupon/coupon'
import { suppliers } from '../goods/world'

/** A coupon on offer; its `id` is the `couponsId` of the coupons that buyers hold. */
export interface Offer extends Coupon {
  fullPrice: number
  couponsSource: number
  /** Buyers don't start with this coupon, but can take it in the coupon centre. */
  isNew?: boolean
}

const TYPES = { 蔬菜: 11001, 肉禽: 11002, 米面粮油: 11006, 调料: 11007 }

function categories(typeSource: number, ...names: (keyof typeof TYPES)[]): CouponCategory[] {
  return names.map(productTypeName => ({ productTypeId: TYPES[productTypeName], productTypeName, typeSource }))
}

const only = (...names: (keyof typeof TYPES)[]) => ({ couponsType: CouponScope.Categories, typeEntityList: categories(TypeSource.Scope, ...names) })
const from = (supplier: number) => ({ couponsSource: CouponSource.Merchant, ...suppliers[supplier] })
const inApp = { platformUse: CouponChannel.App }
const personal = { couponsSource: CouponSource.PointsMall }

/** Name, reduction in fen, and the amount from which it applies. */
const table: [string, number, number, Partial<Offer>?][] = [
  ['满减通用券', 500, 8000, { remark: '全场商品可用，每单限用一张' }],
  ['蔬菜专享券', 1500, 15000, { ...only('蔬菜'), ...inApp, useEndTime: 18 * 3600 }],
  ['粮油大额券', 3000, 50000, only('米面粮油')],
  ['肉禽满减券', 2000, 30000, { ...only('肉禽'), ...inApp }],
  ['小程序尝鲜券', 300, 3000, { platformUse: CouponChannel.MiniProgram }],
  ['调料补货券', 1000, 12000, only('调料')],
  ['荤素搭配券', 2500, 40000, {
    ...only('蔬菜', '肉禽'),
    minFullPriceType: 1,
    minFullPrice: 15000,
    minFullPriceTypeEntityList: categories(TypeSource.FirstCondition, '米面粮油'),
    minTwoFullPrice: 5000,
    minTwoFullPriceTypeEntityList: categories(TypeSource.SecondCondition, '调料'),
  }],
  ['周末备货券', 1200, 20000, { isNew: true, remark: '周末客人多，提前备好货' }],
  ['时蔬立减券', 550, 0, { ...only('蔬菜'), isNew: true }],

  ['黔味满减券', 600, 5000, from(0)],
  ['黔味回头客券', 200, 2000, from(0)],
  ['惠水鲜菜券', 300, 3000, { ...from(1), ...only('蔬菜'), useEndTime: 20 * 3600 }],
  ['冷鲜肉食券', 800, 10000, from(2)],
  ['老街坊开业券', 500, 6000, { ...from(3), isNew: true }],

  ['新人满减券', 300, 3000, personal],
  ['蔬菜八五折券', 0, 2000, { ...personal, ...only('蔬菜'), fullType: CouponKind.Discount, discount: 85 }],
  ['家庭囤货券', 2000, 19900, personal],
  ['积分兑换券', 500, 5000, { ...personal, ...only('肉禽'), isNew: true }],
]

export function seedOffers(products: { id: number, productName: string }[]): Offer[] {
  const productEntityList = products.map(({ id, productName }) => ({ productId: id, productName }))
  const rows: typeof table = [...table, ['单品直减券', 400, 20000, { couponsType: CouponScope.Products, productEntityList }]]
  return rows.map(([couponsName, price, fullPrice, more], n) => ({
    id: 601 + n,
    couponsName,
    couponsSource: CouponSource.Platform,
    couponsType: CouponScope.All,
    fullType: CouponKind.Amount,
    platformUse: CouponChannel.Both,
    price,
    fullPrice,
    typeEntityList: [],
    productEntityList: [],
    minFullPriceType: 0,
    ...more,
  }))
}
