import { onHide, onShow } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'

/**
 * Turns true a moment after the main content is there, so that the browser paints that first. On a hidden page it waits
 * until that shows: what floats over the content measures its place when it is drawn.
 */
export function useLater(isThere: () => boolean) {
  const later = ref(false)
  const shows = ref(true)
  onShow(() => shows.value = true)
  onHide(() => shows.value = false)
  watch(() => shows.value && isThere(), isReady => isReady && setTimeout(() => later.value ||= shows.value, 100))
  return later
}
