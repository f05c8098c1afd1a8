import { computed, onUnmounted, shallowRef, watch } from 'vue'

const waiting = shallowRef<symbol[]>([])

/** Pop-ups come one after the other, not on top of each other; an urgent one goes to the front. */
export function useTurn(isWanted: () => boolean, urgent = false) {
  const own = Symbol('pop-up')
  const others = () => waiting.value.filter(each => each !== own)
  const join = () => waiting.value = urgent ? [own, ...others()] : [...others(), own]
  const leave = () => waiting.value = others()

  watch(isWanted, wanted => wanted ? join() : leave(), { immediate: true })
  onUnmounted(leave)

  return computed(() => waiting.value[0] === own)
}
