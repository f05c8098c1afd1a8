/** How much of one norm has been ordered for a delivery date. */
export interface OrderedGoods {
  /** The pick area. */
  routeNameArea?: string | null
  productName: string
  skuValue?: string | null
  amount?: number | null
  packgeUnitName?: string | null
  trueWeightNumber?: number | null
  weightNumberUnitName?: string | null
}

export interface OrderedTotals {
  productTotalCount?: number | null
  productSaleCount?: number | null
}
