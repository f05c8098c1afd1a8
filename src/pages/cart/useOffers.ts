import type { Lines } from './useLines'
import type { FullReductionTier } from '@/models/cartLine'
import type { DeliveryFee } from '@/models/cartTexts'
import { computed, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { cartTotals } from '@/models/cartLine'
import { deliveryGapText, orderWindowText, reductionText } from '@/models/cartTexts'
import { sameCode } from '@/models/codes'
import { relation } from '@/models/role'
import { store } from '@/store'

interface OrderWindow { startTime?: number, endTime?: number, isRestaurantGroup?: number }

/** What the selection costs: full reduction, delivery fee, and when orders are taken. */
export function useOffers({ lines, lists }: Lines) {
  const tiers = shallowRef<FullReductionTier[]>([])
  const fee = ref<DeliveryFee>({ deliverPrice: 0, deliveryFeeBigBookPrice: 0 })
  const orderWindow = ref<OrderWindow>({})

  const totals = computed(() => cartTotals(lines.value, tiers.value))
  const reductionNote = computed(() => reductionText(totals.value, tiers.value))
  const isMinimum = computed(() => sameCode(orderWindow.value.isRestaurantGroup, 1))
  const deliveryNote = computed(() => {
    const { cartList } = lists
    return cartList.length ? deliveryGapText(cartTotals(cartList, tiers.value).real, fee.value, isMinimum.value) : []
  })

  async function loadTiers() {
    const [rules] = await api.discount_info<{ detailList?: FullReductionTier[] }[]>(relation(store.chooseRole))
    tiers.value = rules?.detailList ?? []
  }

  async function loadFee() {
    const { deliverPrice = 0, deliveryFeeBigBookPrice = 0 } = await api.findDeliveryFee<Partial<DeliveryFee>>(relation(store.chooseRole))
    fee.value = { deliverPrice, deliveryFeeBigBookPrice }
  }

  async function loadOrderWindow() {
    orderWindow.value = await api.getCartAddOrderTime<OrderWindow>(relation(store.chooseRole))
  }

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
