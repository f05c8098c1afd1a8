import type { Payment } from '@/utils/order/payment'
import { onShow } from '@dcloudio/uni-app'
import { computed, onScopeDispose, ref } from 'vue'
import { useLeaving } from '@/mixins/useLeaving'
import { requests } from '@/models/common/latest'
import { startPayment } from '@/utils/order/payment'

/** The payments of a page, a sheet or a card, one at a time. What is prepared for one that has closed opens no payment app. */
export function usePayment() {
  const { leaving, isOpen, leave } = useLeaving()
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
      // One that was begun meanwhile, since the app had told nothing, ends too.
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

  // The buyer may come back from a payment app that has told nothing.
  onShow(() => {
    if (stage.value === 'inApp')
      stage.value = undefined
  })
  onScopeDispose(abandon)

  return { busy, leaving, start, abandon, isOpen, leave }
}
