import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'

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
  }, { loadOn: 'show' })

  return { record, deliverer: deliverer.data, discounts: discounts.data }
}
