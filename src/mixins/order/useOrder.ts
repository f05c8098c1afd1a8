import { watch } from 'vue'
import { doubts } from '@/config/doubts'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { onReturn } from '@/mixins/useLoadTriggers'

export type FullOrder = ReturnType<typeof useOrder>

/** One order in full. Its driver and its discounts are loaded after it, each time; the order shows without them. */
export function useOrder(id?: string) {
  let bookCode = ''
  const deliverer = useLoad(() => api.findDetailByBookCode({ bookCode, noTip: true }))
  const discounts = useLoad(() => api.findListByBookCode({ bookCode }))

  const record = useLoad(async () => {
    const order = await api.findWeChartById({ joint: id })
    bookCode = order.bookCode
    deliverer.load()
    discounts.load()
    return order
  }, { loadOn: 'mount' })

  // A payment on another page changes it, and so may an action whose answer was lost.
  onReturn(record.load)
  watch(doubts, () => record.load())

  return { record, deliverer: deliverer.data, discounts: discounts.data }
}
