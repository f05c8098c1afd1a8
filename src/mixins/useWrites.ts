import { computed, shallowReactive, shallowRef, watch } from 'vue'

/** The writes of all buttons that have no answer yet. */
const underWay = shallowReactive(new Set<{ isCovered: boolean }>())

/** Notes a write until the returned function is called. Under a cover, the button needs no sign of its own. */
export function beginWrite({ isCovered }: { isCovered: boolean }) {
  const write = { isCovered }
  underWay.add(write)
  return () => underWay.delete(write)
}

/** The writes that a sheet or pop-up waits for. Those begun since it has opened are its own, as it covers all other buttons. */
export function useOwnWrites(isShown: () => boolean) {
  const earlier = shallowRef<Set<object>>(new Set())
  watch(isShown, shown => shown && (earlier.value = new Set(underWay)), { immediate: true })
  return computed(() => [...underWay].filter(write => !earlier.value.has(write)))
}
