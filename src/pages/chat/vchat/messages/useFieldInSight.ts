import { getCurrentInstance, inject, nextTick, ref, watch } from 'vue'
import { KEYBOARD_HEIGHT } from '../input/useKeyboard'
import { HOLD_PLACE } from './listPlace'

/** Pixels from the top of the window, below the screen's head. */
const IN_SIGHT = 120

/** The keyboard pushes the list up, and with it the field for which it has opened: that comes back into sight. Set the returned flag while the field has the focus. */
export function useFieldInSight(selector: string) {
  const isFocused = ref(false)
  const keyboardHeight = inject(KEYBOARD_HEIGHT)!
  const holdPlace = inject(HOLD_PLACE)!
  const card = getCurrentInstance()?.proxy

  async function show() {
    // A phone measures what it has drawn.
    await nextTick()
    uni.createSelectorQuery().in(card).select(selector).boundingClientRect((box) => {
      const hidden = IN_SIGHT - ((box as UniApp.NodeInfo | null)?.top ?? IN_SIGHT)
      if (hidden > 0)
        holdPlace()(hidden)
    }).exec()
  }

  watch(() => isFocused.value && keyboardHeight.value > 0, isTyped => isTyped && show())

  return isFocused
}
