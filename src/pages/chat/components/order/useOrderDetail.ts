import type { KnownOrder } from '@/models/chat/cards/order'
import { shallowRef } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { isFinal, orderDetail, orderInAnswer } from '@/models/chat/cards/order'
import { toast } from '@/platform/dialogs'
import { cachedOrder, cacheOrder } from '@/utils/order/orderCache'

/** The order that an answer speaks of: at once from the cache or the answer itself, then from the backend. */
export function useOrderDetail(content: string) {
  const { bookCode, provisional } = orderInAnswer(content)
  const cached = bookCode ? cachedOrder(bookCode) : undefined
  const orderData = shallowRef<KnownOrder>(cached ?? {})

  function keep(order: KnownOrder) {
    orderData.value = order
    cacheOrder(bookCode, order)
  }

  async function fetchOrder() {
    try {
      keep(orderDetail(await api.findWeChartByBookCode({ bookCode, noTip: true }), bookCode))
    }
    catch (error) {
      failedCall(error)
      orderData.value = provisional ?? orderData.value
      toast('查询订单失败')
    }
  }

  if (bookCode && !cached && provisional)
    keep(provisional)
  if (bookCode && !isFinal(cached))
    fetchOrder()
  return orderData
}
