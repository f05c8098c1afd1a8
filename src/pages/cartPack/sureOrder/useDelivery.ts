import type { DeliverySlot, TimeWindow } from '@/models/checkout/delivery'
import type { OrderDraft } from '@/models/checkout/draft'
import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { isPersonal, relation } from '@/models/account/role'
import { readDeliverySet } from '@/models/cart/settlement'
import { deliveryDays, firstSlot, slotLabel, slotOfText } from '@/models/checkout/delivery'
import { nextDayLines } from '@/models/checkout/draft'
import { store } from '@/store'
import { loadEach } from '@/utils/failure'

/** With `isSelectDate` false the text is fixed, with true it is a proposal; without, the buyer picks a day and a window. */
export interface DeliveryLink {
  sendDate?: string
  isSelectDate?: boolean
}

export type Delivery = ReturnType<typeof useDelivery>

/** When a scheduled order is delivered: what the page shows of it is what the order carries. */
export function useDelivery(draft: OrderDraft, { sendDate, isSelectDate }: DeliveryLink) {
  const { relationCode, roleCode } = relation(store.chooseRole)
  const nextDayGoods = nextDayLines(draft)
  const isHandedOver = isSelectDate === true || (isSelectDate === false && !!sendDate)

  const byText = ref(isHandedOver)
  const text = ref(sendDate ?? '')
  const texts = ref(['预计今日14:00-18:00可送达', '预计次日05:00-09:00可送达'])
  const days = shallowRef<string[]>([])
  const windows = shallowRef<TimeWindow[]>([])
  const picked = shallowRef<DeliverySlot>()

  const label = computed(() => byText.value ? text.value : picked.value ? slotLabel(picked.value) : '')
  /** How the buyer can change it; next-day goods come later than any text says. */
  const choice = !isHandedOver || nextDayGoods.length ? 'slot' : isSelectDate ? 'text' : undefined

  function slot(): DeliverySlot | undefined {
    return byText.value ? slotOfText(text.value, Date.now()) : picked.value
  }

  function pick(chosen: DeliverySlot) {
    picked.value = chosen
    byText.value = false
  }

  async function getSendTimeList() {
    const { dayNum, timeList } = await api.set_send_time({ roleCode })
    days.value = deliveryDays(Number(dayNum) || 0, { personal: isPersonal(store.chooseRole), nextDayGoods: nextDayGoods.length > 0 }, Date.now())
    windows.value = timeList ?? []
    picked.value = firstSlot(days.value, windows.value, Date.now())
  }

  async function getSendDate() {
    const { sameDay, nextDay } = readDeliverySet(await api.getDeliveryTypeSetTimeNew({ relationCode }), { latest: '' })
    texts.value = [sameDay ?? texts.value[0], nextDay ?? texts.value[1]]
  }

  loadEach([getSendTimeList, getSendDate])

  return reactive({ nextDayGoods, isHandedOver, choice, byText, text, texts, days, windows, picked, label, slot, pick })
}
