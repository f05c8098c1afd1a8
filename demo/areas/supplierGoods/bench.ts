import type { World } from '../../world'
import { addCopies } from '../goods/bench'
import { onSale } from '../goods/world'

/** For measuring: the supplier has 1,000 products on sale. */
export function fillInventoryForBench(world: World, supplierId: number) {
  addCopies(world, onSale(world).filter(goods => goods.supplierId === supplierId), 1000)
}
