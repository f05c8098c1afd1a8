import type { Answers, Ask } from '../../answer'
import type { Goods } from './world'
import { paged } from '../../answer'
import { withPrices } from '../../prices'
import { listed } from './records'
import { isIn, onSale } from './world'

const DELIVERIES = ['当日达', '次日达']

/** Filter groups: the search field of a group, its name, its values, and which of these values a product has. */
const filters: { keyType: string, keyName: string, valueName: string[], valuesOf: (goods: Goods) => unknown[] }[] = [
  { keyType: 'skuValueList', keyName: '规格', valueName: ['散装 1斤', '整件 约10斤', '整件 约20斤', '整箱 约10斤', '整箱 12瓶'], valuesOf: ({ normWeChartVo }) => normWeChartVo.map(({ skuValue }) => skuValue) },
  { keyType: 'gradeList', keyName: '等级', valueName: ['优质', '食堂菜', '原包', '普通', '精品'], valuesOf: ({ proList }) => [proList[0].extPro] },
  { keyType: 'deliveryTypeList', keyName: '配送', valueName: DELIVERIES, valuesOf: ({ deliveryType }) => [DELIVERIES[deliveryType! - 1]] },
]

/** Searching needs no login; only users who are logged in have a history. */
export const search: Answers = withPrices({
  findWebChartPageListReWrite(ask) {
    const { search } = ask.data
    const page = paged(result(ask), ask.data)
    return { ...page, records: page.records.map(listed(ask)).map(record => ({ ...record, productName: marked(record.productName, search.productName) })) }
  },

  findWebChartProductNameList: ask => result(ask)
    .slice(0, 12)
    .map(({ productName }) => ({ productName, productNameHtml: marked(productName, ask.data.search.productName) })),

  product_findProductSearchTypeList({ world, data }) {
    const types = new Set(named(world.goods, data.productName).map(({ typeId }) => typeId))
    return world.categories
      .filter(({ id }) => types.has(id))
      .map(({ id, typeName, firstTypeUrl }) => ({ id, typeId: id, typeName, picUrl: firstTypeUrl }))
  },

  findSecondFilterCondition: () => filters.map(({ keyType, keyName, valueName }) => ({ keyType, keyName, valueName })),

  hot_term: () => ({ records: ['土豆', '五花肉', '鸡蛋', '鲈鱼', '大豆油', '小龙虾', '酸汤底料', '西兰花'].map((termName, id) => ({ id, termName })) }),

  findSearchHistory: ({ world, user }) => ({ records: user ? history(world, user.info.userCode).map(keyWord => ({ id: keyWord, keyWord })) : [] }),
  search_history_add({ world, user, data }) {
    if (user)
      world.searches.set(user.info.userCode, [data.keyWord, ...history(world, user.info.userCode).filter(word => word !== data.keyWord)])
    return true
  },
  search_history_del({ world, user }) {
    world.searches.delete(user?.info.userCode)
    return true
  },
})

function history({ searches }: Ask['world'], userCode: string): string[] {
  return searches.get(userCode) ?? []
}

/** With `lowOrHigh` 1, the cheapest or the best-selling goods come first. */
function result({ world, data: { search } }: Ask): Goods[] {
  const { productName, parentIds = '', typeId, sortType, lowOrHigh } = search
  const found = named(onSale(world), productName)
    .filter(goods => [...parentIds.split(','), typeId].filter(Boolean).every(id => isIn(goods, id)))
    .filter(goods => filters.every(({ keyType, valuesOf }) => !search[keyType]?.length || valuesOf(goods).some(value => search[keyType].includes(value))))
  const rank = (goods: Goods) => [0, goods.minPrice, -goods.monthSaleCount][sortType - 1] ?? 0
  const direction = Number(lowOrHigh) === 2 ? -1 : 1
  return found.sort((a, b) => direction * (rank(a) - rank(b)))
}

/** Every word must be in the name. */
function named(goods: Goods[], text = ''): Goods[] {
  const words = text.split(/\s+/)
  return goods.filter(({ productName }) => words.every(word => productName.includes(word)))
}

function marked(name: string, text = ''): string {
  return text ? name.split(text).join(`<span style="color:#f4511e">${text}</span>`) : name
}
