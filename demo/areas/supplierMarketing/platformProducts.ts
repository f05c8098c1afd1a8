/*
 * Lets a supplier look through the products that the platform has placed in coming activities, and
 * answer for them. The rows are made from up to 14 of the supplier's norms on sale and kept per
 * supplier; `named` hands out the stored row itself, so the two change methods write straight into
 * it. The confirm state also decides whether a row is listed among the declined ones or the
 * others.
 */
import type { PlatformActivityProduct } from '../../../src/models/supplier/marketing/platformProduct'
import type { Answers, Ask } from '../../answer'
import { AutoAdjust, canCancel, ConfirmState } from '../../../src/models/supplier/marketing/platformProduct'
import { found, need, paged, Refusal } from '../../answer'
import { DAY } from '../../clock'
import { perSupplier } from '../../part'
import { supplierOf } from '../supplier/world'
import { normRecord, normsOnSale } from './norms'
import { daysFromToday } from './world'

const STATES = [ConfirmState.Waiting, ConfirmState.Agreed, ConfirmState.Waiting, ConfirmState.Agreed, ConfirmState.Declined]

/** What the platform plans for next week. */
const placedOf = perSupplier((world, supplierId) => normsOnSale(world, supplierId).slice(0, 14).map((norm, n): PlatformActivityProduct => {
  // This is the ordinary price, so a running activity does not lower the planned one as well. With
  // 1000 and a rate of 12.5 the sale price becomes 875.
  const { productName, skuValue, truePrice } = normRecord(norm)
  const adjustRate = [10, 12.5, 15][n % 3]
  const supplierConfirmState = STATES[n % STATES.length]
  // The type moves on by one extra after each five rows, so it does not stay paired with the
  // five-step state: rows 0 and 5 are both waiting, but have types 1 and 2.
  return {
    id: world.nextId(),
    activityType: (n + Math.floor(n / 5)) % 5 + 1,
    ...daysFromToday(world, [7, 13]),
    productName,
    skuValue,
    truePrice,
    activitySalePrice: Math.round(truePrice * (100 - adjustRate) / 100),
    adjustRate,
    ...n % 2 ? { isAllowAutoAdjust: AutoAdjust.Allowed, allowMaxAdjustRate: 20 } : { isAllowAutoAdjust: AutoAdjust.Forbidden, allowMaxAdjustRate: undefined },
    supplierConfirmState,
    isCanCancel: n % STATES.length ? 1 : 0,
    ...supplierConfirmState !== ConfirmState.Waiting && { supplierConfirmTime: world.now() - DAY, operateUserName: '平台运营' },
  }
}))

export const platformProducts: Answers = {
  findProductPageList(ask) {
    need(ask.data.search, 'productSupplierId')
    const { productName = '', activityType, delFlag } = ask.data.search
    // `delFlag` 1 asks for the declined rows alone; another value or none gives the others.
    // `activityType` is compared unconverted and must be a number.
    return paged(own(ask).filter(product => product.productName.includes(productName)
      && (!activityType || product.activityType === activityType)
      && (product.supplierConfirmState === ConfirmState.Declined) === (delFlag === 1)), ask.data)
  },

  changeSupplierConfirmStateById(ask) {
    need(ask.data, 'supplierConfirmState')
    // Checked before the write, so a refused change leaves state, time and name as they were.
    if (!canCancel(named(ask)))
      throw new Refusal('该商品不能取消活动')
    Object.assign(named(ask), { supplierConfirmState: Number(ask.data.supplierConfirmState), supplierConfirmTime: ask.world.now(), operateUserName: supplierOf(ask).name })
    return true
  },

  changeIsAllowAutoAdjustById(ask) {
    need(ask.data, 'isAllowAutoAdjust', 'allowMaxAdjustRate')
    Object.assign(named(ask), { isAllowAutoAdjust: ask.data.isAllowAutoAdjust, allowMaxAdjustRate: Number(ask.data.allowMaxAdjustRate) })
    return true
  },
}

function own(ask: Ask) {
  return placedOf(ask.world, supplierOf(ask).id)
}

function named(ask: Ask) {
  return found(own(ask).find(({ id }) => id === Number(ask.data.id)), '活动商品不存在')
}
