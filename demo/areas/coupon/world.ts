import type { Coupon, CouponCategory, RedEnvelope } from '../../../src/models/coupon/coupon'
import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { Offer } from './offers'
import dayjs from 'dayjs'
import { Role } from '../../../src/models/account/role'
import { sum } from '../../../src/models/common/lists'
import { CouponScope, CouponSource, CouponState } from '../../../src/models/coupon/coupon'
import { DAY } from '../../clock'
import { part } from '../../part'
import { seedOffers } from './offers'

export const VALID_DAYS = 30

export interface HeldCoupon extends Offer {
  couponsId: number
  sendState: number
  /** The order that has used it. */
  bookCode?: string
  /** The order that has earned it. */
  earnedBy?: string
}

/** How much of a purchase is spent on a product. */
export interface Spending {
  productId: number
  productFirstType: number
  supplierId?: number | null
  totalMoney: number
}

export const couponsOf = part(world => ({
  offers: seedOffers(world.goods.slice(0, 3)),
  /** Coupons by the buyer's relation code. */
  held: new Map<string, HeldCoupon[]>(),
  envelopes: [
    { id: 1, relationCode: 'R0001', bookCode: '', redPrice: 288, redActiveName: '下单返红包', startTime: world.now() - 12 * DAY, endTime: world.now() - 2 * DAY },
  ] as (RedEnvelope & { relationCode: string, bookCode: string })[],
}))

/** A buyer's coupons in every state. Everybody starts with the older offers, one used and one expired coupon; units have no merchant coupons. */
export function heldBy(world: World, { roleCode, relationCode }: Buyer): HeldCoupon[] {
  const { offers, held } = couponsOf(world)
  if (!held.has(relationCode)) {
    const isUnit = world.users.some(({ teams }) => teams.some(({ id }) => String(id) === relationCode))
    const sources: number[] = roleCode === Role.Personal ? [CouponSource.PointsMall] : [CouponSource.Platform, ...isUnit ? [] : [CouponSource.Merchant]]
    const own = offers.filter(({ couponsSource, isNew }) => !isNew && sources.includes(couponsSource))
    held.set(relationCode, relationCode
      ? [
          ...own.map(offer => issue(world, offer)),
          { ...issue(world, own[0], 10), sendState: CouponState.Used },
          { ...issue(world, own[2], VALID_DAYS + 3), sendState: CouponState.Expired },
        ]
      : [])
  }
  return held.get(relationCode)!
}

export function usableBy(world: World, buyer: Buyer): HeldCoupon[] {
  return heldBy(world, buyer).filter(({ sendState }) => sendState === CouponState.Usable)
}

/** Makes a coupon for a buyer, to be pushed to the list from `heldBy`. */
export function issue(world: World, offer: Offer, daysAgo = 0): HeldCoupon {
  return { ...offer, ...validity(world.now() - daysAgo * DAY), id: world.nextId(), couponsId: offer.id, sendState: CouponState.Usable }
}

export function validity(startTime: number) {
  return { validDay: VALID_DAYS, startTime, endTime: dayjs(startTime).add(VALID_DAYS, 'day').endOf('day').valueOf() }
}

/** Whether the coupon can be used on these goods. */
export function couponFits(coupon: Coupon, goods: Omit<Spending, 'totalMoney'>): boolean {
  if (coupon.supplierId && coupon.supplierId !== goods.supplierId)
    return false
  if (coupon.couponsType === CouponScope.Products)
    return !!coupon.productEntityList?.some(({ productId }) => productId === goods.productId)
  return coupon.couponsType === CouponScope.All || isAmong(coupon.typeEntityList, goods)
}

/** How much of a purchase counts towards the coupon. */
export function coveredBy(coupon: Coupon, spent: Spending[]): number {
  return total(spent.filter(goods => couponFits(coupon, goods)))
}

/** Whether a purchase meets the coupon's threshold and its conditions. */
export function reaches(coupon: Offer, spent: Spending[]): boolean {
  const on = (types?: CouponCategory[] | null) => total(spent.filter(goods => isAmong(types, goods)))
  return coveredBy(coupon, spent) >= Math.max(coupon.fullPrice, 1)
    && on(coupon.minFullPriceTypeEntityList) >= (coupon.minFullPrice ?? 0)
    && on(coupon.minTwoFullPriceTypeEntityList) >= (coupon.minTwoFullPrice ?? 0)
}

export function spendingOn(world: World, productId: unknown, totalMoney = 0): Spending {
  const goods = world.goods.find(({ id }) => id === Number(productId))
  return { productId: Number(productId), productFirstType: Number.parseInt(goods?.parentIds ?? ''), supplierId: goods?.supplierId, totalMoney }
}

function isAmong(types: CouponCategory[] | null | undefined, { productFirstType }: Pick<Spending, 'productFirstType'>): boolean {
  return !!types?.some(({ productTypeId }) => productTypeId === productFirstType)
}

function total(spent: Spending[]): number {
  return sum(spent.map(({ totalMoney }) => totalMoney))
}
