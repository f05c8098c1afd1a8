import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { Supplier } from '../supplier'
import { sameCode } from '../../common/codes'
import { CustomerType } from '../customerType'

/** The backend names the tabs of the schedule. */
export interface DeliveryProgress {
  attention?: string | null
  resultData?: { name: string, count?: number | null, type: string }[] | null
}

export interface ProgressLine {
  productPic?: string | null
  productName: string
  skuValue?: string | null
  amount?: number | null
  bookCode: string
  restaurantType?: Code | null
  payTime?: Time
  deliveryDate?: string | null
  beginTime?: string | null
  endTime?: string | null
  relationName?: string | null
}

/** A day on which the partner channel takes goods. */
export interface StockUpDay {
  deliveryDate: string
  deliveryState?: Code | null
}

export interface StockUpLine {
  productPic?: string | null
  productName: string
  skuValue?: string | null
  executionDate?: string | null
  count?: number | null
  deliveryState?: Code | null
}

export const VIP_TAGS: Choice<number>[] = [
  { value: CustomerType.Vip, label: 'VIP普', tone: 'purple' },
  { value: CustomerType.PremiumVip, label: 'VIP优', tone: 'purple' },
]

export const StockUpState = { Waiting: 0, Delivered: 1 } as const

export const STOCK_UP_STATES: Choice<number>[] = [
  { value: StockUpState.Waiting, label: '待配送', tone: 'orange' },
  { value: StockUpState.Delivered, label: '已配送', tone: 'green' },
]

export function progressTabs({ resultData }: DeliveryProgress): Choice<string>[] {
  return (resultData ?? []).map(({ name, count, type }) => ({ label: name, value: type, count: count ?? 0 }))
}

export function firstTab({ resultData }: DeliveryProgress): string {
  return resultData?.[0]?.type || 'must'
}

/** The time by which the supplier's goods must be scanned in; empty for suppliers whose goods needn't be. */
export function scanDeadline({ isSignState, signTime }: Partial<Supplier>): string {
  return sameCode(isSignState, 1) ? signTime ?? '' : ''
}

/** What the calendar writes under a day. */
export function stockUpMarks(days: StockUpDay[]): Record<string, string> {
  return Object.fromEntries(days.map(day => [day.deliveryDate, sameCode(day.deliveryState, StockUpState.Delivered) ? '已配送' : '待配送']))
}
