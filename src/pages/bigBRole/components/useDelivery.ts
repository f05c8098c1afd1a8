import type { PurchaseList } from './usePurchaseList'
import type { Question } from '@/mixins/useQuestion'
import { reactive, ref } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { useQuestion, whenCurrent } from '@/mixins/useQuestion'
import { hasOwnQuantity } from '@/models/bigB/assortment'
import { dayWithin, deliveryBounds } from '@/models/bigB/orders'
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
  const { busy, run } = useAction()
  const { goOn } = usePage()
  let advanceDays: number | null | undefined
  let nextDayWindow = ''
  const advance = useQuestion(() => ifEmpty(api.findGrestaurantAdvanceOrderdays(shop()), {}), (answer) => {
    advanceDays = answer.grestaurantAdvanceOrderdays
    renewBounds()
  })
  const window = useQuestion(() => api.getDeliveryTypeSetTime(), ({ tomorrowDelivery }) => {
    nextDayWindow = tomorrowDelivery ?? ''
    const [start, end = ''] = nextDayWindow.split('-')
    if (!chosen.start || !chosen.end)
      Object.assign(chosen, { start, end })
  })

  /** The page may stay open for days: a day that was chosen earlier may have passed. */
  function renewBounds() {
    bounds.value = deliveryBounds(advanceDays)
    chosen.date = dayWithin(bounds.value, chosen.date)
  }

  function load() {
    renewBounds()
    return loadEach(special ? [window.load] : [advance.load, window.load])
  }

  async function isKnown(question: Question): Promise<boolean> {
    const failed = await whenCurrent([question])
    renewBounds()
    return !failed.length
  }

  /** The first ticked line decides whether a date is asked for. */
  const settle = () => run(async () => {
    if (!await isCurrent())
      return
    const asksForDay = !special && hasOwnQuantity(ticked.value[0])
    if (!await isKnown(asksForDay ? advance : window))
      return
    if (asksForDay)
      goOn(() => choosing.value = true)
    else
      handOver(`预计次日${nextDayWindow}可送达`)
  })

  const confirm = () => run(async () => {
    if (!await isCurrent() || !await isKnown(advance) || !choosing.value)
      return
    const { date, start, end } = chosen
    if (!date)
      return toast('请选择配送日期！')
    if (!start || !end)
      return toast('请选择配送时间！')
    handOver(`${date} ${start}-${end}`, advanceDays)
  })

  function handOver(sendDate: string, advanceDays?: number | null) {
    if (!ticked.value.length)
      return toast('请选择需结算的商品！')
    goOn(() => {
      choosing.value = false
      writeSureOrder(ticked.value, totals.value, { sendDate, isSelectDate: false, bookProductSource: GoodsKind.Ordinary, advanceDays })
    })
  }

  return { chosen, bounds, choosing, busy, load, settle, confirm }
}
