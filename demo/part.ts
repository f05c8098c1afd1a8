import type { World } from './world'

/** An area's own part of the world, seeded when it is first asked for: `const ordersOf = part(seedOrders)`. */
export function part<T>(seed: (world: World) => T): (world: World) => T {
  const parts = new WeakMap<World, T>()
  return (world) => {
    if (!parts.has(world))
      parts.set(world, seed(world))
    return parts.get(world)!
  }
}

/** Records of which every supplier has its own, seeded when they are first asked for. */
export function perSupplier<T>(seed: (world: World, supplierId: number) => T) {
  const all = part(() => new Map<number, T>())
  return (world: World, supplierId: number): T => {
    if (!all(world).has(supplierId))
      all(world).set(supplierId, seed(world, supplierId))
    return all(world).get(supplierId)!
  }
}
