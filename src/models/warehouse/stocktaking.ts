import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { WarehouseProduct } from './stock'
import { sameCode } from '../common/codes'
import { calculateDaysDifference, parseTime } from '../common/dates'

/** Only confirming a count changes the stock. */
export const CountState = { Due: 0, Waiting: 1, Confirmed: 2 } as const

export const COUNT_TABS: Choice<number>[] = [
  { value: CountState.Waiting, label: '待盘定' },
  { value: CountState.Confirmed, label: '盘点记录' },
]

/** What one rack holds of a product. */
export interface RackBatch {
  normId: number
  regionCode: string
  positionCode: string
  rackCode: string
  storeCode?: string | null
  rackBookInventory?: number | null
  stocktakingNum?: number | null
}

export interface Count {
  bookInventory?: number | null
  stocktakingNum?: number | null
  /** "1" a gain, else a loss. */
  lossProfitType?: Code | null
  /** The size of the gain or loss. */
  inventoryNum?: number | null
  operateUserName?: string | null
  operateUser?: string | null
  operateTime?: string | null
}

export interface StocktakingRecord extends WarehouseProduct, Count {
  id: number
  productId: number
  priceUnit?: Code | null
  priceUnitName?: string | null
  storeName?: string | null
  batchVoList?: RackBatch[] | null
}

export interface CountHistory extends WarehouseProduct {
  list?: Count[] | null
}

/** The first value of each rack's box: its count, even if that is 0, or else the stock according to the books. */
export function startingCounts({ batchVoList }: Pick<StocktakingRecord, 'batchVoList'>): number[] {
  return (batchVoList ?? []).map(({ stocktakingNum, rackBookInventory }) => Number(stocktakingNum ?? rackBookInventory ?? 0))
}

/** The product and its racks as they are sent; `counts` go by the order of the racks. */
export function countedProduct(record: StocktakingRecord, counts: number[]) {
  const { productId, productName, priceUnit, skuValue, bookInventory } = record
  const batchBoList = (record.batchVoList ?? []).map(({ normId, rackBookInventory, regionCode, positionCode, rackCode, storeCode }, n) =>
    ({ productId, normId, stocktakingNum: counts[n], rackBookInventory, regionCode, positionCode, rackCode, storeCode }))
  return { productId, productName, priceUnit, skuValue, bookInventory, batchBoList }
}

export function gainOrLoss({ lossProfitType }: Count): string {
  return sameCode(lossProfitType, 1) ? '盘盈' : '盘亏'
}

export function counterOf({ operateUserName, operateUser }: Count): string {
  return [operateUserName, operateUser].filter(Boolean).join('|')
}

export function nodeTitle({ operateTime }: Count, now: Time): string {
  if (!operateTime)
    return ''
  const days = calculateDaysDifference(parseTime(operateTime, 'y-m-d'), parseTime(now, 'y-m-d'))
  return days > 0 ? `${days}天前` : '今天'
}
