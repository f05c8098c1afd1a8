import type { StoredFile } from './areas/common/services'
import { accountWorld } from './areas/account/world'
import { cartWorld } from './areas/cart/world'
import { catalogueWorld } from './areas/goods/world'

/** Everything that the backend knows, made anew for each server. */
export function createWorld() {
  let lastId = 100_000
  return {
    ...accountWorld(),
    ...catalogueWorld(),
    ...cartWorld(),
    /** Uploads, by the path under which they are served. */
    files: new Map<string, StoredFile>(),
    /** For records that the app creates. */
    nextId: () => ++lastId,
  }
}

export type World = ReturnType<typeof createWorld>
