import { ref, watch } from 'vue'

/** Turns true a moment after what the buyer came for is there, so that it is painted first. */
export function useLater(isThere: () => boolean) {
  const later = ref(false)
  watch(isThere, () => setTimeout(() => later.value = true, 100), { once: true })
  return later
}
