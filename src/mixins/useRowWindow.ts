import { computed, onUnmounted, shallowRef, watch } from 'vue'

/** Rows that are ready above and below the screen. */
const AHEAD = 4
/** Milliseconds of a frame with a new row on a device that draws none while they fly past. */
const SLOW = 28
const FLIES = 150

/** The phones' script has no frames of its own. */
const nextFrame = (draw: () => void) => typeof requestAnimationFrame === 'function' ? requestAnimationFrame(draw) : setTimeout(draw, 16)

const range = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => from + i)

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
  /** When the page last moved on by more than half a row at once. */
  let leapt = 0
  /** When the last row was drawn, if that was in the last frame. */
  let drew = 0
  /** What frames with a new row take on this device. */
  let pace = 0

  /** A style stays the same object, so that only the row that changes is drawn. */
  const styles: { top: string, height: string }[] = []
  const place = (at: number) => styles[at] ??= { top: `${at * height}px`, height: `${height}px` }

  const shown = computed(() => drawn.value.filter(at => at < rows().length).map(at => ({ row: rows()[at], style: place(at) })))

  function frame() {
    if (!moving)
      return
    const now = Date.now()
    if (drew)
      pace += (now - drew - pace) / 2
    const waits = pace > SLOW && now - leapt < FLIES
    drew = !waits && drawNext() ? now : 0
    moving = waits || drew > 0
    if (moving)
      nextFrame(frame)
  }

  /** Draws the next row that is missing, those on the screen first; answers whether there was one. */
  function drawNext(): boolean {
    const first = Math.floor(top / height)
    const near = [...range(first, first + onScreen + AHEAD), ...range(first - AHEAD, first)]
    const next = near.find(at => at >= 0 && at < rows().length && !drawn.value.includes(at))
    if (next === undefined)
      return false
    const free = drawn.value.find(at => !near.includes(at))
    drawn.value = free === undefined ? [...drawn.value, next] : drawn.value.map(at => at === free ? next : at)
    return true
  }

  function scrolled(scrollTop: number) {
    if (Math.abs(scrollTop - top) > height / 2)
      leapt = Date.now()
    top = scrollTop
    if (!moving)
      nextFrame(frame)
    moving = true
  }

  watch(() => rows().length, () => scrolled(top), { immediate: true })
  onUnmounted(() => moving = false)

  return { shown, listStyle: computed(() => ({ height: `${rows().length * height}px` })), scrolled }
}
