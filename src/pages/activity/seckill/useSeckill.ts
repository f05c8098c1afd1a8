import type { FlashSaleSlot } from '@/models/goods/activity'
import { computed, ref, shallowRef, watch } from 'vue'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePullDown } from '@/mixins/usePullDown'
import { useTimers } from '@/mixins/useTimers'
import { periodState, periodToShow } from '@/models/activity/seckill'
import { AuditState } from '@/models/goods/activity'
import { store } from '@/store'

const RELOAD_EVERY = 60_000

/** The periods of a flash sale, kept up to date, and the one that the buyer looks at. */
export function useSeckill(restaurantActivityId: string) {
  const sale = useLoad(() => {
    const { chooseRole, userRole } = store
    const relationCode = chooseRole && (chooseRole.id || userRole?.id)
    return api.restaurantActivityDetail({ restaurantActivityId, relationCode, auditStatus: AuditState.Approved })
  }, { loadOn: 'show' })

  const periods = computed(() => sale.data.value?.productflashSaleTimeList ?? [])
  const chosen = shallowRef<FlashSaleSlot>()
  const countdown = ref<{ label: string, deadline: number }>()
  /** When the latest answer came: it tells the seconds that were left then. */
  let answeredAt = 0

  watch(sale.data, () => {
    answeredAt = Date.now()
    show(periodToShow(periods.value, chosen.value?.id))
  })

  function show(period?: FlashSaleSlot) {
    chosen.value = period
    const clocks = [
      { label: '本场剩余', deadline: answeredAt + (period?.countdownSeconds ?? 0) * 1000 },
      { label: '下场开始', deadline: answeredAt + (sale.data.value?.nextStartCountdownSeconds ?? 0) * 1000 },
    ]
    countdown.value = clocks.find(({ deadline }) => deadline > Date.now())
  }

  const queryList = () => sale.load()
  useTimers().every(RELOAD_EVERY, queryList)
  usePullDown(queryList)

  function choose(period: FlashSaleSlot) {
    if (periodState(period) !== 'ended')
      show(period)
  }

  return { sale, periods, chosen, countdown, choose, queryList }
}
