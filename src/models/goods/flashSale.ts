/** A sale that ends today, as links to its goods carry it. */
export interface FlashSale {
  /** Seconds after local midnight. */
  endTime: number
  productId?: number | string
  /** How many a buyer gets at the sale's price. */
  limiting?: number
  instanceId?: number | string
  isActivity?: number | string
}

/** Milliseconds until the sale ends; none once it has. */
export function saleTimeLeft({ endTime }: FlashSale, now: Date): number {
  const end = new Date(now).setHours(0, 0, 0, 0) + Number(endTime) * 1000
  return Math.max(0, end - now.getTime()) || 0
}
