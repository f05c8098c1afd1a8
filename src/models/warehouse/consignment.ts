import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import type { Fen } from '../common/money'
import type { Property } from '../goods/product'

export interface ConsignableType {
  typeId: Code
  typeName: string
}

/** A norm of the platform's goods that staff may order for their warehouse. */
export interface ConsignableGoods {
  productId: number
  productNormId: number
  productName: string
  productUrl?: string | null
  proList?: Property[] | null
  skuValue?: string | null
  truePrice?: Fen
  stockCount?: number | null
  /** The most that may be consigned; 0 for no limit. */
  maxNum?: number | null
  normShoppingCartCount?: number | null
  shoppingCartId?: Code | null
}

/** A line of a stocking order. */
export interface ConsignedLine {
  id: number
  productName: string
  amount: number
  examineState?: Code | null
}

export const EXAMINE_STATES: Choice[] = [
  { value: 1, label: '待审核', tone: 'orange' },
  { value: 2, label: '审核通过', tone: 'green' },
  { value: 3, label: '审核未通过', tone: 'grey' },
]

/** The highest number that the amount box takes. */
export function boxLimit({ maxNum, stockCount }: Pick<ConsignableGoods, 'maxNum' | 'stockCount'>): number {
  return Number(maxNum) > 0 ? Number(maxNum) : stockCount ?? 0
}

/** How much of a wanted amount goes into the cart: no more than the box allows, and no more than there is. */
export function consignedAmount(goods: Pick<ConsignableGoods, 'maxNum' | 'stockCount'>, wanted: number) {
  const stock = goods.stockCount ?? 0
  const amount = Math.max(0, Math.min(wanted, boxLimit(goods), stock))
  return { amount, isAllStock: wanted > 0 && amount === stock }
}
