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
export function useOffers({ lines, lists }: Lines) {
  const [tiers, loadTiers] = useBuyerValue<FullReductionTier[]>([], async (buyer) => {
    const [rules] = await api.discount_info(buyer)
    return rules?.detailList ?? []
  })
  const [fee, loadFee] = useBuyerValue<DeliveryFee>({ deliverPrice: 0, deliveryFeeBigBookPrice: 0 }, findDeliveryFee)
  const [orderWindow, loadOrderWindow] = useBuyerValue<OrderWindow>({}, buyer => api.getCartAddOrderTime(buyer))

  const totals = computed(() => cartTotals(lines.value, tiers.value))
  const reductionNote = computed(() => reductionText(totals.value, tiers.value))
  const isMinimum = computed(() => sameCode(orderWindow.value.isRestaurantGroup, 1))
  const deliveryNote = computed(() => {
    const { cartList } = lists
    return cartList.length ? deliveryGapText(cartTotals(cartList, tiers.value).real, fee.value, isMinimum.value) : []
  })

  return {
    tiers,
    totals,
    reductionNote,
    deliveryNote,
    mergesLines: computed(() => sameCode(orderWindow.value.isRestaurantGroup, 2)),
    windowText: computed(() => orderWindowText(orderWindow.value)),
    loadTiers,
    loadFee,
    loadOrderWindow,
  }
}
