import type { Answers } from '../../answer'
import { paged } from '../../answer'
import { couponFits, coupons as offers } from './world'

const VALID_DAYS = 30

export const answers: Answers = {
  findTagCouByRestaurantCode: ({ data }) => Number(data.couponsSource) === 1
    ? dated().map((coupon, n) => ({ ...coupon, isReceive: n % 2 }))
    : [],
  /** Usable is what the order's goods of the coupon's categories reach. */
  coupons_send_record_list({ data }) {
    const { couponsTypes = [], fullPrice = 0 } = data.search
    const total = (coupon: typeof offers[number]) => coupon.couponsType
      ? couponsTypes.filter((type: { productFirstType: number }) => couponFits(coupon, type)).reduce((sum: number, type: { totalMoney: number }) => sum + type.totalMoney, 0)
      : fullPrice
    return paged(dated().map(coupon => ({ ...coupon, useFlag: total(coupon) >= coupon.fullPrice })), data)
  },
  productAvailableList({ world, data }) {
    const goods = world.goods.find(({ id }) => id === Number(data.productId))
    return goods ? dated().filter(coupon => couponFits(coupon, { productFirstType: Number.parseInt(goods.parentIds) })) : []
  },
}

function dated() {
  const startTime = Date.now()
  return offers.map(coupon => ({ ...coupon, couponsSource: 1, validDay: VALID_DAYS, startTime, endTime: startTime + VALID_DAYS * 24 * 3600_000 }))
}
