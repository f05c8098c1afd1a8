import type { OrderRecord } from '@/models/order/order'
import { ref } from 'vue'
import { useLoad } from '@/mixins/useLoad'

/** A sheet that loads something about one order each time it opens. */
export function useOrderSheet<T>(fetch: (bookCode: string) => Promise<T>) {
  const shown = ref(false)
  const bookCode = ref('')
  const content = useLoad(() => fetch(bookCode.value))

  function show(order: OrderRecord) {
    bookCode.value = order.bookCode
    shown.value = true
    return content.load({ clear: true })
  }

  return { shown, bookCode, content, show }
}
