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
