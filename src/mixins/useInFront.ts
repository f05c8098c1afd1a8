import { onHide, onShow } from '@dcloudio/uni-app'
import { onScopeDispose } from 'vue'

/** Whether the page is the one that the user sees: a tap that had to wait opens nothing once they have gone elsewhere. */
export function useInFront() {
  let isInFront = true
  onShow(() => isInFront = true)
  onHide(() => isInFront = false)
  onScopeDispose(() => isInFront = false)
  return () => isInFront
}
