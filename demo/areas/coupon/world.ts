/** Amounts in fen. */
export interface Coupon {
  id: number
  couponsId: number
  couponsName: string
  /** 0 all goods, 1 the given categories, 2 the given products. */
  couponsType: number
  typeEntityList: { productTypeId: number, productTypeName: string }[]
  productEntityList: { productId: number, productName: string }[]
  price: number
  fullPrice: number
  /** 1 this app, 2 the mini program, 3 both. */
  platformUse: 1 | 2 | 3
}

const offers: [string, number, number, Coupon['platformUse'], [number, string]?][] = [
  ['满减通用券', 500, 8000, 3],
  ['蔬菜专享券', 1500, 15000, 1, [11001, '蔬菜']],
  ['粮油大额券', 3000, 50000, 3, [11006, '米面粮油']],
  ['肉禽满减券', 2000, 30000, 1, [11002, '肉禽']],
  ['小程序尝鲜券', 300, 3000, 2],
  ['调料补货券', 1000, 12000, 3, [11007, '调料']],
]

export const coupons: Coupon[] = offers.map(([couponsName, price, fullPrice, platformUse, type], n) => ({
  id: 7001 + n,
  couponsId: 601 + n,
  couponsName,
  couponsType: type ? 1 : 0,
  typeEntityList: type ? [{ productTypeId: type[0], productTypeName: type[1] }] : [],
  productEntityList: [],
  price,
  fullPrice,
  platformUse,
}))

/** Whether the coupon can be used on the goods of a cart line. */
export function couponFits({ couponsType, typeEntityList }: Coupon, { productFirstType }: { productFirstType: number }): boolean {
  return !couponsType || typeEntityList.some(({ productTypeId }) => productTypeId === productFirstType)
}
