import { ref, watch } from 'vue'

/** Turns true a moment after the main content is there, so that the browser paints that first. */
export function useLater(isThere: () => boolean) {
  const later = ref(false)
  watch(isThere, () => setTimeout(() => later.value = true, 100), { once: true })
  return later
}
