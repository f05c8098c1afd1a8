import type { KnownOrder } from '@/models/chat/cards/order'
import { onScopeDispose, shallowRef } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { onReturn } from '@/mixins/useLoadTriggers'
import { awaitsPayment, isFinal, orderDetail, orderInAnswer } from '@/models/chat/cards/order'
import { toast } from '@/platform/dialogs'
import { askForOrder, cachedOrder, cacheOrder, onOrderCached } from '@/utils/order/orderCache'

/**
 * The order that an answer speaks of: at once from the cache or the answer itself, then from the backend.
 * One that the answer has brought along as `known` is asked for only while it is unpaid.
 */
export function useOrderDetail(content: string, known?: KnownOrder) {
  if (known?.bookCode && !awaitsPayment(known))
    return shallowRef(known)
  const { bookCode, provisional } = known?.bookCode ? { bookCode: known.bookCode, provisional: orderDetail(known) } : orderInAnswer(content)
  const cached = bookCode ? cachedOrder(bookCode) : undefined
  const orderData = shallowRef<KnownOrder>(cached ?? {})

  async function fetchOrder(fallback?: KnownOrder) {
    const keep = askForOrder(bookCode)
    const order = await api.findWeChartByBookCode({ bookCode, noTip: true }).catch(orElse())
    if (order)
      return keep(orderDetail(order, bookCode))
    // An older answer doesn't know that the order has been paid since.
    if (fallback && awaitsPayment(orderData.value))
      orderData.value = fallback
    toast('查询订单失败')
  }

  onScopeDispose(onOrderCached(bookCode, order => orderData.value = order))
  if (bookCode && !cached && provisional)
    cacheOrder(bookCode, provisional)
  if (bookCode && !isFinal(cached))
    fetchOrder(provisional)
  // It may have been paid or cancelled on another page.
  onReturn(() => awaitsPayment(orderData.value) && fetchOrder())
  return orderData
}
