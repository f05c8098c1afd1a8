import { computed, onUnmounted, ref, watch } from 'vue'

/** Rows that are ready above and below the screen. */
const AHEAD = 8
/** The phones' script has no frames of its own. */
const nextFrame = (draw: () => void) => typeof requestAnimationFrame === 'function' ? requestAnimationFrame(draw) : setTimeout(draw, 16)

/**
 * The rows of a long list that exist: those near the screen. A row that is left behind is drawn again as one ahead,
 * which is why `slot` is its key; each has its place in the list by its style. All rows have one height, in rpx.
 * The host tells how far the page has scrolled.
 */
export function useRowWindow<T>(rows: () => T[], rowHeight: number) {
  const height = uni.upx2px(rowHeight)
  const most = Math.ceil(uni.getWindowInfo().windowHeight / height) + 2 * AHEAD
  const start = ref(0)
  const end = ref(0)
  let top = 0
  let moving = false

  /** A style stays the same object, so that only rows that change are drawn. */
  const styles: { top: string, height: string }[] = []
  const place = (at: number) => styles[at] ??= { top: `${at * height}px`, height: `${height}px` }

  const shown = computed(() => {
    const existing = rows().slice(start.value, end.value).map((row, i) => ({ row, slot: (start.value + i) % most, style: place(start.value + i) }))
    return existing.sort((a, b) => a.slot - b.slot)
  })

  /** Goes on, a row a frame, until those around the screen are there; those below it first. */
  function move() {
    if (!moving)
      return
    const at = Math.max(0, Math.floor(top / height))
    const from = Math.max(0, at - AHEAD)
    const to = Math.min(rows().length, from + most)
    if (end.value <= from || start.value >= to)
      start.value = end.value = at
    if (end.value < to) {
      end.value++
      start.value = Math.max(start.value, end.value - most)
    }
    else if (start.value > from) {
      start.value--
      end.value = Math.min(end.value, start.value + most)
    }
    moving = start.value > from || end.value < to
    if (moving)
      nextFrame(move)
  }

  function scrolled(scrollTop: number) {
    top = scrollTop
    if (!moving)
      nextFrame(move)
    moving = true
  }

  watch(() => rows().length, () => scrolled(top), { immediate: true })
  onUnmounted(() => moving = false)

  return { shown, listStyle: computed(() => ({ height: `${rows().length * height}px` })), scrolled }
}
