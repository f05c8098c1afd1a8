import type { PurchaseList } from './usePurchaseList'
import { reactive, ref } from 'vue'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { useQuestion, whenCurrent } from '@/mixins/useQuestion'
import { hasOwnQuantity } from '@/models/bigB/assortment'
import { deliveryBounds } from '@/models/bigB/orders'
import { GoodsKind } from '@/models/cart/cartLine'
import { toast } from '@/platform/dialogs'
import { writeSureOrder } from '@/utils/cart/sureOrder'
import { loadEach } from '@/utils/failure'
import { shop } from './shop'

/** When the ticked lines are to come, and their way to the confirm page. */
export function useDelivery({ ticked, totals, isCurrent }: PurchaseList, special: boolean) {
  const chosen = reactive({ date: '', start: '', end: '' })
  const bounds = ref(deliveryBounds())
  const choosing = ref(false)
  const { run } = useAction()
  const { goOn } = usePage()
  let advanceDays: number | null | undefined
  let nextDayWindow = ''
  const window = useQuestion(() => api.getDeliveryTypeSetTime(), ({ tomorrowDelivery }) => {
    nextDayWindow = tomorrowDelivery ?? ''
    const [start, end = ''] = nextDayWindow.split('-')
    if (!chosen.start || !chosen.end)
      Object.assign(chosen, { start, end })
  })

  function load() {
    bounds.value = deliveryBounds(advanceDays)
    return loadEach(special ? [window.load] : [loadAdvanceDays, window.load])
  }

  async function loadAdvanceDays() {
    advanceDays = (await api.findGrestaurantAdvanceOrderdays(shop())).grestaurantAdvanceOrderdays
    bounds.value = deliveryBounds(advanceDays)
  }

  /** The first ticked line decides whether a date is asked for. */
  const settle = () => run(async () => {
    if (!await isCurrent())
      return
    if (!special && hasOwnQuantity(ticked.value[0]))
      choosing.value = true
    else if (!(await whenCurrent([window])).length)
      goOn(() => handOver(`预计次日${nextDayWindow}可送达`))
  })

  const confirm = () => run(async () => {
    const { date, start, end } = chosen
    if (!date)
      return toast('请选择配送日期！')
    if (!start || !end)
      return toast('请选择配送时间！')
    if (await isCurrent())
      goOn(() => handOver(`${date} ${start}-${end}`))
  })

  function handOver(sendDate: string) {
    if (!ticked.value.length)
      return toast('请选择需结算的商品！')
    choosing.value = false
    writeSureOrder(ticked.value, totals.value, { sendDate, isSelectDate: false, bookProductSource: GoodsKind.Ordinary })
  }

  return { chosen, bounds, choosing, load, settle, confirm }
}
