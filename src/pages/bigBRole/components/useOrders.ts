import { computed, reactive } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { hasBigBPrices } from '@/models/account/role'
import { getDay, monthOf } from '@/models/common/dates'
import { listedOrder } from '@/models/order/order'
import { store } from '@/store'
import { oncePerLoad, shop } from './shop'

/** The shop's orders: those of one month of delivery, where the page lets the buyer choose it. */
export function useOrders({ special, beside, deliveryMonth = monthOf(getDay(0)) }: { special: boolean, beside: () => void, deliveryMonth?: string }) {
  const filter = reactive({ state: '' as number | string, deliveryDate: '', deliveryMonth })
  const byMonth = computed(() => !special && hasBigBPrices(store.chooseRole))
  const dates = useLoad(() => api.findRestaurantBAppDateBookCount(shop()))
  const month = useLoad(() => ifEmpty(api.findRestaurantBAppTotalMoney({ ...shop(), deliveryMonth: filter.deliveryMonth })))
  const loadMonth = oncePerLoad(month.load)
  const loadDates = oncePerLoad(dates.load)

  const list = usePagedList(async (current, size) => {
    beside()
    if (!special) {
      loadMonth()
      loadDates()
    }
    const search = { ...filter, deliveryMonth: byMonth.value ? filter.deliveryMonth : undefined, relationCode: store.chooseRole?.id, roleCode: store.chooseRole?.code }
    const { records, total } = await api.findWeChartPageList({ current, size, ...shop(), search })
    return { records: records?.map(order => listedOrder(order, Date.now())), total }
  }, { key: 'id' })

  return { filter, byMonth, dates, loadDates, month, list }
}
