import type { Answers, Ask } from '../../answer'
import type { HeldCoupon, Spending } from './world'
import dayjs from 'dayjs'
import { Role } from '../../../src/models/account/role'
import { dealHoursTime } from '../../../src/models/common/dates'
import { sum } from '../../../src/models/common/lists'
import { CouponSource, CouponState, isMerchants } from '../../../src/models/coupon/coupon'
import { found, need, paged, Refusal } from '../../answer'
import { suppliers } from '../goods/world'
import { couponFits, couponsOf, coveredBy, heldBy, issue, reaches, spendingOn, usableBy, validity } from './world'

const SPENT = 2
const RED_OFFER = { id: 1, redPrice: 250, activeName: '下单返红包', activeLabel: '下次下单直接抵扣', expansionUrl: 'pictures/red-envelope.svg', receiveUrl: 'pictures/red-envelope.svg' }

export const answers: Answers = {
  /** For the goods of an order, merchant coupons are left out: they have a call of their own. */
  coupons_send_record_list({ world, buyer, data }) {
    need(data.search, 'searchType')
    if (Number(data.search.searchType) === SPENT)
      return paged(heldBy(world, buyer).filter(({ sendState }) => sendState !== CouponState.Usable), data)
    const usable = usableBy(world, buyer).filter(coupon => !data.search.couponsTypes || !isMerchants(coupon))
    return paged(marked(usable, spending(world, data.search)), data)
  },
  coupons_send_record_num: ({ world, buyer }) => usableBy(world, buyer).length,
  coupons_send_record_appPageFromSupplier({ world, buyer, data }) {
    need(data, 'supplierCouponsTypes', 'couponsProductIds', 'fullPrice')
    const usable = marked(usableBy(world, buyer), spending(world, data)).filter(({ useFlag }) => useFlag)
    return suppliers.flatMap((supplier) => {
      const sendRecordDetailList = usable.filter(({ supplierId }) => supplierId === supplier.supplierId)
      return sendRecordDetailList.length ? [{ ...supplier, couponsCount: sendRecordDetailList.length, sendRecordDetailList }] : []
    })
  },
  productAvailableList: ({ world, buyer, data }) => usableBy(world, buyer).filter(coupon => couponFits(coupon, spendingOn(world, data.productId))),
  findCouponsUseLookList({ world, data }) {
    const coupon = found([...couponsOf(world).held.values()].flat().find(({ id }) => id === Number(data.discountDetailId)), '优惠券不存在')
    const spent = spending(world, data)
    const couponsTotalMoney = coveredBy(coupon, spent)
    return {
      bookTotalMoney: sum(spent.map(({ totalMoney }) => totalMoney)),
      couponsTotalMoney,
      fullPrice: coupon.fullPrice,
      diffPrice: Math.max(0, coupon.fullPrice - couponsTotalMoney),
      bookFirstTypeNameList: spent.map(type => ({
        firstTypeId: type.productFirstType,
        firstTypeName: world.categories.find(({ id }) => id === type.productFirstType)?.typeName ?? '其他',
        totalMoney: type.totalMoney,
        flag: couponFits(coupon, type),
      })),
      couponsFirstTypeList: coupon.typeEntityList?.map(type => ({ firstTypeId: type.productTypeId, firstTypeName: type.productTypeName })),
    }
  },

  myCouponPage({ world, buyer, data }) {
    need(data.search, 'sendState')
    const inState = heldBy(world, buyer).filter(({ sendState }) => sendState === Number(data.search.sendState))
    return paged(marked(inState, spending(world, data.search)), data)
  },
  myCouponCount({ world, buyer }) {
    const count = (state: number) => heldBy(world, buyer).filter(({ sendState }) => sendState === state).length
    return { waitCount: count(CouponState.Usable), useCount: count(CouponState.Used), overCount: count(CouponState.Expired) }
  },

  findTagCouByRestaurantCode(ask) {
    const { world, user, data } = ask
    const source = Number(data.couponsSource)
    const held = heldBy(world, source === CouponSource.PointsMall ? { roleCode: Role.Personal, relationCode: user.info.userCode } : ask.buyer)
    const period = validity(world.now())
    return couponsOf(world).offers.filter(({ couponsSource }) => couponsSource === source).map(offer => ({
      ...offer,
      ...period,
      isReceive: held.some(({ couponsId }) => couponsId === offer.id) ? 1 : 0,
      endTimeStr: dayjs(period.endTime).format('YYYY-MM-DD'),
      useEndTimeStr: offer.useEndTime ? dealHoursTime(offer.useEndTime, 'toD') : undefined,
      couponsTypes: offer.typeEntityList,
      productRelationList: offer.productEntityList,
    }))
  },
  couponsSendRecordSendSave({ world, buyer, data }) {
    const offer = found(couponsOf(world).offers.find(({ id }) => id === Number(data.couponsId)), '优惠券已领完')
    if (!buyer.relationCode)
      throw new Refusal('暂无店铺，请联系客服开通店铺!')
    const held = heldBy(world, buyer)
    if (held.some(({ couponsId }) => couponsId === offer.id))
      throw new Refusal('您已领取过该优惠券')
    held.push(issue(world, offer))
    return true
  },

  findListByParam: ({ world, buyer, data }) => heldBy(world, buyer).filter(({ earnedBy }) => earnedBy === data.bookCode),
  findRedPriceByBookCode: ({ world, data }) => hasEnvelope(world, data.bookCode) ? null : RED_OFFER,
  red_envelope_add({ world, buyer, data }) {
    need(data, 'bookCode', 'redPrice', 'redActiveId')
    if (hasEnvelope(world, data.bookCode))
      throw new Refusal('该订单的红包已领取')
    const { redPrice, activeName } = RED_OFFER
    couponsOf(world).envelopes.push({ id: world.nextId(), relationCode: buyer.relationCode, bookCode: data.bookCode, redPrice, redActiveName: activeName, ...validity(world.now()) })
    return true
  },
  findListByRelationCode: ({ world, data }) => couponsOf(world).envelopes.filter(({ relationCode }) => relationCode === data.relationCode),
}

/** The amounts that a search names, by product or else by category. */
function spending(world: Ask['world'], { couponsProductIds, couponsTypes, typeList }: Ask['data']): Spending[] {
  return couponsProductIds?.map((line: Spending) => spendingOn(world, line.productId, line.totalMoney)) ?? couponsTypes ?? typeList ?? []
}

function marked(coupons: HeldCoupon[], spent: Spending[]) {
  return coupons.map(coupon => ({ ...coupon, useFlag: coupon.sendState === CouponState.Usable && reaches(coupon, spent) }))
}

function hasEnvelope(world: Ask['world'], bookCode: string): boolean {
  return couponsOf(world).envelopes.some(envelope => envelope.bookCode === bookCode)
}
