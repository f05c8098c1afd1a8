import type { Answers, Ask } from '../../answer'
import type { Goods } from '../goods/world'
import { propertyTexts } from '../../../src/models/goods/product'
import { found, paged } from '../../answer'
import { withPrices } from '../../prices'
import { listedWithPrices } from '../goods/records'
import { isIn, onSale } from '../goods/world'

/** What a buyer could take in place of a product. */
export const alternatives: Answers = withPrices({
  productSubClass_findMoreHighQualityPageList: ask => pageOf(ask, relatives(ask, ask.data.search.id).sort((a, b) => b.minPrice - a.minPrice)),
  productSubClass_findProExtAndSkuValueList: ask => [...new Set(relatives(ask, ask.data.id).flatMap(traits))],
  productSubClass_findSimilarRecommendPageList(ask) {
    const { id, proExtAndSkuValueList: wanted } = ask.data.search
    return pageOf(ask, relatives(ask, id).filter(goods => !wanted.length || traits(goods).some(trait => wanted.includes(trait))))
  },
})

/** The other goods of its second-level category. */
function relatives({ world }: Ask, id: unknown): Goods[] {
  const product = found(world.goods.find(goods => goods.id === Number(id)), '商品不存在')
  return onSale(world).filter(goods => goods !== product && isIn(goods, product.parentIds.split(',')[1]))
}

function traits(goods: Goods): string[] {
  return [...propertyTexts(goods, 'attribute'), goods.normWeChartVo[0].skuValue]
}

function pageOf(ask: Ask, all: Goods[]) {
  const page = paged(all, ask.data)
  return { ...page, records: page.records.map(listedWithPrices(ask)) }
}
