/** What a buyer has spent in one month; fen. */
export interface Spending {
  totalPrice?: number | null
  bookPayPrice?: number | null
  afterSaleRefundPrice?: number | null
  /** Settled after weighing. */
  refunded?: number | null
  /** The spent amounts by "YYYY-MM-DD". */
  everyDay?: Record<string, number | null> | null
  /** The categories, by rank. */
  trendVos?: { typeName?: string | null, expenditurePrice?: number | null, proportion?: number | string | null }[] | null
}

const yuan = (fen?: number | null) => Math.round(fen ?? 0) / 100

export function dailyTrend({ everyDay }: Spending) {
  const days = Object.keys(everyDay ?? {}).sort()
  return {
    categories: days.map(day => day.slice(-2)),
    series: [{ name: '购买金额', data: days.map(day => yuan(everyDay![day])) }],
  }
}

export function categoryRanking({ trendVos }: Spending) {
  const ranks = trendVos ?? []
  return {
    categories: ranks.map(({ typeName }) => typeName || '未知分类'),
    series: [{ name: '商品分类排行', data: ranks.map(({ expenditurePrice }) => yuan(expenditurePrice)) }],
  }
}
