import type { DeliverySlot } from '@/models/checkout/delivery'
import type { OrderDraft } from '@/models/checkout/draft'
import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { useTimers } from '@/mixins/useTimers'
import { isPersonal, relation } from '@/models/account/role'
import { readDeliverySet } from '@/models/cart/settlement'
import { dayLabel, deliveryDays, firstSlot, isOpen, midnight, slotLabel, slotOfText } from '@/models/checkout/delivery'
import { nextDayLines } from '@/models/checkout/draft'
import { getDay } from '@/models/common/dates'
import { store } from '@/store'
import { loadEach } from '@/utils/failure'

const MINUTE = 60_000

/** With `isSelectDate` false the text is fixed, with true it is a proposal; without, the buyer picks a day and a window. */
export interface DeliveryLink {
  sendDate?: string
  isSelectDate?: boolean
  /** How many days ahead the day in the text has to be ordered. */
  advanceDays?: number
}

export type Delivery = ReturnType<typeof useDelivery>

/** When a scheduled order is delivered: what the page shows of it is what the order carries. */
export function useDelivery(draft: OrderDraft, { sendDate, isSelectDate, advanceDays = 0 }: DeliveryLink) {
  const { relationCode, roleCode } = relation(store.chooseRole)
  const nextDayGoods = nextDayLines(draft)
  const isHandedOver = isSelectDate === true || (isSelectDate === false && !!sendDate)

  const byText = ref(isHandedOver && !nextDayGoods.length)
  const text = ref(sendDate ?? '')
  const texts = ref(['预计今日14:00-18:00可送达', '预计次日05:00-09:00可送达'])
  const chosen = shallowRef<DeliverySlot>()
  const openedAt = Date.now()
  const now = ref(openedAt)
  const today = computed(() => midnight(now.value))
  /** Where midnight has moved the delivery, until the buyer is told. */
  let movedTo: string | undefined

  const sendTimes = useLoad(() => api.set_send_time({ roleCode }), { loadOn: 'mount' })
  const days = computed(() => {
    const answer = sendTimes.data.value
    return answer ? deliveryDays(Number(answer.dayNum) || 0, { personal: isPersonal(store.chooseRole), nextDayGoods: nextDayGoods.length > 0 }, today.value) : []
  })
  const windows = computed(() => sendTimes.data.value?.timeList ?? [])
  /** What the buyer has chosen, until its day or window has passed: the page may stay open for long. */
  const confirmed = computed(() => chosen.value && days.value.includes(chosen.value.deliveryDate) && isOpen(chosen.value, now.value) ? chosen.value : undefined)
  /** The day and window that the page proposes until the buyer confirms others. */
  const proposed = computed(() => confirmed.value ?? firstSlot(days.value, windows.value, today.value))
  /** The day and window that the order takes. The buyer has to choose them for next-day goods, and again when the chosen ones have passed. */
  const picked = computed(() => chosen.value || nextDayGoods.length ? confirmed.value : proposed.value)

  const label = computed(() => byText.value ? text.value : picked.value ? slotLabel(picked.value) : '')
  /** How the buyer can change it; next-day goods come later than any text says. */
  const choice = !isHandedOver || nextDayGoods.length ? 'slot' : isSelectDate ? 'text' : undefined

  const textSlot = () => slotOfText(text.value, now.value)
  const slot = () => byText.value ? textSlot() : picked.value
  /** The slot whose delivery fee is shown, even before the buyer has confirmed it. */
  const expectedSlot = () => byText.value ? textSlot() : proposed.value

  function pick(slot: DeliverySlot) {
    chosen.value = slot
    byText.value = false
  }

  function readClock() {
    const before = slot()?.deliveryDate
    now.value = Date.now()
    const day = slot()?.deliveryDate
    if (before && day !== before)
      movedTo = day
  }

  /** The delivery day if midnight has moved it since the buyer read it; told only once. */
  function movedDay(): string | undefined {
    readClock()
    const day = movedTo
    movedTo = undefined
    return day && day === slot()?.deliveryDate ? dayLabel(day) : undefined
  }

  /** Whether the day has come too near, or the window has ended, while the page was open. */
  function hasPassed(): boolean {
    const present = slot()
    return !!present && (present.deliveryDate < getDay(byText.value ? advanceDays : 0) || (isOpen(present, openedAt) && !isOpen(present, Date.now())))
  }

  async function getSendDate() {
    const { sameDay, nextDay } = readDeliverySet(await api.getDeliveryTypeSetTimeNew({ relationCode }), { latest: '' })
    texts.value = [sameDay ?? texts.value[0], nextDay ?? texts.value[1]]
  }

  loadEach([getSendDate])
  onEachShow(readClock)
  useTimers().every(MINUTE, readClock)

  return reactive({
    nextDayGoods,
    isHandedOver,
    choice,
    byText,
    text,
    texts,
    days,
    windows,
    proposed,
    label,
    slot,
    expectedSlot,
    pick,
    movedDay,
    hasPassed,
    questions: () => byText.value ? [] : [sendTimes],
  })
}
