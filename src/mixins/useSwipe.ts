/** Pixels that a finger must go sideways. */
const REACH = 80

/** Handlers for `touchstart` and `touchend` that tell a swipe to the next (1) or the previous (-1) of some tabs. */
export function useSwipe(onSwipe: (step: 1 | -1) => void) {
  let from = { clientX: 0, clientY: 0 }

  function start({ changedTouches }: TouchEvent) {
    from = changedTouches[0]
  }

  function end({ changedTouches }: TouchEvent) {
    const across = changedTouches[0].clientX - from.clientX
    const down = changedTouches[0].clientY - from.clientY
    if (Math.abs(across) > Math.max(REACH, 2 * Math.abs(down)))
      onSwipe(across < 0 ? 1 : -1)
  }

  return { start, end }
}
