import type { World } from '../../world'
import type { Goods } from '../goods/world'
import { unique } from '../../../src/models/common/lists'
import { isSoldOut } from '../../../src/models/goods/product'
import { IndexType } from '../../../src/models/home/showcase'
import { AMBER, artwork, GREEN, RED } from '../../artwork'
import { part } from '../../part'
import { isIn, onSale } from '../goods/world'

export const homeOf = part(() => ({
  /** Whether adverts, reminders, welcome coupons and a newer version come up over the home page. */
  interrupts: true,
}))

const within = (...typeIds: number[]) => (goods: Goods) => typeIds.some(id => isIn(goods, id))

/** The goods that the platform has picked for the places of the home page. */
const exclusiveTable = [
  { indexType: IndexType.Bargains, exclusiveUrl: artwork('title', ['超值卖场', '天天低价', 'fire', RED]), holds: within(11066) },
  { indexType: IndexType.Popular, exclusiveUrl: artwork('title', ['热门商品', '同行在买', 'trophy', AMBER]), holds: (goods: Goods) => goods.monthSaleCount > 750 },
  { indexType: IndexType.Dishes, exclusiveUrl: artwork('heading', ['预制好菜', '加热就能上桌', 'pot-of-food', AMBER]), holds: within(11009) },
  { indexType: IndexType.Taste, exclusiveUrl: artwork('heading', ['极致风味', '地道贵州味', 'hot-pepper', RED]), holds: within(11007) },
  { indexType: IndexType.Featured, exclusiveUrl: artwork('heading', ['特色商品', '山货精选', 'brown-mushroom', AMBER]), holds: within(11008) },
  { indexType: IndexType.Origin, exclusiveUrl: artwork('heading', ['产地直发', '从果园到家', 'red-apple', GREEN]), holds: within(11005) },
]

const backgroundUrl = artwork('banner', ['精选好货', '每天更新 低价直供', 'basket', RED])

/** A module's id is its `indexType`. */
export const exclusiveModules = exclusiveTable.map(({ indexType, exclusiveUrl }) => ({ id: indexType, indexType, exclusiveUrl, backgroundUrl, backgroundColor: '#fff1ec' }))

export function exclusiveGoods(world: World, indexType: unknown): Goods[] {
  const module = exclusiveTable.find(each => each.indexType === Number(indexType))
  const held = module ? onSale(world).filter(goods => module.holds(goods) && !isSoldOut(goods)) : []
  // Goods with a picture that came before are last.
  return [...new Set([...unique(held, 'picUrl'), ...held])]
}
