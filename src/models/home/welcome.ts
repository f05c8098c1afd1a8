import type { Coupon } from '../coupon/coupon'
import { sameCode } from '../common/codes'
import { price } from '../common/money'
import { CouponKind, discountText, isDiscount } from '../coupon/coupon'

/** What a new user's coupon says; one of an unknown kind says nothing. */
export function welcomeTexts(coupon: Pick<Coupon, 'fullType' | 'price' | 'discount' | 'fullPrice'>) {
  const condition = (gain: string) => coupon.fullPrice ? `满${price(coupon.fullPrice)}${gain}` : '无门槛'
  if (isDiscount(coupon))
    return { worth: discountText(coupon), condition: condition(`打${discountText(coupon)}`) }
  if (sameCode(coupon.fullType, CouponKind.Amount))
    return { worth: `￥${price(coupon.price)}`, condition: condition(`减${price(coupon.price)}`) }
  return { worth: '', condition: '' }
}
