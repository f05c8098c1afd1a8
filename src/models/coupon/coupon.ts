import type { CartLine } from '../cart/cartLine'
import { lineTotal } from '../common/money'

/** A coupon that the buyer holds; amounts in fen. */
export interface Coupon {
  id: number
  couponsId: number
  couponsName: string
  /** 0 for all goods, 1 for categories, 2 for products. */
  couponsType: number
  price: number
  /** What the goods have to reach. */
  fullPrice: number
  /** Whether the goods asked about reach it. */
  useFlag?: boolean | null
  validDay?: number | null
  endTime?: number | string | null
  typeEntityList?: { productTypeId?: number, productTypeName?: string }[] | null
}

/** What a search for coupons tells of the goods: the total of each line and of each first-level category. */
export function couponGoods(lines: CartLine[]) {
  const totals = new Map<CartLine['productFirstType'], number>()
  const couponsProductIds = lines.map(({ productId, productFirstType, truePrice, amount }) => {
    const totalMoney = lineTotal(truePrice, amount)
    totals.set(productFirstType, (totals.get(productFirstType) ?? 0) + totalMoney)
    return { productId, totalMoney }
  })
  return { couponsProductIds, couponsTypes: [...totals].map(([productFirstType, totalMoney]) => ({ productFirstType, totalMoney })) }
}
