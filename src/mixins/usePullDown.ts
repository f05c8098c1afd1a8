import { onPullDownRefresh } from '@dcloudio/uni-app'
import { loadEach } from '@/utils/failure'

/** Reloads side by side when the page is pulled down, and stops the spinner whatever comes of it. */
export function usePullDown(...reloads: (() => unknown)[]) {
  onPullDownRefresh(async () => {
    await loadEach(reloads)
    uni.stopPullDownRefresh()
  })
}
