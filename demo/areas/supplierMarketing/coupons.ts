/*
 * Lets a supplier manage its coupon templates and see what became of the coupons that shops hold.
 * Templates are found through own and named, so requests stay within the asking supplier's list,
 * and saving and deleting change that list in place. A change of publish state goes through
 * setPublishState, while a new template starts as Waiting. Records of use aren't stored:
 * useRecords gathers them from the shops' coupons and the orders these were spent on, and the
 * list, the totals and the order details all start from it.
 */
import type { Answers, Ask } from '../../answer'
import type { Template } from './templates'
import { Role } from '../../../src/models/account/role'
import { sum, unique } from '../../../src/models/common/lists'
import { CouponState } from '../../../src/models/coupon/coupon'
import { PublishState } from '../../../src/models/supplier/marketing/couponTemplate'
import { found, need, paged, Refusal } from '../../answer'
import { isWithin, timeText } from '../../clock'
import { heldBy } from '../coupon/world'
import { isIn } from '../goods/world'
import { lineTotal, orderByCode } from '../order/world'
import { supplierOf } from '../supplier/world'
import { normsOnSale, searchedNorms } from './norms'
import { BUYER_TYPES, setPublishState, templateRecord, templatesOf } from './templates'

export const coupons: Answers = {
  coupons_template_getSupplierCouponsResTypeList: () => BUYER_TYPES,

  coupons_template_findSupplierProductTypeList(ask) {
    const norms = normsOnSale(ask.world, supplierOf(ask).id)
    // Top-level categories only, and of these just the ones in which the supplier has something on
    // sale.
    return ask.world.categories.filter(({ id, parentId }) => !parentId && norms.some(({ goods }) => isIn(goods, id)))
  },

  coupons_product_relation_findProductPageList(ask) {
    need(ask.data.search, 'selectSource')
    // searchedNorms gives one row per pack, but a coupon is tied to products. Duplicates go before
    // paging, so pages and total count products.
    return paged(unique(searchedNorms(ask), 'productId'), ask.data)
  },

  coupons_template_findSupplierCouponsTemplPageList(ask) {
    const { search } = ask.data
    need(search, 'publishState', 'supplierId')
    return paged(templatesIn(ask, search, search.publishState).map(template => templateRecord(ask.world, template)), ask.data)
  },

  coupons_template_findSupplierCouponsTemplCount(ask) {
    // The state is given by the caller, so a publishState in the request has no effect on the
    // totals; the range of creation dates does.
    const count = (state: number) => templatesIn(ask, ask.data, state).length
    return { publishedTotalCount: count(PublishState.Published), noPublishTotalCount: count(PublishState.Waiting), stopTotalCount: count(PublishState.Stopped) }
  },

  coupons_template_getDetail: ask => templateRecord(ask.world, named(ask)),

  coupons_template_supplierSaveCoupons(ask) {
    const { world, data } = ask
    need(data, 'couponsName', 'fullPrice', 'price', 'validDay', 'useStartTime', 'useEndTime', 'restaurantType', 'couponsType')
    if (!Number.isInteger(data.fullPrice) || !Number.isInteger(data.price))
      throw new Refusal('优惠金额有误')
    // The two fields start as undefined so that an edit without them clears the old limits;
    // Object.assign copies undefined values as well.
    const sent = { couponsTypes: undefined, couponsProducts: undefined, ...data as Template }
    // Without an id the template is new. The id, state and time follow the spread and so win over
    // anything sent. unshift returns the new length, which makes the reply true.
    if (!data.id)
      return own(ask).unshift({ ...sent, id: world.nextId(), publishState: PublishState.Waiting, createTime: world.now() }) > 0
    // A published template must be stopped before it can be edited.
    if (named(ask).publishState === PublishState.Published)
      throw new Refusal('请先停用优惠券')
    Object.assign(named(ask), sent)
    return true
  },

  coupons_template_changePublishState(ask) {
    need(ask.data, 'publishState')
    setPublishState(ask.world, supplierOf(ask).id, named(ask), Number(ask.data.publishState))
    return true
  },

  coupons_template_deleteById(ask) {
    // Stopping has to come first: once the template is out of the list, named can't find it any
    // more.
    setPublishState(ask.world, supplierOf(ask).id, named(ask), PublishState.Stopped)
    own(ask).splice(own(ask).indexOf(named(ask)), 1)
    return true
  },

  coupons_send_record_findSupplierSendRecordPageList(ask) {
    const { search } = ask.data
    need(search, 'sendState')
    // Both sides are reduced to used or not used, so every state other than Used falls under the
    // second tab.
    return paged(useRecords(ask, search).filter(({ sendState }) => (sendState === CouponState.Used) === (search.sendState === CouponState.Used)), ask.data)
  },

  coupons_send_record_findSupplierSendRecordCount(ask) {
    const records = useRecords(ask, ask.data)
    const usedTotalCount = records.filter(({ sendState }) => sendState === CouponState.Used).length
    // Taken as the remainder, so the two totals always add up to the number of records.
    return { usedTotalCount, noUseTotalCount: records.length - usedTotalCount }
  },

  /** The supplier sees its own lines of the order. */
  coupons_send_record_findCouponsBookInfoDetailById(ask) {
    need(ask.data, 'id', 'relationCode')
    // Called without filters, so the coupon is found whatever its date or shop name.
    const { bookCode, couponsName, price } = found(useRecords(ask).find(({ id }) => id === Number(ask.data.id)))
    // A coupon that hasn't been spent has no order to show.
    if (!bookCode)
      return {}
    const { state, bookTime, lines: all } = orderByCode(ask.world, bookCode)
    const lines = all.filter(({ goods }) => goods.supplierId === supplierOf(ask).id)
    const totalProductPrice = sum(lines.map(lineTotal))
    // The coupon is set against the supplier's own lines, not the whole order: lines of 5000 and a
    // price of 500 leave 4500 to pay.
    return {
      bookCode,
      state,
      bookTime,
      couponsName,
      totalProductPrice,
      discountPrice: price,
      payPrice: totalProductPrice - price,
      totalProductCount: sum(lines.map(({ amount }) => amount)),
      bookProductDetailList: lines.map((line) => {
        const { goods: { picUrl, productName }, pack: { skuValue, packgeUnitName }, amount } = line
        return { productPic: picUrl, productName, skuValue, packgeUnitName, amount, totalTruePrice: lineTotal(line) }
      }),
    }
  },
}

/**
 * Gives the stored list itself; saving and deleting rely on that.
 */
function own(ask: Ask): Template[] {
  return templatesOf(ask.world, supplierOf(ask).id)
}

function named(ask: Ask): Template {
  return found(own(ask).find(({ id }) => id === Number(ask.data.id)), '优惠券不存在')
}

function templatesIn(ask: Ask, { startCreateTime, endCreateTime }: Ask['data'], state: number): Template[] {
  return own(ask).filter(({ publishState, createTime }) => publishState === state && isWithin(createTime, startCreateTime, endCreateTime))
}

/** The supplier's coupons in the hands of shops, the latest first. */
function useRecords(ask: Ask, { startTime, endTime, relationName: searched = '' }: Ask['data'] = {}) {
  const { world } = ask
  // Several users can share a shop, and without unique its coupons would be listed once for each
  // of them. Shops that have no code yet are left out, as coupons are looked up by it.
  const shops = unique(world.users.flatMap(user => user.shops), 'restaurantCode').filter(({ restaurantCode }) => restaurantCode)
  return shops
    .flatMap(({ restaurantCode: relationCode, restaurantName: relationName }) => heldBy(world, { roleCode: Role.Shop, relationCode })
      .filter(({ supplierId }) => supplierId === supplierOf(ask).id)
      .map(({ id, couponsId, couponsName, couponsType, price, fullPrice, sendState, bookCode, ...held }) => {
        // Undefined if the template has been deleted. The coupon is still listed, with its own
        // fields but without those of the template.
        const template = own(ask).find(each => each.id === couponsId)
        // A spent coupon is dated by its order, an unspent one by its start. The text differs for
        // an unspent coupon: it shows the end of validity, while filtering and sorting use the
        // start.
        const updateTime = bookCode ? orderByCode(world, bookCode).bookTime : Number(held.startTime)
        const updateTimeStr = timeText(bookCode ? updateTime : Number(held.endTime))
        // The coupon's own values follow the template's, so the id is that of the coupon, and
        // editing the template later doesn't change the price shown for a coupon already handed
        // out.
        return { ...template && templateRecord(world, template), id, couponsName, couponsType, price, fullPrice, sendState, bookCode, relationCode, relationName, updateTime, updateTimeStr }
      }))
    .filter(({ relationName, updateTime }) => relationName?.includes(searched) && isWithin(updateTime, startTime, endTime))
    .sort((a, b) => b.updateTime - a.updateTime)
}
