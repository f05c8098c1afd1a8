/*
 * Keeps each supplier's coupon templates and turns the published ones into offers for buyers. The
 * two lists are tied by id: the first templates are made from offers that exist already, and
 * `setPublishState` takes an offer away or builds a new one as the state changes. `templateRecord`
 * adds readable names to a copy for display, with the products looked up among the world's goods.
 */
import type { CouponTemplate } from '../../../src/models/supplier/marketing/couponTemplate'
import type { World } from '../../world'
import type { Offer } from '../coupon/offers'
import { CouponChannel, CouponKind, CouponScope, CouponSource } from '../../../src/models/coupon/coupon'
import { PublishState } from '../../../src/models/supplier/marketing/couponTemplate'
import { DAY } from '../../clock'
import { perSupplier } from '../../part'
import { couponsOf } from '../coupon/world'
import { supplierById } from '../supplier/world'
import { normsOnSale } from './norms'

export interface Template extends CouponTemplate {
  fullPrice: number
  price: number
  createTime: number
}

export const BUYER_TYPES = ['全部客户', '普通客户', 'VIP客户'].map((supplierResTypeName, n) => ({ supplierResType: n + 1, supplierResTypeName }))

/** The published ones are the supplier's offers to buyers, under the same ids. */
export const templatesOf = perSupplier((world, supplierId): Template[] => {
  // Spread first, so a template's own values win: the stopped one is 40 days old instead of 6, and
  // published ones keep their offer's `couponsType`.
  const usual = { validDay: 1, useStartTime: 6 * 3600, useEndTime: 22 * 3600, restaurantType: 1, restaurantTypeName: '全部客户', couponsType: CouponScope.All, createTime: world.now() - 6 * DAY }
  const published = couponsOf(world).offers.filter(offer => offer.supplierId === supplierId).map(({ id, couponsName, price, fullPrice, couponsType, typeEntityList }) => (
    { ...usual, id, couponsName, price, fullPrice, couponsType, couponsTypes: typeEntityList, publishState: PublishState.Published }
  ))
  // Undefined when the supplier has nothing on sale; `productsOf` then finds no products.
  const couponsProducts = normsOnSale(world, supplierId)[0]?.goods.id.toString()
  return [
    ...published,
    { ...usual, id: world.nextId(), couponsName: '单品尝鲜券', price: 350, fullPrice: 3000, couponsType: CouponScope.Products, couponsProducts, publishState: PublishState.Waiting },
    { ...usual, id: world.nextId(), couponsName: '开业酬宾券', price: 1000, fullPrice: 10000, publishState: PublishState.Stopped, createTime: world.now() - 40 * DAY },
  ]
})

export function templateRecord(world: World, template: Template): Template {
  return {
    ...template,
    couponsTypesName: template.couponsTypes?.map(({ productTypeName }) => productTypeName).join('、'),
    couponsProductsName: productsOf(world, template).map(({ productName }) => productName).join('、'),
  }
}

/** Buyers are offered a template while it is published; what they hold already stays theirs. */
export function setPublishState(world: World, supplierId: number, template: Template, publishState: number) {
  const coupons = couponsOf(world)
  template.publishState = publishState
  // The old offer goes whatever the new state is, so publishing twice does not list it twice. The
  // array is replaced, so read `offers` from `couponsOf` each time instead of holding on to it.
  coupons.offers = coupons.offers.filter(({ id }) => id !== template.id)
  if (publishState === PublishState.Published)
    coupons.offers.unshift(offerOf(world, supplierId, template))
}

function offerOf(world: World, supplierId: number, template: Template): Offer {
  // Values are taken over at publishing; a template changed later needs `setPublishState` again
  // before its offer follows.
  const { id, couponsName, price, fullPrice, useEndTime } = template
  return {
    id,
    couponsName,
    price,
    fullPrice,
    useEndTime,
    supplierId,
    supplierName: supplierById(world, supplierId).name,
    couponsSource: CouponSource.Merchant,
    couponsType: Number(template.couponsType),
    fullType: CouponKind.Amount,
    platformUse: CouponChannel.Both,
    typeEntityList: template.couponsTypes ?? [],
    productEntityList: productsOf(world, template),
    minFullPriceType: 0,
    isNew: true,
  }
}

function productsOf({ goods }: World, { couponsProducts }: Template) {
  // Whole ids are compared: '12,30' finds goods 12 and 30, but not 3. The result follows the order
  // of the world's goods, not of the text.
  return goods.filter(({ id }) => couponsProducts?.split(',').includes(String(id))).map(({ id, productName }) => ({ productId: id, productName }))
}
