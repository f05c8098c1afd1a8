import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import { sameCode } from '../common/codes'

/** An invoice of the older kind, with its title inside. */
export interface OpenInvoiceRecord {
  id: number
  createTime?: Time
  invoiceType?: number | null
  amount?: Fen
  bookCodeList?: string[] | null
  bookNum?: number | null
  email?: string | null
  /** Here 1 is a company, unlike in `TitleKind`. */
  upType?: number | null
  companyName?: string | null
  companyTax?: string | null
  companyAddr?: string | null
  companyPhone?: string | null
  companyBankName?: string | null
  companyBankAccount?: string | null
  remark?: string | null
}

export const isForCompany = ({ upType }: OpenInvoiceRecord) => sameCode(upType, 1)
export const typeText = ({ invoiceType }: OpenInvoiceRecord) => sameCode(invoiceType, 1) ? '电子发票' : ''
