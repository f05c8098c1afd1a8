import { onHide, onShow } from '@dcloudio/uni-app'
import { toast } from '@/platform/dialogs'
import { openPage } from '@/utils/navigation'

/** The page of a sale closes with it, but not what the buyer has opened on top of it. */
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

  onShow(() => {
    shown = true
    leaveEnded()
  })
  onHide(() => shown = false)

  return { endSale }
}
