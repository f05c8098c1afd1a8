import type { KnownOrder } from '@/models/chat/cards/order'
import { sameCode } from '@/models/common/codes'
import { Listeners } from '@/models/common/listeners'
import { ofUser } from '@/store/stored'

const changes = new Listeners<[bookCode: string, order: KnownOrder]>()

/** The questions for orders are numbered; each order's latest one that had an answer is known. */
let questions = 0
const answered = new Map<string, number>()

/** The order as one of the assistant's cards has last seen it. */
export function cachedOrder(bookCode: string): KnownOrder | undefined {
  return ofUser.order(bookCode).read()?.data ?? undefined
}

/** Hears what any card learns of the order. */
export function onOrderCached(bookCode: string, listener: (order: KnownOrder) => void) {
  return changes.add((code, order) => sameCode(code, bookCode) && listener(order))
}

export function cacheOrder(bookCode: string, data: KnownOrder) {
  changes.tell(bookCode, data)
  ofUser.order(bookCode).write({ data, timestamp: Date.now() })
}

/** Call this before an order is asked for. The returned function caches the answer, unless a card that asked later has had one. */
export function askForOrder(bookCode: string) {
  const question = ++questions
  return (order: KnownOrder) => {
    if (question < (answered.get(bookCode) ?? 0))
      return
    answered.set(bookCode, question)
    cacheOrder(bookCode, order)
  }
}
