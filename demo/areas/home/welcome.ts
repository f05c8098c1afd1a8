import type { Answers, Ask } from '../../answer'
import type { Offer } from '../coupon/offers'
import { CouponChannel, CouponKind, CouponScope, CouponSource } from '../../../src/models/coupon/coupon'
import { need, Refusal } from '../../answer'
import { heldBy, issue, VALID_DAYS } from '../coupon/world'
import { ordersOfBuyer } from '../order/world'
import { homeOf } from './world'

const OFFERS: Offer[] = [
  { couponsName: '新人见面礼', price: 500, fullPrice: 0 },
  { couponsName: '新人首单券', price: 1000, fullPrice: 5900 },
  { couponsName: '新人折扣券', price: 0, fullPrice: 9900, fullType: CouponKind.Discount, discount: 85 },
].map((offer, n) => ({
  id: 691 + n,
  couponsSource: CouponSource.PointsMall,
  couponsType: CouponScope.All,
  fullType: CouponKind.Amount,
  platformUse: CouponChannel.Both,
  validDay: VALID_DAYS,
  ...offer,
}))

/** The coupons for those who have never ordered. */
export const welcome: Answers = {
  findNewCouponsByParam: held,
  newCheck: mayClaim,
  newList: () => OFFERS,
  getNewCoupons(ask) {
    need(ask.data, 'roleCode', 'ids')
    if (!mayClaim(ask))
      throw new Refusal('您已领取过新人优惠券')
    heldBy(ask.world, ask.buyer).push(...OFFERS.filter(({ id }) => ask.data.ids.includes(id)).map(offer => issue(ask.world, offer)))
    return true
  },
}

function held({ world, buyer }: Ask) {
  return heldBy(world, buyer).filter(({ couponsId }) => OFFERS.some(({ id }) => id === couponsId))
}

function mayClaim(ask: Ask): boolean {
  return homeOf(ask.world).interrupts && !held(ask).length && !ordersOfBuyer(ask.world, ask.buyer).length
}
