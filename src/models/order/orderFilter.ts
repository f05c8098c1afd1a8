export interface SubShop {
  restaurantCode: string
  restaurantName: string
}

/** What narrows the order tab; an empty text narrows nothing. */
export interface OrderFilter {
  restaurantCode: string
  /** Once a sub-shop has been chosen. */
  restaurantName?: string
  startBookTime: string
  endBookTime: string
}

export function noFilter(): OrderFilter {
  return { restaurantCode: '', startBookTime: '', endBookTime: '' }
}

export function narrows({ restaurantCode, startBookTime, endBookTime }: OrderFilter): boolean {
  return Boolean(restaurantCode || startBookTime || endBookTime)
}
