import type { KnownOrder } from '@/models/chat/cards/order'
import { removeStoredUnder } from '@/platform/storage'

const PREFIX = 'order_detail_'

/** The order as one of the assistant's cards has last seen it. */
export function cachedOrder(bookCode: string): KnownOrder | undefined {
  return uni.getStorageSync(PREFIX + bookCode)?.data ?? undefined
}

export function cacheOrder(bookCode: string, data: KnownOrder) {
  uni.setStorageSync(PREFIX + bookCode, { data, timestamp: Date.now() })
}

export function forgetOrders() {
  removeStoredUnder(PREFIX)
}
