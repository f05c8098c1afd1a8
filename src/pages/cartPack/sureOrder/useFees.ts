import type { Coupons } from './useCoupons'
import type { Delivery } from './useDelivery'
import type { OrderDraft } from '@/models/checkout/draft'
import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { isPersonal, relation } from '@/models/account/role'
import { freeDeliveryFrom, isOffered } from '@/models/checkout/delivery'
import { couponValue } from '@/models/coupon/couponChoice'
import { store } from '@/store'

export type Fees = ReturnType<typeof useFees>

/** What comes on top of the goods: the fee of a scheduled or an instant delivery, and what earlier orders still owe. */
export function useFees(draft: OrderDraft, delivery: Delivery, coupons: Coupons) {
  const { relationCode, roleCode } = relation(store.chooseRole)
  const personal = isPersonal(store.chooseRole)
  const isInstant = ref(false)

  const threshold = useLoad(() => api.findBigBookPriceAndAreaCode({ roleCode: String(roleCode) }).then(freeDeliveryFrom))
  const standard = useLoad(() => api.findDeliveryFee({ relationCode, roleCode: String(roleCode), ...delivery.slot() }))
  const memberDeliveries = useLoad(() => api.member_equity_findListByParam({ roleCode }))
  const adjustments = useLoad(() => api.getWaitBookProductAdjustedList({ relationCode }))
  const instant = useLoad(() => {
    const { receiveTel, receiver, lng, lat } = store.chooseRole!
    const bookPrice = draft.realPrice - (coupons.chosen ? couponValue(coupons.chosen, draft.wareList) : 0)
    return api.storageCalLogisticsFee({ receiveTel, receiveName: receiver, lng, lat, bookPrice })
  })
  const offer = computed(() => isOffered(instant.data.value) ? instant.data.value : undefined)

  /** Personal buyers pay nothing for a scheduled delivery. */
  function askStandard() {
    if (personal || !delivery.slot())
      return
    threshold.load()
    standard.load()
  }

  function askInstant() {
    if (personal && store.chooseRole?.receiveTel && store.chooseRole.lng)
      instant.load()
  }

  function refresh() {
    if (personal)
      memberDeliveries.load()
    askInstant()
    askStandard()
  }

  watch(() => delivery.label, askStandard)
  // Every answer chooses instant delivery again where it is offered.
  watch(instant.data, () => isInstant.value = !!offer.value, { flush: 'sync' })
  if (!personal)
    adjustments.load()

  return reactive({
    standard: computed(() => Number(standard.data.value?.deliverPrice) || 0),
    freeFrom: threshold.data,
    memberDeliveries: memberDeliveries.data,
    adjustments: adjustments.data,
    offer,
    isInstant,
    askStandard,
    askInstant,
    refresh,
  })
}
