/*
 * Answers requests for activity goods, the flash sale countdown, gifts and goods related to a
 * promoted one. A product belongs to an activity through its `productActivityType`, so the
 * handlers filter the goods that `onSale` returns and turn the matches into records last.
 * `activityRecord` takes the ask and returns the mapper for single goods, and it asks `normsOf`
 * how many packs the buyer's cart already holds.
 */
import type { Answers, Ask } from '../../answer'
import type { Goods } from './world'
import { paged } from '../../answer'
import { withPrices } from '../../prices'
import { DAILY_SECKILL, seckillsOf, spanOf } from '../supplierMarketing/world'
import { listed, normsOf } from './records'
import { isIn, onSale } from './world'

/**
 * The position gives the type, counted from 1: the name at index 4 is type 5, which is
 * `FLASH_SALE`. Reordering the names would therefore move goods to another activity.
 */
const ACTIVITIES = ['限时促销', '新人福利', '专享特价', '新品尝鲜', '限时秒杀']
const FLASH_SALE = 5

/** Shown without a login too. */
export const activity: Answers = withPrices({
  getActivityTypeList({ world, data }) {
    // Only types that some matching product has are offered, so a type never leads to an empty
    // list within the same category.
    const types = new Set(onSale(world).filter(goods => isIn(goods, data.firstProductType)).map(({ productActivityType }) => productActivityType))
    return { activityTypeList: ACTIVITIES.map((activityName, n) => ({ activityType: n + 1, activityName })).filter(({ activityType }) => types.has(activityType)) }
  },
  getActivityProductListByType(ask) {
    const { activityType, firstProductType } = ask.data
    // Both filters run before `paged`, so pages are cut from matching goods only, and just the
    // requested page is mapped.
    const { records, total } = paged(inActivity(ask, activityType).filter(goods => isIn(goods, firstProductType)), ask.data)
    return { list: records.map(activityRecord(ask)), total }
  },
  getFlashSaleActivity(ask) {
    const now = ask.world.now()
    const daily = seckillsOf(ask.world).find(({ id }) => id === DAILY_SECKILL)!
    // Takes the first slot whose end is still ahead, in the order of `slots`, so these have to be
    // listed by time.
    const running = daily.slots.map(slot => spanOf(daily, slot, now)).find(({ endTime }) => endTime > now)
    // Rounded up to whole seconds: 1,500 ms left gives 2. With no slot left, `running` and the
    // countdowns are undefined.
    const left = running && Math.ceil((running.endTime - now) / 1000)
    return {
      id: daily.id,
      countdownSeconds: left,
      nextStartCountdownSeconds: left,
      productList: inActivity(ask, FLASH_SALE).slice(0, ask.data.productNum).map(activityRecord(ask)),
    }
  },

  findFullGiftActiveListByRelationProductId({ world, data }) {
    const gifts = world.goods.filter(({ supplierId, stockSale }) => supplierId === Number(data.supplierId) && !stockSale).slice(0, 2)
    return [{
      activeName: '满额送好礼',
      fullPrice: 20000,
      limitGiftAmount: 1,
      fullGiftProductNormList: gifts.map(({ id, productName, picUrl, normWeChartVo: [norm] }) => ({ ...norm, productId: id, prodcutNormId: norm.id, productName, productPic: picUrl, isFullGift: 1 })),
    }]
  },
  findFrontListByProductNormId(ask) {
    // The request names a norm, so the product is found through its packs; an unknown id gives an
    // empty list.
    const promoted = ask.world.goods.find(({ normWeChartVo }) => normWeChartVo.some(({ id }) => id === Number(ask.data.productNormId)))
    return promoted ? onSale(ask.world).filter(goods => goods !== promoted && isIn(goods, promoted.typeId)).map(listed(ask)) : []
  },
  findFrontFullPricePageList(ask) {
    const { supplierId, productName = '' } = ask.data.search
    const page = paged(onSale(ask.world).filter(goods => goods.supplierId === Number(supplierId) && goods.productName.includes(productName)), ask.data)
    return { ...page, records: page.records.map(listed(ask)) }
  },
})

export function groupStages(world: Ask['world'], groupId: number) {
  // Group 1 sells the goods at index 10, group 2 those at index 20, so that index must exist. For
  // a `truePrice` of 1000 the stages cost 900 and 800.
  const [{ truePrice }] = world.goods[groupId * 10].normWeChartVo
  return [[1, 5, 0.9], [6, 10, 0.8]].map(([stageStartPeople, stageEndPeople, share], n) => ({ id: n + 1, stageStartPeople, stageEndPeople, stagePrice: Math.round(truePrice * share) }))
}

export function inActivity({ world }: Ask, activityType: unknown): Goods[] {
  // `Number` lets a type sent as text match; a missing one becomes NaN, which equals nothing.
  return onSale(world).filter(({ productActivityType }) => productActivityType === Number(activityType))
}

/** The activity price applies until the cart holds as many as one buyer gets. */
export function activityRecord(ask: Ask) {
  return (goods: Goods) => {
    const { id: productId, picUrl, normWeChartVo: [norm], ...product } = goods
    // The norm's `truePrice` is already the activity price, so the ordinary price fields take the
    // former prices. With a limit of 3, the flag is 2 for 0 to 2 packs in the cart and 1 from the
    // third on.
    return {
      ...product,
      id: productId + 50_000,
      productId,
      normId: norm.id,
      productPic: picUrl,
      skuValue: norm.skuValue,
      unitPrice: norm.originalUnitPrice,
      truePrice: norm.formerTruePrice,
      activityType: Number(goods.productActivityType),
      activityPriceFlag: (normsOf(ask, goods)[0]?.normShoppingCartCount ?? 0) < norm.limitAmount! ? 2 : 1,
      activityUnitPrice: norm.unitPrice,
      activitySalePrice: norm.truePrice,
    }
  }
}
