/*
 * Answers the requests of the home page: its tabs, the tiles above the feed and the feed itself.
 * The `tabs` table drives both tiles and feed, since the `shows` test of a tab picks the goods for
 * either. A `navigationId` can name a tab, a category or one of two lists of the buyer's own,
 * which are read from the shelf.
 */
import type { Answers, Ask } from '../../answer'
import type { Goods } from './world'
import { unique } from '../../../src/models/common/lists'
import { paged } from '../../answer'
import { AMBER, artwork, GREEN } from '../../artwork'
import { withPrices } from '../../prices'
import { shelfOf } from '../cart/world'
import { listed, listedWithNorms } from './records'
import { isIn, onSale } from './world'

/**
 * This id and `COLLECTED` are compared with `navigationId` ahead of tabs and categories, so
 * neither may equal the id of a category.
 */
const OFTEN_BOUGHT = 34
const COLLECTED = 22

/** The home tabs of shops and units, with the goods that each shows. */
const tabs: { id: number, navigationName: string, navigationLabel: string, isShowCoupons: number, shows: (goods: Goods) => unknown }[] = [
  { id: 31, navigationName: '为您推荐', navigationLabel: '常买好货', isShowCoupons: 1, shows: goods => goods.monthSaleCount > 300 },
  { id: 32, navigationName: '今日特价', navigationLabel: '限时抢', isShowCoupons: 1, shows: goods => goods.productActivityType },
  { id: 33, navigationName: '本地直采', navigationLabel: '当日达', isShowCoupons: 0, shows: goods => goods.deliveryType === 1 && isIn(goods, 11001) },
  { id: OFTEN_BOUGHT, navigationName: '常购清单', navigationLabel: '一键补货', isShowCoupons: 0, shows: () => false },
  { id: 35, navigationName: '厨房必备', navigationLabel: '整件省', isShowCoupons: 0, shows: goods => [11006, 11007].some(id => isIn(goods, id)) },
]

/**
 * The keys are tab ids, and they also decide which tabs become tiles: a tab without a title here
 * gets none.
 */
const MODULE_TITLES: Record<number, string> = {
  33: artwork('title', ['本地直采', '当日达', 'delivery-truck', GREEN]),
  35: artwork('title', ['厨房必备', '整件省', 'cooking', AMBER]),
}

export const home: Answers = withPrices({
  findAllBbyRoleCode({ world, buyer, data }) {
    if (data.isNavigation)
      return modules(world)
    // Role 3 gets first-level categories as tabs, which is why the feed must also accept a
    // category id as `navigationId`.
    return buyer.roleCode === 3 ? firstTypes(world).map(({ id, typeName }) => ({ id, navigationName: typeName })) : tabs
  },
  findThirdTypeListByNavigationId: ({ world, data }) => {
    // Goes down two levels: first the ids of the children, then the categories below these. Only
    // the first result gets `isShowCoupons` 1.
    const second = world.categories.filter(({ parentId }) => parentId === Number(data.navigationId)).map(({ id }) => id)
    return world.categories.filter(({ parentId }) => second.includes(parentId)).map((type, n) => ({ ...type, isShowCoupons: n ? 0 : 1 }))
  },
  findWebChartPageIndexNavigationList(ask) {
    const { navigationId, typeId, productName = '' } = ask.data.search
    // Has to come first: the tab of this id shows no goods by its own test, and its records are
    // per norm instead of per product.
    if (Number(navigationId) === OFTEN_BOUGHT)
      return paged(oftenBought(ask), ask.data)
    const { collected } = shelfOf(ask.world, ask.buyer)
    const tab = tabs.find(({ id }) => id === Number(navigationId))
    // The buyer's collection comes first, then the test of a tab, then the category. For a
    // category, `typeId` narrows the list and `navigationId` is the fallback.
    const shows = Number(navigationId) === COLLECTED
      ? ({ id }: Goods) => collected.has(id)
      : tab?.shows ?? (goods => isIn(goods, typeId || navigationId))
    const found = onSale(ask.world).filter(goods => shows(goods) && goods.productName.includes(productName))
    // Sorted before paging, so that the ranking by monthly sales runs on from page to page.
    const page = paged([...found].sort((a, b) => b.monthSaleCount - a.monthSaleCount), ask.data)
    return { ...page, records: page.records.map(listedWithNorms(ask)) }
  },
  findFrequentlyPurchaseId: () => ({ frequentlyPurchaseId: OFTEN_BOUGHT, collectionnavigationId: COLLECTED }),
})

/** The tiles above the feed: each shows the goods of one tab. */
function modules(world: Ask['world']) {
  // Goods can share a picture, so doubles are dropped before the cut to five; the other way round
  // a tile could show fewer.
  return tabs.filter(({ id }) => id in MODULE_TITLES).map(({ id, navigationName, shows }) => ({
    id,
    navigationName,
    noNavigationUrl: MODULE_TITLES[id],
    productList: unique(onSale(world).filter(shows), 'picUrl').slice(0, 5).map(({ id, picUrl }) => ({ id, picUrl })),
  }))
}

export function firstTypes({ categories }: Ask['world']) {
  return categories.filter(({ parentId }) => !parentId).slice(0, 10)
}

/** A record for each norm bought before. */
function oftenBought(ask: Ask) {
  const { bought } = shelfOf(ask.world, ask.buyer)
  const list = listed(ask)
  // A product with two norms bought before gives two records. The norm's `id` is taken out and
  // returned as `productNormId`, while `id` stays that of the product. A former price of 1200 and
  // a present one of 1000 give a drop of 200.
  return onSale(ask.world).flatMap(goods => goods.normWeChartVo
    .filter(({ id }) => bought.has(id))
    .map(({ id, ...pack }) => ({
      ...pack,
      ...list(goods),
      productNormId: id,
      lastSevenDayAmount: bought.get(id),
      dropTruePrice: pack.formerTruePrice && pack.formerTruePrice - pack.truePrice,
    })))
}
