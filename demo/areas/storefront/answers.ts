import type { Answers, Ask } from '../../answer'
import type { Goods } from '../goods/world'
import dayjs from 'dayjs'
import { dealHoursTime } from '../../../src/models/common/dates'
import { sum } from '../../../src/models/common/lists'
import { GiftRelation } from '../../../src/models/goods/storefront'
import { found, need, paged } from '../../answer'
import { part } from '../../part'
import { withPrices } from '../../prices'
import { couponsOf, heldBy, validity } from '../coupon/world'
import { listed } from '../goods/records'
import { onSale, suppliers } from '../goods/world'
import { ownApplication } from '../supplier/applications'

/** What buyers have asked for in their own words. */
export const wantedOf = part<Ask['data'][]>(() => [])

const MEASURES: Record<number, (goods: Goods) => number> = { 2: goods => goods.minPrice, 3: goods => goods.monthSaleCount, 4: goods => -goods.id }
const FALLING = 2

export const open: Answers = withPrices({
  supplier_findInfoById(ask) {
    const { world, data } = ask
    const application = ownApplication(ask)
    const { supplierId, supplierName } = suppliers.find(({ supplierId }) => supplierId === Number(data.id)) ?? { supplierId: found(application, '供应商不存在').id }
    const range = rangeOf(world, supplierId)
    return {
      id: supplierId,
      aliasName: supplierName,
      supplierProductCountVo: { productCount: range.length, productMonthSaleCount: sum(range.map(({ monthSaleCount }) => monthSaleCount)) },
      businessLicenseUrl: 'pictures/scroll.svg',
      foodBusinessLicense: 'pictures/page-with-curl.svg,pictures/page-facing-up.svg',
      ...application,
    }
  },

  findSupplierProductPageList(ask) {
    const { supplierId, productName = '', sortType, lowOrHigh } = ask.data.search
    need(ask.data.search, 'supplierId', 'sortType')
    const measure = MEASURES[sortType]
    const range = rangeOf(ask.world, supplierId)
    const sorted = range.filter(goods => goods.productName.includes(productName)).sort((a, b) => (measure(a) - measure(b)) * (lowOrHigh === FALLING ? -1 : 1))
    const page = paged(sorted, ask.data)
    const gift = giftOf(range)
    return { ...page, records: page.records.map(goods => ({ ...listed(ask)(goods), ...goods === gift && { isFullGift: 1, isClickReceiveFullGift: 1 } })) }
  },

  findSupplierFullGiftActiveListByParam({ world, data }) {
    const range = rangeOf(world, data.supplierId)
    const gift = giftOf(range)
    if (gift?.id !== Number(data.productId))
      return {}
    const relationProductNormList = range.filter(goods => goods !== gift && !goods.stockSale).slice(0, 3).map(({ id, productName, picUrl, normWeChartVo: [norm] }) => (
      { ...norm, productId: id, prodcutNormId: norm.id, productName, productPic: picUrl }
    ))
    return { fullPrice: 20000, limitGiftAmount: 1, relationType: GiftRelation.ListedGoods, relationProductNormList }
  },

  coupons_template_findSupplierCouponsTemplList({ world, user, buyer, data }) {
    const held = user ? heldBy(world, buyer) : []
    return couponsOf(world).offers.filter(({ supplierId }) => supplierId === Number(data.supplierId)).map(offer => ({
      ...offer,
      isReceive: held.some(({ couponsId }) => couponsId === offer.id) ? 1 : 0,
      endTimeStr: dayjs(validity(world.now()).endTime).format('YYYY-MM-DD'),
      useStartTimeStr: offer.useEndTime ? '06:00' : undefined,
      useEndTimeStr: offer.useEndTime ? dealHoursTime(offer.useEndTime, 'toD') : undefined,
    }))
  },
})

export const answers: Answers = {
  /** 1 when the user may see the licence, as buyer of one of their own shops. */
  isCheckLookLicense({ user, data }) {
    need(data, 'supplierId', 'restaurantCode')
    return user.shops.some(({ restaurantCode }) => restaurantCode === data.restaurantCode) ? 1 : 0
  },

  addDefinedProduct({ world, data }) {
    need(data, 'productName', 'productAmount', 'productNorm', 'productGrade', 'relationCode')
    wantedOf(world).push(data)
    return true
  },
}

function rangeOf(world: Ask['world'], supplierId: unknown): Goods[] {
  return onSale(world).filter(goods => goods.supplierId === Number(supplierId))
}

/** Each supplier gives its cheapest goods away with larger orders. */
function giftOf(range: Goods[]): Goods | undefined {
  return [...range].sort((a, b) => a.minPrice - b.minPrice)[0]
}
