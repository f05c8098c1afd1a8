import type { CartLine, CartTotals, FullReductionTier } from '../cart/cartLine'
import type { Coupon } from '../coupon/coupon'
import type { Norm } from '../goods/product'
import { isSelfDefined } from '../cart/cartLine'
import { sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { calcPrice, price, priceValue, yuanText } from '../common/money'

/** Goods on their way into an order; only those from the cart have an `id`. */
export type DraftLine = Partial<Omit<CartLine, 'normWeChartVo'>> & Pick<CartLine, 'productId' | 'productName' | 'amount'> & {
  normWeChartVo?: Norm | Norm[] | null
  /** 0: sold by weight. */
  confirmNorm?: number | null
}

export const ListedDiscount = { Coupon: 1 } as const

/** What every buying entry hands to the confirm page; amounts in fen. */
export interface OrderDraft {
  wareList: DraftLine[]
  /** The number of pieces. */
  wareNum: number
  totalPrice: number
  /** The price of the goods after the full reduction. */
  realPrice: number
  reducedPrice: number
  reduced?: FullReductionTier
  purchaseId?: number | string
  isNewGroupPurchase?: 1
  /** For the goods list only. */
  discountsList?: { discountName: string, discountPrice: number, type?: number | null }[]
  totalDiscount?: number
  /** What the discounts leave; without it, `realPrice` is shown. */
  netPrice?: number
}

export function draftOf(wareList: DraftLine[], { count, total, real, reduction, reduced }: CartTotals): OrderDraft {
  return { wareList, wareNum: count, totalPrice: total, realPrice: real, reducedPrice: reduction, ...(reduction && { reduced }) }
}

/** A copy whose prices are whole fen. */
export function readDraft(draft: OrderDraft): OrderDraft {
  const wareList = draft.wareList.map(line => ({
    ...line,
    truePrice: priceValue(line.truePrice),
    unitPrice: priceValue(line.unitPrice),
    originalPrice: priceValue(line.originalPrice),
    originalUnitPrice: priceValue(line.originalUnitPrice),
  }))
  return { ...draft, wareList }
}

/** Whether the lists share goods. They are compared by norm, as only lines of the cart have an id. */
export function sharesGoods(some: DraftLine[], others: DraftLine[]): boolean {
  const key = (line: DraftLine) => isSelfDefined(line) ? `${line.productGrade} ${line.id}` : `${line.productId} ${line.productNormId}`
  const keys = others.map(key)
  return some.some(line => keys.includes(key(line)))
}

/** Goods that come the day after tomorrow at the earliest. */
export function nextDayLines({ wareList }: OrderDraft): DraftLine[] {
  return wareList.filter(({ isNextDayProduct }) => sameCode(isNextDayProduct, 1))
}

export function reductionName({ fullNumber, subtractNumber }: FullReductionTier): string {
  return `首单满${yuanText(fullNumber)}减${yuanText(subtractNumber)}`
}

/** The draft for the goods list, with every discount of the order. */
export function withDiscounts(draft: OrderDraft, coupon: Coupon | undefined, couponPrice: number, merchantCoupons: Coupon[] = []): OrderDraft {
  const { reduced, totalPrice } = draft
  const coupons = [...coupon ? [{ ...coupon, price: couponPrice }] : [], ...merchantCoupons]
  const discountsList = [
    ...coupons.map(({ couponsName, price }) => ({ discountName: couponsName, discountPrice: Number(price), type: ListedDiscount.Coupon })),
    ...reduced ? [{ discountName: reductionName(reduced), discountPrice: reduced.subtractNumber }] : [],
  ]
  const totalDiscount = sum(discountsList, ({ discountPrice }) => discountPrice)
  return { ...draft, discountsList, totalDiscount, netPrice: totalPrice - totalDiscount }
}

/** Sold by weight, and settled after weighing. */
export function isWeighed({ confirmNorm }: DraftLine): boolean {
  return sameCode(confirmNorm, 0)
}

/** What the goods list says of a line: its norm, the price of one, and how much it comes to. */
export function lineTexts(line: DraftLine) {
  const { pack, unit, packUnit } = packageOf(line)
  const loose = unit === packUnit
  const total = `${calcPrice(line.truePrice, line.amount)}元`
  const unitPrice = `${price(priceValue(line.truePrice))}元/ ${loose ? pack ?? '' : ''}${packUnit}`
  if (isSelfDefined(line))
    return { norm: line.productNorm ?? '', unitPrice, total }
  const units = Number(((pack ?? 1) * line.amount).toFixed(3))
  const quantity = line.supplierId && !loose ? `${line.amount}${packUnit}` : `${units}${unit}`
  return { norm: `${pack ?? ''}${unit}${loose ? '' : `/${packUnit}`}`, unitPrice, total: `${quantity}/${total}` }
}

export function bigBPriceText({ unitPrice, notePackgeUnitName }: DraftLine): string {
  return `单价：${price(priceValue(unitPrice))}元/${notePackgeUnitName ?? ''}`
}

/** The line's norm record knows the units; a line without one has them itself. */
function packageOf(line: DraftLine) {
  const norm = Array.isArray(line.normWeChartVo) ? undefined : line.normWeChartVo
  return {
    pack: line.supplierId ? line.noteAmount : norm?.noteAmount ?? line.normAmount,
    unit: (norm ?? line).priceUnitName ?? '',
    packUnit: (norm ?? line).packgeUnitName ?? '',
  }
}
