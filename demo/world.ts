import type { Bytes } from './answer'
import { accountWorld } from './areas/account/world'
import { cartWorld } from './areas/cart/world'
import { catalogueWorld } from './areas/goods/world'
import { createClock } from './clock'

/** What every area of the backend knows, made anew for each server. An area's own records are a `part` of it. */
export function createWorld() {
  let lastId = 100_000
  return {
    ...createClock(),
    ...accountWorld(),
    ...catalogueWorld(),
    ...cartWorld(),
    /** Uploads, by the path under which they are served. */
    files: new Map<string, Bytes>(),
    /** For records that the app creates. */
    nextId: () => ++lastId,
  }
}

export type World = ReturnType<typeof createWorld>
