import type { Question } from '@/mixins/useQuestion'
import { onHide, onShow } from '@dcloudio/uni-app'
import { watch } from 'vue'
import { useAction } from '@/mixins/useAction'
import { whenCurrent } from '@/mixins/useQuestion'
import { AMOUNT_CHANGED } from '@/models/checkout/amounts'
import { toast } from '@/platform/dialogs'

export type Readiness = ReturnType<typeof useReadiness>

interface Figures {
  /** Without these answers no order is sent. */
  needed: () => Question[]
  /** The delivery fee and its threshold: without these answers the buyer may order after a warning. */
  charges: () => Question[]
  besides: () => Question[]
  payable: () => number
}

/** Checks whether an order can be sent as the page shows it: waits for answers that are under way, and asks again for those that failed. */
export function useReadiness({ needed, charges, besides, payable }: Figures) {
  const { busy, run } = useAction()
  let isShown = true
  let mayLackCharges = false

  /** False, with a message, when the buyer has to look at the page again. */
  const check = () => run(async () => {
    const shown = payable()
    const failed = await whenCurrent([...needed(), ...mayLackCharges ? [] : charges()], besides())
    if (!isShown)
      return false
    if (failed.length) {
      mayLackCharges = failed.every(question => charges().includes(question))
      toast(mayLackCharges ? '配送费获取失败，请核对金额后再次提交' : '订单信息加载失败，请再次提交')
      return false
    }
    if (payable() !== shown)
      toast(AMOUNT_CHANGED)
    return payable() === shown
  })

  watch(() => charges().some(({ loading }) => loading.value), () => mayLackCharges = false, { flush: 'sync' })
  onShow(() => isShown = true)
  onHide(() => isShown = false)

  return { busy, check }
}
