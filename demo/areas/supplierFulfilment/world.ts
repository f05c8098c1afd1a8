import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Sale } from '../supplierOrders/world'
import { HOUR } from '../../clock'
import { perSupplier } from '../../part'
import { supplierOf } from '../supplier/world'
import { salesOf } from '../supplierOrders/world'

/** The records of the supplier who asks. */
export function ownRecords<T>(seed: (world: World, supplierId: number) => T[]): (ask: Ask) => T[] {
  const recordsOf = perSupplier(seed)
  return ask => recordsOf(ask.world, supplierOf(ask).id)
}

/** Gives each story one of the supplier's sales that are some hours old; without enough sales, the last stories are left out. */
export function onSales<Story>(world: World, supplierId: number, stories: Story[]): (Story & { id: number, sale: Sale })[] {
  const earlier = salesOf(world, supplierId).filter(({ order }) => order.bookTime < world.now() - 5 * HOUR)
  return earlier.slice(0, stories.length).map((sale, n) => ({ ...stories[n], id: world.nextId(), sale }))
}
