import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Sale } from '../supplierOrders/world'
import { HOUR } from '../../clock'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'
import { salesOf } from '../supplierOrders/world'

/** Records that each supplier has of its own, seeded when it first asks for them. */
export function perSupplier<T>(seed: (world: World, supplierId: number) => T[]): (ask: Ask) => T[] {
  const bySupplier = part(() => new Map<number, T[]>())
  return (ask) => {
    const known = bySupplier(ask.world)
    const { id } = supplierOf(ask)
    if (!known.has(id))
      known.set(id, seed(ask.world, id))
    return known.get(id)!
  }
}

/** Gives each story one of the supplier's sales of some hours ago, as far as they go. */
export function onSales<Story>(world: World, supplierId: number, stories: Story[]): (Story & { id: number, sale: Sale })[] {
  const earlier = salesOf(world, supplierId).filter(({ order }) => order.bookTime < world.now() - 5 * HOUR)
  return earlier.slice(0, stories.length).map((sale, n) => ({ ...stories[n], id: world.nextId(), sale }))
}
