import type { Coupons } from './useCoupons'
import type { Delivery } from './useDelivery'
import type { ChosenRole } from '@/models/account/role'
import type { OrderDraft } from '@/models/checkout/draft'
import { computed, reactive, ref, watch } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { whenAnswered } from '@/mixins/useQuestion'
import { isPersonal, ordersAsBigB, relation } from '@/models/account/role'
import { freeDeliveryFrom, isOffered } from '@/models/checkout/delivery'
import { couponValue } from '@/models/coupon/couponChoice'
import { store } from '@/store'

export type Fees = ReturnType<typeof useFees>

/** What comes on top of the goods: the fee of a scheduled or an instant delivery, and what earlier orders still owe. */
export function useFees(draft: OrderDraft, delivery: Delivery, coupons: Coupons) {
  const { relationCode, roleCode } = relation(store.chooseRole)
  const personal = isPersonal(store.chooseRole)
  const declinesInstant = ref(false)

  const threshold = useLoad(() => api.findBigBookPriceAndAreaCode({ roleCode: String(roleCode) }).then(freeDeliveryFrom))
  const standard = useLoad(() => api.findDeliveryFee({ relationCode, roleCode: String(roleCode), ...delivery.expectedSlot() }))
  const memberDeliveries = useLoad(() => ifEmpty(api.member_equity_findListByParam({ roleCode })))
  const adjustments = useLoad(() => ifEmpty(api.getWaitBookProductAdjustedList({ relationCode })))
  const instant = useLoad(async () => {
    // What the coupon leaves to pay decides whether it is free.
    await whenAnswered(coupons.questions())
    const { receiveTel, receiver, lng, lat } = store.chooseRole!
    const bookPrice = draft.realPrice - (coupons.chosen ? couponValue(coupons.chosen, draft.wareList) : 0)
    const place = placeOf(store.chooseRole)
    return { place, offer: await ifEmpty(api.storageCalLogisticsFee({ receiveTel, receiveName: receiver, lng, lat, bookPrice })) }
  })
  /** The offer of an instant delivery. It holds only for the address for which it was made. */
  const offer = computed(() => {
    const { place, offer } = instant.data.value ?? {}
    return place === placeOf(store.chooseRole) && isOffered(offer) ? offer : undefined
  })
  /** Wherever it is offered, unless the buyer has chosen a day. */
  const isInstant = computed({ get: () => !!offer.value && !declinesInstant.value, set: isChosen => declinesInstant.value = !isChosen })

  /** Personal buyers pay nothing for a scheduled delivery. */
  function askStandard() {
    if (personal || !delivery.expectedSlot())
      return
    threshold.load()
    standard.load()
  }

  /** There is no instant delivery of next-day goods. */
  function askInstant() {
    if (personal && !delivery.nextDayGoods.length && store.chooseRole?.receiveTel && store.chooseRole.lng)
      instant.load()
  }

  /** The questions for the fee, for the amount from which it is waived, and for what is owed. Big-B buyers have no such amount, personal buyers pay only for instant delivery. */
  function charges() {
    if (personal)
      return isInstant.value ? [instant, memberDeliveries] : []
    return [standard, adjustments, ...ordersAsBigB(store.chooseRole) ? [] : [threshold]]
  }

  function refresh() {
    if (personal)
      memberDeliveries.load()
    else
      adjustments.load()
    askInstant()
    askStandard()
  }

  watch(() => JSON.stringify(delivery.expectedSlot()), askStandard)

  return reactive({
    /** The fee of a scheduled delivery; undefined until it is known. */
    standard: computed(() => personal ? 0 : standard.data.value && (Number(standard.data.value.deliverPrice) || 0)),
    freeFrom: threshold.data,
    memberDeliveries: memberDeliveries.data,
    adjustments: adjustments.data,
    offer,
    isInstant,
    askInstant,
    refresh,
    charges,
    /** What may still bring an instant delivery. */
    questions: () => declinesInstant.value ? [] : [memberDeliveries, instant],
  })
}

function placeOf(role?: ChosenRole): string {
  return [role?.receiveAdress, role?.lng, role?.lat].join()
}
