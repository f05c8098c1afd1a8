import type { Payment } from '@/utils/order/payment'
import { onShow } from '@dcloudio/uni-app'
import { computed, onScopeDispose, ref } from 'vue'
import { usePage } from '@/mixins/usePage'
import { requests } from '@/models/common/latest'
import { startPayment } from '@/utils/order/payment'

/** The payments of a page, a sheet or a card, one at a time. When the page or sheet has closed meanwhile, no payment app opens. */
export function usePayment() {
  const page = usePage()
  const { leaving, isOpen, isInFront, goOn } = page
  const stage = ref<'preparing' | 'inApp'>()
  const busy = computed(() => !!stage.value || leaving.value)
  const newStart = requests()

  async function start<Prepared>(payment: Payment<Prepared>) {
    if (busy.value)
      return undefined
    const isLatest = newStart()
    stage.value = 'preparing'
    try {
      const outcome = await startPayment(payment, () => {
        if (isLatest())
          stage.value = 'inApp'
        return isLatest()
      })
      // A second payment that was started because the payment app gave no sign ends too.
      if (outcome?.paid)
        abandon()
      return outcome
    }
    finally {
      if (isLatest())
        stage.value = undefined
    }
  }

  /** The sheet has closed. */
  function abandon() {
    newStart()
    stage.value = undefined
  }

  // Some payment apps give no answer: when the buyer comes back, the button is free again.
  onShow(() => {
    if (stage.value === 'inApp')
      stage.value = undefined
  })
  onScopeDispose(abandon)

  /** Shows at once what has come of a payment, whatever the buyer has opened above its page. */
  function leave(step: () => void) {
    page.leave(step)
    page.uncover()
  }

  return { busy, leaving, start, abandon, isOpen, isInFront, goOn, leave }
}
