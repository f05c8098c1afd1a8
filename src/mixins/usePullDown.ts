import { onPullDownRefresh } from '@dcloudio/uni-app'
import { onUnmounted } from 'vue'
import { loadEach } from '@/utils/failure'

/** Reloads side by side when the page is pulled down, and stops the spinner whatever comes of it. */
export function usePullDown(...reloads: (() => unknown)[]) {
  let mounted = true
  // The page keeps the hooks of a component that has left it.
  onUnmounted(() => mounted = false)
  onPullDownRefresh(async () => {
    if (!mounted)
      return
    await loadEach(reloads)
    uni.stopPullDownRefresh()
  })
}
