import { reactive } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { parseTime } from '@/models/common/dates'
import { listedOrder } from '@/models/order/order'
import { store } from '@/store'
import { oncePerLoad, shop } from './shop'

/** The shop's orders of one month of delivery. */
export function useOrders({ special, beside }: { special: boolean, beside: () => void }) {
  const filter = reactive({ state: '' as number | string, deliveryDate: '', deliveryMonth: parseTime(Date.now(), 'y-m') })
  const dates = useLoad(() => api.findRestaurantBAppDateBookCount(shop()))
  const month = useLoad(() => ifEmpty(api.findRestaurantBAppTotalMoney({ ...shop(), deliveryMonth: filter.deliveryMonth })))
  const loadMonth = oncePerLoad(month.load)

  const list = usePagedList(async (current, size) => {
    beside()
    if (!special)
      loadMonth()
    const search = { ...filter, relationCode: store.chooseRole?.id, roleCode: store.chooseRole?.code }
    const { records, total } = await api.findWeChartPageList({ current, size, ...shop(), search })
    return { records: records?.map(order => listedOrder(order, Date.now())), total }
  }, { key: 'id' })

  return { filter, dates, month, list }
}
