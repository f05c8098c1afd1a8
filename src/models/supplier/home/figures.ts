import type { Time } from '../../common/dates'
import type { Notice } from '../admin/notices'
import { yuanText } from '../../common/money'

/** The day so far. */
export interface Figures {
  indexUpdateTime?: Time
  todaySaleMoney?: number | null
  todayProductMoney?: number | null
  todayDiscountMoney?: number | null
  todayBookCount?: number | null
  /** Goods that wait to be shipped. */
  stayDeliveryProductAmount?: number | null
  afterSaleBookCount?: number | null
  /** Goods on sale, off the shelf and short of stock. */
  stateOneProductCount?: number | null
  stateTwoProductCount?: number | null
  stockCountLessProductCount?: number | null
  supplierPromptList?: Notice[] | null
}

export interface OrderCounts {
  bookCountList?: { timeSlot: string, bookCount: number }[] | null
}

export interface CancelledOrder {
  bookCode: string
  productCount: number
  payTime?: Time
  cancelTime?: Time
}

export const chartPeriods = [
  { label: '日', value: 1 },
  { label: '周', value: 2 },
  { label: '月', value: 3 },
]

/** What today's sales are made of. */
export function salesExplanation({ todayProductMoney, todayDiscountMoney }: Figures): string {
  const yuan = (fen?: number | null) => fen ? yuanText(fen) : 0
  return `商品金额：${yuan(todayProductMoney)}元，优惠金额：${yuan(todayDiscountMoney)}元`
}

/** Into how many parts the axis of counts is divided, so that no mark stands at a fraction of an order. */
export function axisDivisions(counts: number[]): number {
  if (!counts.length)
    return 5
  const max = Math.max(...counts)
  return Math.min(max - Math.min(...counts) || max, 5)
}
