import type { DraftLine } from '@/models/checkout/draft'
import type { PlacedOrder } from '@/models/checkout/orderRequest'
import type { AppPayType } from '@/models/order/payment'
import { onScopeDispose } from 'vue'
import { sleep } from '@/models/common/throttle'
import { confirm, notice, toast } from '@/platform/dialogs'
import { store } from '@/store'
import { getShopCount } from '@/utils/cart/cart'
import { currentRoute } from '@/utils/navigation'
import { openOrders, payOrder } from '@/utils/order/payment'
import { hasUnansweredOrder, isOrderUnderWay, lateAnswers, offerGoods, sendOrder } from '@/utils/order/sending'
import { usePayment } from './usePayment'

export type Ordering = ReturnType<typeof useOrdering>

/** Milliseconds after which the next page is sure to show. */
const CLOSING = 500
const VIEW = { title: '提示', confirmText: '查看订单' }
const PLACED = '您刚才提交的订单已生成，请前往我的订单查看'
const PERHAPS_PLACED = '网络异常，未收到下单结果，订单可能已生成。请先前往我的订单查看，以免重复下单'
const ORDERED_ELSEWHERE = '这些商品刚才已提交过订单，请先前往我的订单查看，以免重复下单'

/** A confirm page's way to one order and its payment. What the user can't see on the page any more, a dialog tells. */
export function useOrdering(lines: DraftLine[], viewOrders = () => openOrders({ paid: false })) {
  const payment = usePayment()
  const { busy, leaving, isOpen, isInFront, goOn, leave } = payment
  const { goods, end } = offerGoods(lines)
  const userCode = store.userInfo?.userCode
  let isPlaced = false

  /** False while an order of this user has no answer yet, and once these goods have been ordered. The user is told which. */
  function mayOrder(): boolean {
    if (isOrderUnderWay())
      toast('上一笔订单正在提交，请稍候')
    else if (goods.isOrdered)
      leadToOrders(ORDERED_ELSEWHERE)
    else if (hasUnansweredOrder())
      leadToOrders(PERHAPS_PLACED)
    else
      return true
    return false
  }

  /** The order, if this page is to go on with it. */
  async function send(add: () => Promise<PlacedOrder | undefined>): Promise<PlacedOrder | undefined> {
    const answer = mayOrder() && await sendOrder(lines, add)
    if (!answer)
      return undefined
    getShopCount()
    const { order, refusal } = answer
    if (!isOpen())
      tellLate(refusal ? `您刚才提交的订单未生成：${refusal}` : order ? PLACED : PERHAPS_PLACED, !refusal)
    else if (refusal)
      notice(refusal, { title: '提示' })
    else if (!order)
      leadToOrders(PERHAPS_PLACED)
    if (!isOpen())
      return undefined
    isPlaced = !!order
    return order
  }

  const pay = (payType: AppPayType, { bookCode, bookPrice }: PlacedOrder) => payOrder(payType, bookCode, bookPrice, payment)

  onScopeDispose(async () => {
    end()
    if (!isPlaced || leaving.value)
      return
    // The buyer has gone back from an order that still waits for its payment, or is on the way to the orders.
    await sleep(CLOSING)
    if (currentRoute() !== 'pages/order/order')
      tellLate(PLACED)
  })

  async function leadToOrders(text: string) {
    await notice(text, VIEW)
    if (isOpen())
      leave(viewOrders)
    else
      viewOrders()
  }

  async function tellLate(text: string, mayView = true) {
    if (store.userInfo?.userCode !== userCode)
      return
    lateAnswers.value++
    if (!mayView)
      notice(text, { title: '提示' })
    else if (await confirm(text, { ...VIEW, cancelText: '知道了' }))
      viewOrders()
  }

  return { busy, goods, mayOrder, send, pay, isInFront, goOn, leave }
}
