import { readonly, ref, watch } from 'vue'
import { useTimers } from './useTimers'

/** The whole seconds left until a deadline in milliseconds. It reads the clock, so time in the background counts; each deadline ends once. */
export function useCountDown(deadline: () => number | null | undefined, onEnd?: () => void) {
  const seconds = ref(0)
  const timers = useTimers()

  function tick(end: number) {
    const left = Math.max(end - Date.now(), 0)
    seconds.value = Math.ceil(left / 1000)
    timers.after(left && (left % 1000 || 1000), () => Date.now() < end ? tick(end) : finish())
  }

  function finish() {
    seconds.value = 0
    onEnd?.()
  }

  watch(deadline, (end) => {
    timers.stopAll()
    seconds.value = 0
    if (end)
      tick(end)
  }, { immediate: true })

  return readonly(seconds)
}
