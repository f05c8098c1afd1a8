import type { OrderDraft } from '@/models/checkout/draft'
import type { PlacedOrder } from '@/models/checkout/orderRequest'
import type { AppPayType } from '@/models/order/payment'
import type { PickUpRequest, PickUpState } from '@/models/pickUp/order'
import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { acceptsPreSale } from '@/mixins/order/orderChecks'
import { useOrdering } from '@/mixins/order/useOrdering'
import { useReadiness } from '@/mixins/order/useReadiness'
import { useAction } from '@/mixins/useAction'
import { isGovernment } from '@/models/account/role'
import { PayType } from '@/models/order/payment'
import { pickUpAmounts, pickUpRequest } from '@/models/pickUp/order'
import { toast } from '@/platform/dialogs'
import { systemName } from '@/platform/runtime'
import { $storeAccess, store } from '@/store'
import { loadEach } from '@/utils/failure'
import { hasMobile, orderOrigin } from '@/utils/order/placing'
import { useCoupon } from './useCoupon'

export type PickUpOrder = ReturnType<typeof usePickUpOrder>

/** From the cart's draft to one order, and on to its payment. */
export function usePickUpOrder(draft: OrderDraft) {
  const coupon = useCoupon(draft)
  const payType = ref<AppPayType>(PayType.Wechat)
  const message = ref('')
  const ordering = useOrdering(draft.wareList)
  const placing = useAction()
  /** What the order was sent with: from then on no late answer changes what the page shows. */
  const sent = shallowRef<PickUpState>()
  /** The order once it exists: from then on it is only paid, never created again. */
  let placed: PlacedOrder | undefined

  const state = computed(() => sent.value ?? { draft, coupon: coupon.chosen })
  const amounts = computed(() => pickUpAmounts(state.value))
  const busy = computed(() => placing.busy.value || ordering.busy.value)
  const readiness = useReadiness({
    charges: coupon.questions,
    besides: () => [],
    payable: () => amounts.value.payable,
    terms: () => [[store.curPickUpUserInfo?.receiveName, store.curPickUpUserInfo?.receiveTel].join()],
  })

  async function submit() {
    if (busy.value || !(placed || ordering.mayOrder()))
      return
    placed ??= await placing.run(place)
    if (placed)
      await ordering.pay(payType.value, placed)
  }

  async function place(): Promise<PlacedOrder | undefined> {
    if (!await hasMobile() || !await readiness.check())
      return undefined
    const { chooseRole: role, storage: point, curPickUpUserInfo: person } = store
    if (!person?.receiveTel)
      return void toast('请选择收货人')
    if (!point)
      return void toast('请选择自提网点')
    if (!amounts.value.payable)
      return void toast('订单金额不能为0！')

    const request = pickUpRequest(state.value, { role: role!, point, person, payType: payType.value, message: message.value, system: systemName() })
    let order: PlacedOrder | undefined
    sent.value = state.value
    try {
      order = await acceptsPreSale(request, ordering) ? await ordering.send(() => send(request)) : undefined
      return order
    }
    finally {
      if (!order)
        sent.value = undefined
    }
  }

  function send(request: PickUpRequest): Promise<PlacedOrder | undefined> {
    const add = isGovernment(store.chooseRole) ? api.booking : api.addOrderSelfExtract
    return add({ ...request, ...orderOrigin(), noTip: true })
  }

  loadEach([checkStockOutChoice, coupon.ask])

  return reactive({ draft, coupon, payType, message, state, amounts, busy, isSent: computed(() => !!sent.value), submit })
}

/** A stored choice that is no longer offered is forgotten. */
async function checkStockOutChoice() {
  const options = await api.set_stockout()
  if ((store.outStockIndex ?? -1) >= options.length)
    $storeAccess('outStockIndex', undefined)
}
