import { computed, ref, watch } from 'vue'
import { noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useCountDown } from '@/mixins/useCountDown'
import { useLoad } from '@/mixins/useLoad'
import { usePage } from '@/mixins/usePage'
import { Role } from '@/models/account/role'
import { nextTurn, slotState } from '@/models/activity/timedSale'
import { getTime } from '@/models/common/dates'
import { takePageRole } from '../components/pageRole'

/** The time slots of a sale, whose states follow the clock even when a reload fails, and the goods of the chosen slot. */
export function useTimedSale(instanceId?: string) {
  const now = ref(Date.now())
  const chosenId = ref<number>()

  const { goOn } = usePage()

  const sale = useLoad(() => {
    // A slot may end while the user buys something else as a shop, on a page above.
    goOn(() => takePageRole(Role.Personal))
    return api.getInstanceDetails({ instanceId })
  }, { loadOn: 'mount' })

  const slots = computed(() => (sale.data.value?.timeSlots ?? []).map(slot => ({
    ...slot,
    time: `${getTime(slot.startt)} - ${getTime(slot.endt)}`,
    state: slotState(slot, now.value),
    deadline: nextTurn([slot], now.value),
  })))
  /** Until the buyer chooses one, the running slot or the next. */
  const shown = computed(() => slots.value.find(({ id }) => id === chosenId.value) ?? slots.value.find(({ state }) => state !== 'ended') ?? slots.value[0])

  const goods = useLoad(
    async () => shown.value ? api.activityInstanceTimeSoltProduct({ instanceId, timeSoltId: shown.value.id }).catch(noneYet) : [],
    { query: () => shown.value?.id },
  )

  watch(sale.data, () => {
    now.value = Date.now()
    goods.load({ clear: true })
  })

  useCountDown(() => nextTurn(slots.value, now.value), () => {
    now.value = Date.now()
    sale.load()
  })

  return { sale, slots, shown, goods, chosenId }
}
