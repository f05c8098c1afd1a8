import type { Question, Work } from '@/mixins/useQuestion'
import { watch } from 'vue'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { whenCurrent } from '@/mixins/useQuestion'
import { toast } from '@/platform/dialogs'

interface Figures {
  /** Without these answers no order is sent. */
  needed?: () => Question[]
  /** Fees and discounts: without these answers the buyer may order after a warning. */
  charges?: () => Question[]
  besides: () => Work[]
  payable: () => number
  /** To whom and when the order goes; undefined is what the page doesn't show yet. */
  terms: () => (string | undefined)[]
}

const none = () => []

/** Checks whether an order can be sent as the page shows it: waits for answers that are under way, and asks again for those that failed. */
export function useReadiness({ needed = none, charges = none, besides, payable, terms }: Figures) {
  const { busy, run } = useAction()
  const { isInFront } = usePage()
  let mayLackCharges = false

  /** False, with a message, when the buyer has to look at the page again. */
  const check = () => run(async () => {
    const shown = { payable: payable(), terms: terms() }
    const failed = await whenCurrent([...needed(), ...mayLackCharges ? [] : charges()], besides())
    if (!isInFront())
      return false
    if (failed.length) {
      mayLackCharges = failed.every(question => charges().includes(question))
      toast(mayLackCharges ? '配送费或优惠获取失败，请核对金额后再次提交' : '订单信息加载失败，请再次提交')
      return false
    }
    const isOther = (term: string | undefined, n: number) => shown.terms[n] !== undefined && shown.terms[n] !== term
    const news = payable() !== shown.payable ? '订单金额已更新，请核对后再次提交' : terms().some(isOther) && '配送信息已更新，请核对后再次提交'
    if (news)
      toast(news)
    return !news
  })

  watch(() => charges().some(({ loading }) => loading.value), () => mayLackCharges = false, { flush: 'sync' })

  return { busy, check }
}

export type Readiness = ReturnType<typeof useReadiness>
