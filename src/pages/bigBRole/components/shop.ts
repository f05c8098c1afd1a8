import { store } from '@/store'

/** What the calls of these pages say of the chosen shop. */
export function shop() {
  return { restaurantCode: store.chooseRole?.id }
}

/** A list that is refreshed asks for several pages at once: what goes with them is done once. */
export function oncePerLoad<T>(work: () => T): () => T {
  let started: { result: T } | undefined
  return () => {
    if (!started) {
      started = { result: work() }
      Promise.resolve().then(() => started = undefined)
    }
    return started.result
  }
}
