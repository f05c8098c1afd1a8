import type { InjectionKey, Ref } from 'vue'
import { onHide, onUnload } from '@dcloudio/uni-app'
import { computed, provide, ref } from 'vue'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { onPhone } from '@/platform/runtime'

/** In pixels; 0 while it is closed. */
export const KEYBOARD_HEIGHT: InjectionKey<Ref<number>> = Symbol('keyboardHeight')

/** Keeps the screen in what the keyboard leaves of the window. */
export function useKeyboard() {
  const height = ref(0)
  provide(KEYBOARD_HEIGHT, height)
  /** The pixels by which the keyboard has pushed the visible area up. */
  const shift = ref(0)
  const room = computed(() => ({ top: `${shift.value}px`, bottom: `${height.value - shift.value}px` }))

  function keyboardHeightChange(change: { height?: number }) {
    height.value = Math.max(0, change.height ?? 0)
    if (!height.value)
      shift.value = 0
  }

  const reset = () => keyboardHeightChange({ height: 0 })
  const setShift = (pixels: number) => shift.value = Math.max(0, pixels)
  /** Makes room for a keyboard that the platform has not reported. */
  const assume = (gap: number) => height.value ||= Math.round(gap)
  const stopListening = () => onPhone && uni.offKeyboardHeightChange(keyboardHeightChange)

  onEachShow(() => {
    reset()
    stopListening()
    if (onPhone)
      uni.onKeyboardHeightChange(keyboardHeightChange)
  })
  onHide(stopListening)
  onUnload(stopListening)

  return { height, room, reset, setShift, assume, hide: () => uni.hideKeyboard() }
}
