import type { UserInfo } from '@/models/account/session'
import type { DraftLine } from '@/models/checkout/draft'
import type { PlacedOrder } from '@/models/checkout/orderRequest'
import { ref, watch } from 'vue'
import { failedCall } from '@/config/callError'
import { sharesGoods } from '@/models/checkout/draft'
import { $storeAccess, store } from '@/store'
import { ofPhone } from '@/store/stored'

/** The goods of an open confirm page, and whether they have been ordered, there or elsewhere. */
export interface OfferedGoods {
  lines: DraftLine[]
  isOrdered: boolean
}

/** Without `order` and `refusal`, it is unknown whether the order exists. */
export interface OrderAnswer {
  order?: PlacedOrder
  refusal?: string
}

/** The users whose order has no answer yet. They stay here even if the page closes or the user logs out. */
const underWay = new Set<UserInfo['userCode']>()
const offered = new Set<OfferedGoods>()

/** Counts the answers that arrived after their page was closed. */
export const lateAnswers = ref(0)
/** For open carts: after such an answer, the goods that they show may have been ordered. */
export const onLateAnswer = (action: () => unknown) => watch(lateAnswers, () => action())

export const isOrderUnderWay = () => underWay.has(store.userInfo?.userCode)

/** Whether the user left the app, or logged out, before an order was answered. True only once. */
export function hasUnansweredOrder(): boolean {
  const sent = ofPhone.orderUnderWay(store.userInfo?.userCode)
  const isUnanswered = !!sent.read()
  sent.remove()
  return isUnanswered
}

/** Until `end` is called, an order that contains any of these goods marks them as ordered. */
export function offerGoods(lines: DraftLine[]) {
  const goods: OfferedGoods = { lines, isOrdered: false }
  offered.add(goods)
  return { goods, end: () => offered.delete(goods) }
}

/** Sends an order and waits for its answer; undefined when its user has left meanwhile. */
export async function sendOrder(lines: DraftLine[], add: () => Promise<PlacedOrder | undefined>): Promise<OrderAnswer | undefined> {
  const userCode = store.userInfo?.userCode
  const sent = ofPhone.orderUnderWay(userCode)
  underWay.add(userCode)
  sent.tryWrite(true)
  const answer = await answerOf(add).finally(() => underWay.delete(userCode))
  if (store.userInfo?.userCode !== userCode)
    return undefined
  sent.remove()
  if (!answer.refusal)
    take(lines)
  return answer
}

async function answerOf(add: () => Promise<PlacedOrder | undefined>): Promise<OrderAnswer> {
  try {
    const order = await add()
    return order?.bookCode ? { order } : {}
  }
  catch (error) {
    const { isLost, isEmpty, desc } = failedCall(error)
    return isLost || isEmpty ? {} : { refusal: desc || '操作失败' }
  }
}

/** Goods that may have been ordered are offered no more, neither by an open page nor by one that is opened again. */
function take(lines: DraftLine[]) {
  for (const goods of offered)
    goods.isOrdered ||= sharesGoods(goods.lines, lines)
  for (const name of ['sureOrderData', 'sureOrderPickUpData'] as const) {
    if (sharesGoods(store[name]?.wareList ?? [], lines))
      $storeAccess(name, undefined)
  }
}
