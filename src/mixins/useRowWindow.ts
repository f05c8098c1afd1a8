import { computed, onUnmounted, shallowRef, watch } from 'vue'

/** Rows that are ready above and below the screen. */
const AHEAD = 4
/** Milliseconds that a frame with a new row takes on a device that is too slow to draw rows as they fly past. */
const SLOW = 28

/** The phones' script has no frames of its own. */
const nextFrame = (draw: () => void) => typeof requestAnimationFrame === 'function' ? requestAnimationFrame(draw) : setTimeout(draw, 16)

/**
 * Draws a long list with a few rows, which follow the screen: each is drawn again, one a frame, for a row that has come
 * near. All rows have one height, in rpx; the host tells how far the page has scrolled.
 */
export function useRowWindow<T>(rows: () => T[], rowHeight: number) {
  const height = uni.upx2px(rowHeight)
  const onScreen = Math.ceil(uni.getWindowInfo().windowHeight / height)
  /** What each of the drawn rows shows. */
  const drawn = shallowRef<number[]>([])
  let top = 0
  let moving = false
  let last = { time: 0, top: 0, drew: false }
  /** What frames with a new row take on this device. */
  let pace = 0

  /** A style stays the same object, so that only the row that changes is drawn. */
  const styles: { top: string, height: string }[] = []
  const place = (at: number) => styles[at] ??= { top: `${at * height}px`, height: `${height}px` }

  const shown = computed(() => drawn.value.filter(at => at < rows().length).map(at => ({ row: rows()[at], style: place(at) })))

  function frame() {
    if (!moving)
      return
    const time = Date.now()
    if (last.drew)
      pace += (time - last.time - pace) / 4
    const flies = Math.abs(top - last.top) > height / 2
    last = { time, top, drew: !(flies && pace > SLOW) && drawNext() }
    moving = last.drew || flies
    nextFrame(frame)
  }

  /** Draws the next row that is missing, those on the screen first; answers whether there was one. */
  function drawNext(): boolean {
    const first = Math.floor(top / height)
    const isNear = (at: number) => at >= first - AHEAD && at < first + onScreen + AHEAD
    const isMissing = (at: number) => at >= 0 && at < rows().length && !drawn.value.includes(at)
    let next = first
    while (next < first + onScreen + AHEAD && !isMissing(next))
      next++
    if (!isNear(next))
      next = first - 1
    while (isNear(next) && !isMissing(next))
      next--
    if (!isNear(next))
      return false
    const free = drawn.value.find(at => !isNear(at))
    drawn.value = free === undefined ? [...drawn.value, next] : drawn.value.map(at => at === free ? next : at)
    return true
  }

  function scrolled(scrollTop: number) {
    top = scrollTop
    if (!moving)
      nextFrame(frame)
    moving = true
  }

  watch(() => rows().length, () => scrolled(top), { immediate: true })
  onUnmounted(() => moving = false)

  return { shown, listStyle: computed(() => ({ height: `${rows().length * height}px` })), scrolled }
}
