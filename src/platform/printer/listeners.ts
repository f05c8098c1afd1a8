/** Adds a listener, and returns the function that removes it. */
export type Subscribe<T> = (listener: (value: T) => void) => () => void

export function listeners<T>() {
  const all = new Set<(value: T) => void>()
  const add: Subscribe<T> = (listener) => {
    all.add(listener)
    return () => all.delete(listener)
  }
  return { add, emit: (value: T) => Array.from(all).forEach(listener => listener(value)) }
}
