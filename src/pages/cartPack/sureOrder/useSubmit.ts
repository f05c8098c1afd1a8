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
import { onEachShow } from '@/mixins/useLoadTriggers'
import { checkoutAmounts, isWorthNothing } from '@/models/checkout/amounts'
import { instantSlot } from '@/models/checkout/delivery'
import { orderRequest, OrderType } from '@/models/checkout/orderRequest'
import { throttle } from '@/models/common/throttle'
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

/** A tap so soon after another is dropped in silence; until the lock ends, the buyer is told. */
const THROTTLE = 3000
const LOCK = 10_000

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
  let lockedUntil = 0

  const submitOnce = throttle(() => {
    if (Date.now() < lockedUntil)
      return toast('不需要频繁点击')
    lockedUntil = Date.now() + LOCK
    if (!busy.value)
      return unpaid.value ? payTap(unpaid.value) : judge()
  }, THROTTLE)

  async function submitTap() {
    if (!await mayGoOn())
      return
    trackClick('order', 'clickSubmitOrder')
    if (mayStart())
      submitOnce()
  }

  /** What this page is busy with, or has ordered, is not refused but goes on. */
  function mayStart(): boolean {
    return busy.value || !!unpaid.value || ordering.mayOrder()
  }

  /** Checks a new order; one that is under way or waits for its payment has been checked before. */
  async function mayGoOn(): Promise<boolean> {
    if (busy.value || unpaid.value)
      return true
    if (!await readiness.check())
      return false
    const refusal = refusalOf()
    if (refusal)
      toast(refusal)
    return !refusal
  }

  function refusalOf(): string | undefined {
    if (!store.chooseRole?.receiveTel)
      return '抱歉，请选择收货地址'
    if (!details.stockOut)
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
    if (details.orderType !== OrderType.Stocking)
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
      return confirmOrder()
  }

  async function confirmOrder(password?: string) {
    if (busy.value || unpaid.value || !await mayGoOn())
      return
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
    if (busy.value || !mayStart())
      return
    if (!unpaid.value) {
      const isReady = await placing.run(submitOrderCheck) && await mayGoOn() && isAppPayment(pay.type)
      unpaid.value = isReady ? await place(buildRequest()) : undefined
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
    return details.orderType !== OrderType.Stocking || outlet.confirm(mobile, state.value.draft.wareList.map(({ productId }) => productId))
  }

  function buildRequest(password?: string): OrderRequest {
    const { stockOut, deliveryNote, orderType, message } = details
    const payment = { payType: pay.type, password, byWallet: pay.byWallet }
    return orderRequest(state.value, {
      role: store.chooseRole!,
      slot: slot()!,
      stockOut: stockOut!,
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

  onEachShow(() => lockedUntil = 0)

  const waits = computed(() => busy.value || readiness.busy.value)

  return reactive({ busy: waits, unpaid, shown, outlet, submitTap, confirmOrder, payAnotherTap })
}
