import type { KnownOrder } from '@/models/chat/cards/order'
import type { PayData } from '@/models/chat/cards/payment'
import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { failedCall, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAssistant } from '@/mixins/chat/vchatMixin'
import { usePayment } from '@/mixins/order/usePayment'
import { onReturn } from '@/mixins/useLoadTriggers'
import { useTimers } from '@/mixins/useTimers'
import { awaitsPayment, isFinal } from '@/models/chat/cards/order'
import { priceValue } from '@/models/common/money'
import { PayType } from '@/models/order/payment'
import { toast } from '@/platform/dialogs'
import { replacePage } from '@/utils/navigation'
import { askForOrder, cachedOrder, onOrderCached } from '@/utils/order/orderCache'
import { isReportedPaid, orderPayment } from '@/utils/order/payment'

const NO_PAY_DATA: PayData = { bookCode: '', waitPayPrice: 0, payType: PayType.Wechat }
/** Milliseconds after a payment before the order is read again: the backend hears of payments late. */
const SETTLING = 3000

/** A live card starts its payment by itself: once, while it is seen, and only on the backend's word that the order is unpaid. */
export function usePayCard(isNew: boolean, { bookCode, waitPayPrice, payType: proposed } = NO_PAY_DATA) {
  const { pageVisible } = useAssistant().records
  const orderInfo = shallowRef<KnownOrder | undefined>(bookCode ? cachedOrder(bookCode) : undefined)
  const payType = ref(proposed)
  /** Undefined until the order has loaded. */
  const amount = computed(() => bookCode && !orderInfo.value ? undefined : priceValue(orderInfo.value?.bookPrice) || waitPayPrice)
  const { busy: paying, start: startPayment, goOn, leave } = usePayment()
  /** True after a payment, while the backend still has the order as unpaid. */
  const settling = ref(false)
  const busy = computed(() => paying.value || settling.value)
  const timers = useTimers()
  let paysByItself = isNew

  async function readOrder(options: { noTip?: true } = {}) {
    const keep = askForOrder(bookCode)
    const order = await api.findWeChartByBookCode({ bookCode, ...options }).catch(orElse())
    if (order)
      keep(order)
    return order
  }

  async function start() {
    if (await readOrder() && awaitsPayment(orderInfo.value) && paysByItself && pageVisible.value && !isReportedPaid(bookCode))
      await submitTap()
  }

  async function submitTap() {
    paysByItself = false
    if (busy.value)
      return
    const method = payType.value
    const payment = orderPayment(method, bookCode, amount.value!)
    const outcome = await startPayment({ ...payment, prepare: () => payment.prepare().then(prepared => goOn(() => prepared), tellRefused) })
    if (!outcome)
      return
    if (!outcome.paid)
      return toast(outcome.cancelled ? '已取消支付' : '支付失败')
    if (method === PayType.Alipay)
      return leave(() => replacePage('/pages/cartPack/success', { bookCode }))
    toast('支付成功')
    settling.value = true
    await timers.wait(SETTLING)
    await readOrder()
    settling.value = false
  }

  function tellRefused(error: unknown) {
    failedCall(error)
    toast('支付请求失败')
    return undefined
  }

  onScopeDispose(() => paysByItself = false)
  onScopeDispose(onOrderCached(bookCode, order => orderInfo.value = order))
  // It may have been paid or cancelled on another page, or not been read yet. That it can't be read has been told.
  onReturn(() => {
    paysByItself = false
    if (bookCode && (!orderInfo.value || awaitsPayment(orderInfo.value)) && !busy.value)
      readOrder(orderInfo.value ? {} : { noTip: true })
  })
  if (bookCode && !isFinal(orderInfo.value))
    start()

  return { bookCode, orderInfo, amount, payType, busy, submitTap }
}
