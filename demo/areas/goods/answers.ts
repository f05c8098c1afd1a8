/*
 * Answers the product page, the best sellers, the cost breakdown and the category levels. Single
 * goods are looked up with `find` among those that `onSale` returns, so other goods are answered
 * like unknown ones. The product page joins the list record with pictures, supplier figures and
 * similar goods, and notes the visit on the buyer's shelf, where later list records read it.
 */
import type { Answers, Ask } from '../../answer'
import type { Goods } from './world'
import { sum } from '../../../src/models/common/lists'
import { paged } from '../../answer'
import { withPrices } from '../../prices'
import { shelfOf } from '../cart/world'
import { cartIn, piecesIn, pointIn } from '../pickUp/world'
import { SERVICE_RATE } from '../supplierOrders/world'
import { listedWithNorms, listedWithPrices, normsOf } from './records'
import { isIn, onSale } from './world'

/** The shop window: answered without a login too. */
export const answers: Answers = withPrices({
  product_type: categoriesBelow,
  product_person_type: categoriesBelow,

  findWebChartById(ask) {
    const goods = find(ask)
    if (!goods)
      return null
    // Built before the visit is noted below, so `isLooked` is still 0 when a buyer opens the
    // product for the first time.
    const record = listedWithNorms(ask)(goods)
    if (ask.user)
      shelfOf(ask.world, ask.buyer).looked.add(goods.id)
    // Spread after the record, so the stock and cart count of a pick-up point replace the general
    // ones; without a point nothing is added.
    const atPoint = pointIn(ask) && { stock: goods.stockCount, shoppingCartCount: piecesIn(cartIn(ask), goods) }
    return { ...record, ...atPoint, ...pictures(ask, goods), ...seller(ask, goods), similarRecommendList: similar(ask, goods) }
  },

  findWeChartNormRewrite(ask) {
    const { normId, skuValueList } = ask.data
    const goods = find(ask, 'productId')
    // Each condition counts only if it was sent. 'a,b' keeps the norms whose `skuValue` is exactly
    // a or b.
    const wanted = skuValueList?.split(',')
    return goods
      ? normsOf(ask, goods).filter(({ id, skuValue }) => (!normId || id === Number(normId)) && (!wanted || wanted.includes(skuValue)))
      : []
  },

  findWebChartPageListNew: (ask) => {
    const best = onSale(ask.world).sort((a, b) => b.monthSaleCount - a.monthSaleCount)
    const page = paged(best, ask.data)
    return { ...page, records: page.records.map(listedWithNorms(ask)) }
  },

  product_service: () => [
    { id: 1, serviceName: '坏果包赔', isShow: 1, serviceDesc: '收货当天拍照申请，\n坏多少赔多少。' },
    { id: 2, serviceName: '全程冷链', isShow: 1, serviceDesc: '肉禽、水产和乳品由冷藏车配送。', picUrl: 'pictures/delivery-truck.svg' },
  ],

  findCostInfoByProductId(ask) {
    const truePrice = find(ask, 'productId')?.minPrice
    if (!truePrice)
      return {}
    // Each fee is rounded on its own and the cost price is what remains, so the parts add up to
    // `truePrice`. A price of 1000 gives 40, 30 and 20 for the first three, leaving 910 less the
    // platform fee.
    const [warehouseLogisticsFee, storageLogisticsFee, sellPieceFee, platformServiceFee] = [0.04, 0.03, 0.02, SERVICE_RATE / 100].map(share => Math.round(truePrice * share))
    const costPrice = truePrice - warehouseLogisticsFee - storageLogisticsFee - sellPieceFee - platformServiceFee
    return { costPrice, warehouseLogisticsFee, storageLogisticsFee, sellPieceFee, platformServiceFee, truePrice }
  },

  generateWechatQrCodeById: () => ({ wechatQrCode: 'pictures/mobile-phone.svg' }),
})

/**
 * Requests carry the product id under different names, hence `field`. A missing id becomes NaN and
 * finds nothing.
 */
function find({ world, data }: Ask, field = 'id'): Goods | undefined {
  return onSale(world).find(({ id }) => id === Number(data[field]))
}

function pictures({ world }: Ask, { picUrl, typeId, isMoreAndLess }: Goods) {
  // The `typeId` of the goods must name an existing category, because its picture is read without
  // a check.
  const category = world.categories.find(({ id }) => id === typeId)!
  return {
    picList: [{ thumbnailUrl: picUrl, thumbnailType: 1 }, { thumbnailUrl: category.firstTypeUrl, thumbnailType: 2 }],
    detailPicList: [{ thumbnailUrl: picUrl }],
    qcReport: isMoreAndLess ? 'pictures/scroll.svg' : undefined,
  }
}

function seller({ world }: Ask, { supplierId }: Goods) {
  // Counts the supplier's goods in the whole catalogue, not just those that `onSale` returns.
  const range = world.goods.filter(goods => goods.supplierId === supplierId)
  return { productCount: range.length, productMonthSaleCount: sum(range, ({ monthSaleCount }) => monthSaleCount) }
}

/** Other goods of the same second-level category, each with the price of its first norm. */
function similar(ask: Ask, { id, parentIds }: Goods) {
  return onSale(ask.world)
    .filter(goods => goods.id !== id && isIn(goods, parentIds.split(',')[1]))
    .slice(0, 7)
    .map(listedWithPrices(ask))
}

function categoriesBelow({ world, data }: Ask) {
  return world.categories.filter(({ parentId }) => parentId === Number(data.parentId))
}
