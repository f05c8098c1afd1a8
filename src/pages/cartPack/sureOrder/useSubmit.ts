import type { Ref } from 'vue'
import type { Delivery } from './useDelivery'
import type { Details } from './useDetails'
import type { PayChoice } from './usePayChoice'
import type { Readiness } from '@/mixins/order/useReadiness'
import type { CheckoutState } from '@/models/checkout/amounts'
import type { DeliverySlot } from '@/models/checkout/delivery'
import type { OrderRequest, PlacedOrder } from '@/models/checkout/orderRequest'
import { computed, reactive, shallowRef } from 'vue'
import { useOrdering } from '@/mixins/order/useOrdering'
import { useAction } from '@/mixins/useAction'
import { checkoutAmounts, isWorthNothing } from '@/models/checkout/amounts'
import { instantSlot } from '@/models/checkout/delivery'
import { orderRequest, OrderType } from '@/models/checkout/orderRequest'
import { isAppPayment, PayType } from '@/models/order/payment'
import { toast } from '@/platform/dialogs'
import { systemName } from '@/platform/runtime'
import { store } from '@/store'
import { currentRoute, isTabPage, openPage, replacePage } from '@/utils/navigation'
import { openOrders } from '@/utils/order/payment'
import { hasMobile } from '@/utils/order/placing'
import { trackClick } from '@/utils/tracking/hotTapUtils'
import { placeOrder } from './placeOrder'
import { useOutletStock } from './useOutletStock'

interface Parts {
  state: Readonly<Ref<CheckoutState>>
  sent: Ref<CheckoutState | undefined>
  details: Details
  delivery: Delivery
  pay: PayChoice
  readiness: Readiness
}

/** From the buyer's tap to one order, and on to its payment. */
export function useSubmit({ state, sent, details, delivery, pay, readiness }: Parts) {
  const ordering = useOrdering(state.value.draft.wareList, viewOrders)
  const placing = useAction()
  const outlet = useOutletStock()
  /** The order that was created and waits for its money: it is paid, never created again. */
  const unpaid = shallowRef<PlacedOrder>()
  const shown = reactive({ payLater: false, password: false, payAnother: false })
  const busy = computed(() => placing.busy.value || ordering.busy.value)

  async function submitTap() {
    if (busy.value || !(unpaid.value || await mayGoOn()))
      return
    trackClick('order', 'clickSubmitOrder')
    if (unpaid.value)
      await payTap(unpaid.value)
    else if (ordering.mayOrder())
      await judge()
  }

  /** Checks a new order, and tells the buyer what hinders it. */
  async function mayGoOn(): Promise<boolean> {
    if (!await readiness.check())
      return false
    const hindrance = newTime() ?? refusalOf()
    if (hindrance)
      toast(hindrance)
    return !hindrance
  }

  /** The page may have been open for long. */
  function newTime(): string | undefined {
    if (state.value.instant)
      return undefined
    if (delivery.hasPassed())
      return '送达时间已不能预订，请返回重新结算'
    const day = delivery.movedDay()
    return day && `送达日期已变为${day}，请核对后再次提交`
  }

  function refusalOf(): string | undefined {
    if (!store.chooseRole?.receiveTel)
      return '抱歉，请选择收货地址'
    if (!details.stockOut && details.stockOutOptions.length)
      return '请选择如遇缺货'
    if (!slot())
      return delivery.byText ? '送达时间不能为空！' : '请选择送达时间'
    if (isWorthNothing(checkoutAmounts(state.value)))
      return '订单金额不能为0！'
  }

  function slot(): DeliverySlot | undefined {
    const { instant } = state.value
    return instant ? instantSlot(instant, Date.now()) : delivery.slot()
  }

  function viewOrders() {
    if (!details.isStocking)
      openOrders({ paid: false })
    else if (isTabPage(currentRoute()))
      openPage('/pages/minePack/shippingOrder')
    else
      replacePage('/pages/minePack/shippingOrder')
  }

  function judge() {
    if (pay.type === PayType.Bill)
      shown.payLater = true
    else if (pay.type === PayType.Balance)
      shown.password = true
    else
      return createOrder()
  }

  /** The page may have changed while a dialog was open. */
  async function confirmOrder(password?: string) {
    if (!busy.value && !unpaid.value && await mayGoOn())
      await createOrder(password)
  }

  async function createOrder(password?: string) {
    const request = buildRequest(password)
    const order = await place(request)
    if (!order)
      return
    const stocking = request.isNormal === OrderType.Stocking
    if (!stocking && isAppPayment(request.payType)) {
      unpaid.value = order
      return payTap(order)
    }
    ordering.leave(() => replacePage(stocking ? '/pages/minePack/shippingOrder' : '/pages/cartPack/success'))
  }

  async function payTap(order: PlacedOrder) {
    if (isAppPayment(pay.type))
      await ordering.pay(pay.type, order)
  }

  async function payAnotherTap() {
    trackClick('order', 'clickHelpPay')
    if (busy.value)
      return
    if (!unpaid.value) {
      if (!ordering.mayOrder() || !await placing.run(submitOrderCheck))
        return
      // No friend is asked for what nobody pays.
      if (details.isStocking)
        return confirmOrder()
      unpaid.value = await mayGoOn() && isAppPayment(pay.type) ? await place(buildRequest()) : undefined
    }
    shown.payAnother = !!unpaid.value
  }

  async function submitOrderCheck(): Promise<boolean> {
    const mobile = store.chooseRole?.receiveTel
    if (!await hasMobile())
      return false
    if (!mobile) {
      toast('请选择收货地址')
      return false
    }
    return !details.isStocking || outlet.check(mobile, state.value.draft.wareList.map(({ productId }) => productId))
  }

  function buildRequest(password?: string): OrderRequest {
    const { stockOut, deliveryNote, orderType, message } = details
    const payment = { payType: pay.type, password, byWallet: pay.byWallet && !details.isStocking }
    return orderRequest(state.value, {
      role: store.chooseRole!,
      slot: slot()!,
      stockOut,
      deliveryNote,
      orderType,
      message,
      ...payment,
      system: systemName(),
    })
  }

  async function place(request: OrderRequest): Promise<PlacedOrder | undefined> {
    let order: PlacedOrder | undefined
    sent.value = state.value
    try {
      return order = await placing.run(() => placeOrder(request, ordering))
    }
    finally {
      if (!order)
        sent.value = undefined
      if (ordering.goods.isOrdered)
        shown.password = false
    }
  }

  const waits = computed(() => busy.value || readiness.busy.value)

  return reactive({ busy: waits, unpaid, shown, outlet, submitTap, confirmOrder, payAnotherTap })
}
