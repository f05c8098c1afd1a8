import type { Ref } from 'vue'
import type { Choice } from '@/models/common/choices'

interface Touches { changedTouches: ArrayLike<{ clientX: number, clientY: number }> }

/** Pixels that a finger has to travel sideways. */
const REACH = 70

/** A swipe over a list moves to the next or the previous tab: `@touchstart="swipe.start" @touchend="swipe.end"`. */
export function useTabSwipe<Value>(tabs: readonly Choice<Value>[], chosen: Ref<Value>) {
  let from: Touches['changedTouches'][number] | undefined

  function start({ changedTouches }: Touches) {
    from = changedTouches[0]
  }

  function end({ changedTouches }: Touches) {
    const to = changedTouches[0]
    const [across, down] = from ? [from.clientX - to.clientX, from.clientY - to.clientY] : [0, 0]
    const next = tabs[tabs.findIndex(({ value }) => value === chosen.value) + Math.sign(across)]
    from = undefined
    if (next && Math.abs(across) > Math.max(REACH, 2 * Math.abs(down)))
      chosen.value = next.value
  }

  return { start, end }
}
