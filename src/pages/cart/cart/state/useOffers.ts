import type { Lines } from './useLines'
import type { FullReductionTier } from '@/models/cart/cartLine'
import type { DeliveryFee, OrderWindow } from '@/models/cart/cartTexts'
import { computed } from 'vue'
import { api } from '@/config/http.api'
import { cartTotals } from '@/models/cart/cartLine'
import { deliveryGapText, orderWindowText, reductionText } from '@/models/cart/cartTexts'
import { sameCode } from '@/models/common/codes'
import { findDeliveryFee } from '@/utils/cart/cart'
import { useBuyerValue } from './useBuyerValue'

/** What the selection costs: full reduction, delivery fee, and when orders are taken. */
export function useOffers({ shown }: Lines) {
  const tiers = useBuyerValue<FullReductionTier[]>([], async (buyer) => {
    const [rules] = await api.discount_info(buyer)
    return rules?.detailList ?? []
  })
  const fee = useBuyerValue<DeliveryFee>({ deliverPrice: 0, deliveryFeeBigBookPrice: 0 }, findDeliveryFee)
  const orderWindow = useBuyerValue<OrderWindow>({}, buyer => api.getCartAddOrderTime(buyer))

  const totals = computed(() => cartTotals(shown.value, tiers.data.value))
  const reductionNote = computed(() => reductionText(totals.value, tiers.data.value))
  const isMinimum = computed(() => sameCode(orderWindow.data.value.isRestaurantGroup, 1))
  const deliveryNote = computed(() => shown.value.length ? deliveryGapText(totals.value.real, fee.data.value, isMinimum.value) : [])

  return {
    tiers,
    fee,
    orderWindow,
    totals,
    reductionNote,
    deliveryNote,
    mergesLines: computed(() => sameCode(orderWindow.data.value.isRestaurantGroup, 2)),
    windowText: computed(() => orderWindowText(orderWindow.data.value)),
  }
}

export type Offers = ReturnType<typeof useOffers>
