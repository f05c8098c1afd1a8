export enum AccountAnswer {
  Open = 1,
  Confirmed = 2,
  Rejected = 3,
}

export interface TodayAccount {
  /** Sales. */
  accountMoney?: number | null
  settlementMoney?: number | null
  /** After-sales. */
  totalDeductMoney?: number | null
  totalOtherMoney?: number | null
}

/** What the platform owes a supplier for one day. */
export interface AccountEntry {
  id: number
  accountNumber: string
  accountDate: string
  settlementMoney?: number | null
  /** 2 paid. */
  paymentState?: number | null
  supplierConfirmState?: number | null
}

export interface AccountLine {
  id: number
  productName: string
  bookCode?: string | null
  amountTotal?: number | null
  skuValue?: string | null
  packgeUnitName?: string | null
  settlementMoney?: number | null
}

export interface Deduction {
  id: number
  accountNumber?: string | null
  bookCode?: string | null
  skuValue?: string | null
  amount?: number | null
  packgeUnitName?: string | null
  deductAmount?: number | null
  /** 1 after-sale, 2 coupon, 3 make-up, 4 refund. */
  sourceType?: number | null
  /** Its description. */
  describeCount?: string | null
  deductTime?: string | null
}
