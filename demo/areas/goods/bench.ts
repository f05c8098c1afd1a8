import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { Goods } from './world'
import { newLine, shelfOf } from '../cart/world'
import { onSale } from './world'

/** For measuring: an empty search finds 2,000 goods, the buyer's cart holds 300 lines. */
export function fillForBench(world: World, buyer: Buyer) {
  addCopies(world, onSale(world), 2000)
  shelfOf(world, buyer).lines = onSale(world)
    .filter(({ stockSale }) => !stockSale)
    .slice(0, 300)
    .map((goods, n) => newLine(world, goods, goods.normWeChartVo[0], { amount: n % 9 + 1 }))
}

/** Adds copies of the models until there are `total` goods, models included. */
export function addCopies(world: World, models: Goods[], total: number) {
  for (let n = models.length; n < total; n++) {
    const model = models[n % models.length]
    const id = 10_000 + world.goods.length
    const normWeChartVo = model.normWeChartVo.map((pack, k) => ({ ...pack, id: id * 10 + k, productId: id }))
    world.goods.push({ ...model, id, normWeChartVo, productName: `${model.productName} ${Math.floor(n / models.length) + 1}号` })
  }
}
