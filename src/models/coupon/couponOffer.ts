import type { Choice } from '../common/choices'
import type { CouponOffer, ScopeEntry } from './coupon'
import { sameCode } from '../common/codes'
import { price } from '../common/money'
import { CouponScope, CouponSource, isMerchants, periodText } from './coupon'

export const COUPON_SOURCES: Choice<number>[] = [
  { value: CouponSource.Platform, label: '平台券' },
  { value: CouponSource.Merchant, label: '商家券' },
  { value: CouponSource.PointsMall, label: '积分商城券' },
]

export function isReceived({ isReceive }: CouponOffer): boolean {
  return sameCode(isReceive, 1)
}

/** An offer's validity and supplier; offers of the points mall show neither. */
export function offerLines(offer: CouponOffer): string[] {
  if (isMerchants(offer))
    return [`失效时间：${offer.endTimeStr ?? ''} ${offer.useEndTimeStr ?? ''}`, `供应商：${offer.supplierName ?? ''}`]
  return sameCode(offer.couponsSource, CouponSource.Platform) ? [periodText(offer)] : []
}

export function offerScope({ couponsType, couponsTypes, productRelationList }: CouponOffer): ScopeEntry[] {
  return sameCode(couponsType, CouponScope.Products)
    ? (productRelationList ?? []).map(({ productName }) => ({ name: productName }))
    : (couponsTypes ?? []).map(({ productTypeName, typeSource }) => ({ name: productTypeName, typeSource }))
}

/** What an offer says in its supplier's storefront. */
export function storefrontTexts(offer: CouponOffer) {
  const yuan = (fen?: number | null) => fen ? price(fen) : ' - '
  const hours = offer.useEndTimeStr ? ` ${offer.useStartTimeStr ?? ''}-${offer.useEndTimeStr}` : ''
  return { amount: yuan(offer.price), threshold: `满${yuan(offer.fullPrice)}元-${yuan(offer.price)}元`, validity: (offer.endTimeStr ?? '') + hours }
}
