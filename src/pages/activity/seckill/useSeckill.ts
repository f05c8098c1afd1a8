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
  let endsAt = 0

  watch(sale.data, (answer) => {
    const now = Date.now()
    const period = periodToShow(periods.value, chosen.value?.id)
    if (period) {
      chosen.value = period
      endsAt = now + (period.countdownSeconds ?? 0) * 1000
    }
    const startsAt = now + (answer?.nextStartCountdownSeconds ?? 0) * 1000
    countdown.value = [{ label: '本场剩余', deadline: endsAt }, { label: '下场开始', deadline: startsAt }].find(({ deadline }) => deadline > now)
  })

  const queryList = () => sale.load()
  useTimers().every(RELOAD_EVERY, queryList)
  usePullDown(queryList)

  /** Chooses a period of the sale; the count-down changes with the next load. */
  function choose(period: FlashSaleSlot) {
    if (periodState(period) !== 'ended')
      chosen.value = period
  }

  return { sale, periods, chosen, countdown, choose, queryList }
}
