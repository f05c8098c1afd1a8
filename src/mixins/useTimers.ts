import { onScopeDispose } from 'vue'

type Stop = () => void

/** Timers that end with their page or component. Each returns what stops it sooner. */
export function useTimers() {
  const running = new Set<Stop>()
  let gone = false

  function start(action: () => void, ms: number, repeats: boolean): Stop {
    const timer = repeats ? setInterval(action, ms) : setTimeout(finish, ms)
    function stop() {
      (repeats ? clearInterval : clearTimeout)(timer)
      running.delete(stop)
    }
    function finish() {
      stop()
      action()
    }
    running.add(stop)
    // An answer may come after the page has closed.
    if (gone)
      stop()
    return stop
  }

  const after = (ms: number, action: () => void) => start(action, ms, false)
  const every = (ms: number, action: () => void) => start(action, ms, true)
  /** Never completes once the page has closed. */
  const wait = (ms: number) => new Promise<void>(resolve => after(ms, resolve))
  const stopAll = () => running.forEach(stop => stop())

  onScopeDispose(() => {
    gone = true
    stopAll()
  })

  return { after, every, wait, stopAll }
}
