import type { KnownOrder } from '@/models/chat/cards/order'
import { ofUser } from '@/store/stored'

/** The order as one of the assistant's cards has last seen it. */
export function cachedOrder(bookCode: string): KnownOrder | undefined {
  return ofUser.order(bookCode).read()?.data ?? undefined
}

export function cacheOrder(bookCode: string, data: KnownOrder) {
  ofUser.order(bookCode).write({ data, timestamp: Date.now() })
}
