import type { Coupon, CouponLine } from './coupon'
import { sameCode } from '../common/codes'
import { sum } from '../common/lists'
import { CouponChannel, couponGoods, isDiscount } from './coupon'

/** The coupons of one supplier that an order can use; it takes one of them at most. */
export interface MerchantCoupons {
  supplierId: number
  supplierName: string
  couponsCount: number
  sendRecordDetailList?: Coupon[] | null
}

/** The merchant coupons of an order, as they are kept while their page is open. */
export interface MerchantChoice {
  origionCoupons: MerchantCoupons[]
  selectedCoupons: Coupon[]
  totalDiscountPrice: number
}

/** How the goods of an order meet a coupon's categories and threshold; amounts in fen. */
export interface CouponUsage {
  bookTotalMoney?: number | null
  /** The part of `bookTotalMoney` in the coupon's categories. */
  couponsTotalMoney?: number | null
  fullPrice?: number | null
  diffPrice?: number | null
  /** `flag`: the category lies in the coupon's scope. */
  bookFirstTypeNameList?: { firstTypeId: number, firstTypeName: string, totalMoney: number, flag?: boolean | null }[] | null
  couponsFirstTypeList?: { firstTypeId: number, firstTypeName: string }[] | null
}

/** The coupon that an order takes unless the buyer chooses another. */
export function firstUsable(coupons: Coupon[]): Coupon | undefined {
  return coupons.find(isUsable)
}

/** The same where the goods are all there is to pay: an order that costs nothing would be refused. */
export function firstPayable(coupons: Coupon[], { wareList, realPrice }: { wareList: CouponLine[], realPrice: number }): Coupon | undefined {
  return firstUsable(coupons.filter(coupon => couponValue(coupon, wareList) < realPrice))
}

/** Whether the buyer's choice is still offered; the choice to take no coupon always is. */
export function staysOffered(choice: Coupon | undefined, coupons: Coupon[]): boolean {
  return !choice || coupons.some(coupon => isUsable(coupon) && sameCode(coupon.id, choice.id))
}

function isUsable({ useFlag, platformUse }: Coupon): boolean {
  return !!useFlag && (sameCode(platformUse, CouponChannel.App) || sameCode(platformUse, CouponChannel.Both))
}

/** What a coupon takes off these goods. A discount applies to the categories that the coupon names. */
export function couponValue(coupon: Coupon, lines: CouponLine[]): number {
  if (!isDiscount(coupon))
    return Number(coupon.price) || 0
  const { couponsTypes } = couponGoods(lines)
  const covered = (coupon.typeEntityList ?? []).flatMap(({ productTypeId }) => couponsTypes.filter(({ productFirstType }) => sameCode(productFirstType, productTypeId)))
  return Math.floor(sum(covered.map(({ totalMoney }) => totalMoney)) * (100 - (coupon.discount ?? 100)) / 100)
}

/** Without a selection, the first coupon of each supplier is chosen. */
export function merchantChoice(groups: MerchantCoupons[], selected = groups.flatMap(group => group.sendRecordDetailList?.slice(0, 1) ?? [])): MerchantChoice {
  return { origionCoupons: groups, selectedCoupons: selected, totalDiscountPrice: sum(selected.map(({ price }) => Number(price))) }
}

/** The buyer's choice without the coupons that are no longer offered; if none is left, the usual choice. */
export function keptMerchants(choice: MerchantChoice | undefined, groups: MerchantCoupons[]): MerchantChoice | undefined {
  const isChosen = ({ id }: Coupon) => choice?.selectedCoupons.some(coupon => sameCode(coupon.id, id))
  const kept = groups.flatMap(group => group.sendRecordDetailList?.filter(isChosen) ?? [])
  return choice && merchantChoice(groups, kept.length ? kept : undefined)
}
