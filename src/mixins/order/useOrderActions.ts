import type { OrderRecord } from '@/models/order/order'
import { ref } from 'vue'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { usePage } from '@/mixins/usePage'
import { isSet } from '@/models/common/codes'
import { parseTime } from '@/models/common/dates'
import { priceValue } from '@/models/common/money'
import { OrderState } from '@/models/order/order'
import { confirm, notice, toast, withLoading } from '@/platform/dialogs'
import { exportExcelByGet } from '@/utils/files/exports'
import { openPage } from '@/utils/navigation'

export type OrderActions<Order extends OrderRecord> = ReturnType<typeof useOrderActions<Order>>

/** What differs between the screens that act on orders. */
interface Screen<Order> {
  cancelQuestion: (order: Order) => string | Promise<string>
  /** The backend has moved the order to this state. */
  onMoved: (order: Order, state: number) => void
  openCart?: () => void
  cancelling?: string
}

const WAIT = '加载中...'

/** What a buyer can do to an order, one thing at a time. */
export function useOrderActions<Order extends OrderRecord>({ cancelQuestion, cancelling = WAIT, onMoved, openCart = () => openPage('/pages/cart/cart') }: Screen<Order>) {
  const { run } = useAction()
  /** A slow download holds no other action back. */
  const { run: runExport } = useAction()
  const { goOn } = usePage()
  /** Deadlines are compared with the moment at which the screen was last shown; after that the backend decides. */
  const shownAt = ref(Date.now())
  onEachShow(() => shownAt.value = Date.now())

  function cancel(order: Order) {
    return run(async () => {
      const question = await questionFor(order)
      if (!await goOn(() => confirm(question, { title: '提示' })))
        return
      await withLoading(cancelling, () => api.cancelBook({ joint: order.bookCode }))
      onMoved(order, OrderState.Cancelled)
      toast('取消成功')
    })
  }

  /** The screen is covered while the backend is asked: over another order, the question would seem to be about that one. */
  async function questionFor(order: Order): Promise<string> {
    const question = cancelQuestion(order)
    return typeof question === 'string' ? question : withLoading(WAIT, () => question)
  }

  function confirmReceipt(order: Order) {
    return run(() => api.bookDelivery({ joint: order.bookCode }), { loading: WAIT, success: '操作成功', after: () => onMoved(order, OrderState.Finished) })
  }

  function buyAgain({ bookCode }: Order) {
    return run(async () => {
      await withLoading(WAIT, () => api.buyAgain({ joint: bookCode }))
      await notice('已下架商品或库存不足商品会被过滤，购物车请仔细核对后再结算', { title: '提示' })
      goOn(openCart)
    })
  }

  /** Lists may leave out what an order still owes. */
  function payMakeUp(order: Order) {
    return run(async () => {
      const { bookCode, bookPrice, callBackPrice } = isSet(order.callBackPrice) ? order : await withLoading(WAIT, () => api.findWeChartById({ joint: order.id }))
      goOn(() => openPage('/pages/order/pay', { bookCode, bookPrice, type: 1, due: priceValue(callBackPrice) || undefined }))
    })
  }

  function exportSheet(path: string, name: string, { id }: Order) {
    const fileName = `${name}-${parseTime(Date.now(), 'y-m-d-h-i-s').replace(/-/g, '')}`
    return runExport(() => exportExcelByGet(path, { appId: 'fendraApp', id, fileName }))
  }

  return {
    shownAt,
    cancel,
    confirmReceipt,
    buyAgain,
    exportSalesSheet: (order: Order) => exportSheet('/dorvshop/book_info/detailExcel', '销货单', order),
    exportDeliveryNote: (order: Order) => exportSheet('/dorvshop/book_info/exportDeliveryNoteByBookId', '配送单', order),
    pay: ({ bookCode, bookPrice }: Order) => openPage('/pages/order/pay', { bookCode, bookPrice }),
    payMakeUp,
  }
}
