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

/** Without either of them, nobody knows whether there is an order. */
export interface OrderAnswer {
  order?: PlacedOrder
  refusal?: string
}

/** The users whose order has no answer yet: neither its page nor a logout ends that. */
const underWay = new Set<UserInfo['userCode']>()
const offered = new Set<OfferedGoods>()

/** Counts the answers that found their page left. */
export const lateAnswers = ref(0)
/** For carts on screen: what they show may have been ordered. */
export const onLateAnswer = (action: () => unknown) => watch(lateAnswers, () => action())

export const isOrderUnderWay = () => underWay.has(store.userInfo?.userCode)

/** Whether the user has left the app, or logged out, before an order had its answer. Tells it once. */
export function hasUnansweredOrder(): boolean {
  const sent = ofPhone.orderUnderWay(store.userInfo?.userCode)
  const isUnanswered = !!sent.read()
  sent.remove()
  return isUnanswered
}

/** Until `end` is called, an order of the same goods marks these. */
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
