import type { OrderDraft } from '@/models/checkout/draft'
import type { PlacedOrder } from '@/models/checkout/orderRequest'
import type { AppPayType } from '@/models/order/payment'
import type { PickUpRequest, PickUpState } from '@/models/pickUp/order'
import { onShow, onUnload } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { isGovernment } from '@/models/account/role'
import { PayType } from '@/models/order/payment'
import { pickUpAmounts, pickUpRequest } from '@/models/pickUp/order'
import { notice, toast } from '@/platform/dialogs'
import { systemName } from '@/platform/runtime'
import { $storeAccess, store } from '@/store'
import { loadEach } from '@/utils/failure'
import { payOrder } from '@/utils/order/payment'
import { acceptsPreSale, hasMobile, orderOrigin } from '@/utils/order/placing'
import { useCoupon } from './useCoupon'

export type PickUpOrder = ReturnType<typeof usePickUpOrder>

/** From the cart's draft to one order, and on to its payment. */
export function usePickUpOrder(draft: OrderDraft) {
  const coupon = useCoupon(draft)
  const payType = ref<AppPayType>(PayType.Wechat)
  const message = ref('')
  const placing = useAction()
  const paying = ref(false)
  /** What the order was sent with: from then on no late answer changes what the page shows. */
  const sent = shallowRef<PickUpState>()
  /** Once it exists it is paid, never created again. */
  let placed: PlacedOrder | undefined
  let isOpen = true

  const state = computed(() => sent.value ?? { draft, coupon: coupon.chosen })
  const amounts = computed(() => pickUpAmounts(state.value))
  const busy = computed(() => placing.busy.value || paying.value)

  async function submit() {
    if (busy.value)
      return
    placed ??= await placing.run(place)
    if (!placed || !isOpen)
      return
    paying.value = true
    paying.value = await payOrder(payType.value, placed.bookCode, placed.bookPrice)
  }

  async function place(): Promise<PlacedOrder | undefined> {
    const { chooseRole: role, storage: point, curPickUpUserInfo: person } = store
    if (!await hasMobile())
      return undefined
    if (!person?.receiveTel)
      return void toast('请选择收货人')
    if (!point)
      return void toast('请选择自提网点')

    const request = pickUpRequest(state.value, { role: role!, point, person, payType: payType.value, message: message.value, system: systemName() })
    let order: PlacedOrder | undefined
    sent.value = state.value
    try {
      order = await acceptsPreSale(request, () => isOpen) ? await send(request) : undefined
      return order
    }
    finally {
      if (!order)
        sent.value = undefined
    }
  }

  async function send(request: PickUpRequest): Promise<PlacedOrder | undefined> {
    const add = isGovernment(store.chooseRole) ? api.booking : api.addOrderSelfExtract
    try {
      return await add({ ...request, ...orderOrigin(), noTip: true })
    }
    catch (error) {
      const { isLost, desc } = failedCall(error)
      if (!isLost && isOpen)
        notice(desc || '操作失败', { title: '提示' })
    }
  }

  loadEach([checkStockOutChoice, coupon.ask])
  // The buyer may come back from a payment app that has told nothing.
  onShow(() => paying.value = false)
  onUnload(() => isOpen = false)

  return reactive({ draft, coupon, payType, message, state, amounts, busy, isSent: computed(() => !!sent.value), submit })
}

/** A stored choice that is no longer offered is forgotten. */
async function checkStockOutChoice() {
  const options = await api.set_stockout()
  if ((store.outStockIndex ?? -1) >= options.length)
    $storeAccess('outStockIndex', undefined)
}
