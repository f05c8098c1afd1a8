import type { Choice } from '../common/choices'
import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import type { InvoiceTitle } from './title'
import { sameCode } from '../common/codes'
import { commaList, sum } from '../common/lists'
import { priceValue } from '../common/money'

export const InvoiceState = { Waiting: 1, Issued: 2, Refused: 3, Issuing: 4 } as const

export const INVOICE_STATES: Choice<number>[] = [
  { value: InvoiceState.Waiting, label: '待开票', tone: 'blue' },
  { value: InvoiceState.Issued, label: '已完成', tone: 'green' },
  { value: InvoiceState.Refused, label: '已拒绝', tone: 'orange' },
  { value: InvoiceState.Issuing, label: '开票中', tone: 'orange' },
]
export const FILTER_STATES = INVOICE_STATES.filter(({ value }) => value !== InvoiceState.Issuing)

export interface InvoiceApplication extends Pick<InvoiceTitle, 'invoiceCategory' | 'name' | 'phone'> {
  id: number
  state: number
  invoicePrice?: Fen
  applyTime?: Time
  /** Pictures of the issued invoice, with commas between. */
  invoiceUrl?: string | null
}

export interface InvoiceDetail extends InvoiceApplication {
  bookCodesCount?: number | null
  bookInfoList?: { bookCode: string, payPrice?: Fen, payTime?: Time, finishTime?: Time }[] | null
  remark?: string | null
  /** Who issued the invoice. */
  openUserName?: string | null
  openPhone?: string | null
  openTime?: Time
  applyName?: string | null
  baseInfoEntity?: InvoiceTitle | null
}

/** An application merged with its invoice title; before it is sent, it has only the title and the amount. */
export type ShownInvoice = Partial<Omit<InvoiceDetail, 'id'>> & InvoiceTitle

export interface InvoiceableOrder {
  id: number
  bookCode: string
  currentMonth?: string | null
  productCount?: number | null
  payPrice?: Fen
  payTime?: string | null
}

export interface InvoiceMonthBook {
  currentMonth: string
  bookCount?: number | null
  bookTotalPayPrice?: Fen
  bookDetailList?: InvoiceableOrder[] | null
}

/** What the page that chooses orders hands to the title form. */
export interface InvoiceData {
  invoicePrice: number
  bookCodes: string[]
}

/** `id` is the id of the invoice title. */
export interface InvoiceRequest extends Partial<InvoiceData> {
  upType: number
  restaurantCode: string
  id: number
}

export function invoiceData(orders: InvoiceableOrder[]): InvoiceData {
  return { invoicePrice: sum(orders.map(({ payPrice }) => priceValue(payPrice))), bookCodes: orders.map(({ bookCode }) => bookCode) }
}

export const isIssued = ({ state }: ShownInvoice) => sameCode(state, InvoiceState.Issued)
export const isDecided = (invoice: ShownInvoice) => isIssued(invoice) || sameCode(invoice.state, InvoiceState.Refused)
export const picturesOf = ({ invoiceUrl }: ShownInvoice) => commaList(invoiceUrl)

export function maskedName(name?: string | null): string {
  const [first = '', ...rest] = name ?? ''
  return first + '*'.repeat(Math.min(rest.length, 5))
}

export function maskedPhone(phone?: string | null): string {
  return String(phone ?? '').replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
}
