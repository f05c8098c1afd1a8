import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'

export enum AccountKind {
  Main = 1,
  Sub = 2,
}

/** Someone who may act for a supplier. */
export interface SupplierAccount {
  id: number
  realName?: string | null
  mobile: string
  isMain: AccountKind
}

/** A shop that may not buy from the supplier, and the order through which it was blocked. */
export interface BlockedShop {
  id: number
  relationName: string
  bookCode: string
  addTime?: Time
}

/** An order through which its shop can be blocked. */
export interface CandidateOrder {
  relationCode: string
  relationName: string
  bookCode: string
  bookTime?: Time
  /** 1: blocked already. */
  isBlack?: number | null
}

export const accountKinds: Choice<AccountKind>[] = [
  { label: '主账号', value: AccountKind.Main, tone: 'orange' },
  { label: '子账号', value: AccountKind.Sub, tone: 'green' },
]
