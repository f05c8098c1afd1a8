import { computed, shallowReactive, shallowRef, watch } from 'vue'

/** The writes of all buttons that have no answer yet. */
const underWay = shallowReactive(new Set<object>())

/** Notes a write until the returned function is called. */
export function beginWrite() {
  const write = {}
  underWay.add(write)
  return () => underWay.delete(write)
}

/** Whether a sheet or pop-up waits for a write. Those begun since it has opened are its own, as it covers all other buttons. */
export function useOwnWrites(isShown: () => boolean) {
  const earlier = shallowRef(new Set<object>())
  watch(isShown, shown => shown && (earlier.value = new Set(underWay)), { immediate: true })
  return computed(() => [...underWay].some(write => !earlier.value.has(write)))
}
