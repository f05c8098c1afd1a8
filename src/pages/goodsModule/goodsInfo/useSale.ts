import { onHide } from '@dcloudio/uni-app'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { toast } from '@/platform/dialogs'
import { openPage } from '@/utils/navigation'

/** Closes the page when the sale ends, but no page that the buyer has opened above it. */
export function useSale() {
  let shown = false
  let ended = false

  function endSale() {
    ended = true
    leaveEnded()
  }

  function leaveEnded() {
    if (!ended || !shown)
      return
    openPage('/pages/index/index')
    toast('限时秒杀已结束')
  }

  onEachShow(() => {
    shown = true
    leaveEnded()
  })
  onHide(() => shown = false)

  return { endSale }
}
