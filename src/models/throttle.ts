/** Lets the first call through and drops the others until the time is over. */
export function throttle<A extends unknown[]>(action: (...args: A) => void, ms: number) {
  let free = 0
  return (...args: A) => {
    if (Date.now() < free)
      return
    free = Date.now() + ms
    action(...args)
  }
}

export function sleep(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}

const FRAME = 16
const waiting = new Set<() => void>()
let turn: ReturnType<typeof setTimeout> | undefined

/** Runs actions one a frame, so that no frame takes long; what is returned takes an action back that still waits. */
export function inTurn(action: () => void): () => void {
  waiting.add(action)
  turn ??= setTimeout(nextTurn, FRAME)
  return () => waiting.delete(action)
}

/** Lines wait in the order in which they came near the screen: those in the middle are on it. */
function nextTurn() {
  const action = [...waiting][waiting.size >> 1]
  waiting.delete(action)
  turn = waiting.size ? setTimeout(nextTurn, FRAME) : undefined
  action?.()
}
