/** Lets the first call through and drops the others until the time is over, or `reset` is called. */
export function throttle<A extends unknown[]>(action: (...args: A) => void, ms: number) {
  let free = 0
  function limited(...args: A) {
    if (Date.now() < free)
      return
    free = Date.now() + ms
    action(...args)
  }
  limited.reset = () => void (free = 0)
  return limited
}

export function sleep(ms: number): Promise<void> {
  return new Promise(resolve => setTimeout(resolve, ms))
}
