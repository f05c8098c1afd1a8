import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'
import { sameCode } from '../../common/codes'
import { isWebAddress } from '../../common/route'

export enum InvoiceState {
  Blank = 10,
  Issuing = 20,
  Issued = 30,
  Delivered = 40,
  Overdue = 50,
  Failed = 60,
  Revoked = 70,
}

export enum InvoiceCategory {
  Ordinary = 1,
  Special = 2,
}

export enum InvoiceFile {
  Preview = 11,
  Pdf = 13,
}

/** A buyer's request to invoice one or more orders. */
export interface InvoiceOrder {
  id: number
  orderId: string
  status: number
  totalPrice?: number | null
  bookNum?: number | null
  invoiceCategory?: number | null
  /** When the invoice was issued. */
  carryTime?: Time
  failMsg?: string | null
}

export interface InvoiceOrders {
  pageList?: { list?: InvoiceOrder[] | null, total?: number | null } | null
  unHandleCount?: number | null
  /** In the backend's own unit, and shown as it comes. */
  unHandleTotal?: number | string | null
}

export interface InvoicedOrder {
  bookCode: string
  totalTruePrice?: number | null
  payTime?: Time
  products?: { productName: string, skuValue?: string | null, amount: number, packgeUnitStr?: string | null, truePrice: number }[] | null
}

export interface EInvoice {
  PurchaserName: string
  InvoiceTime: string
  ElecInvoiceFileList?: { FileType: number, FileUrl?: string | null }[] | null
}

export const invoiceStates: Choice<InvoiceState>[] = [
  { label: '未填开', value: InvoiceState.Blank },
  { label: '开具中', value: InvoiceState.Issuing },
  { label: '已开未交付', value: InvoiceState.Issued },
  { label: '已开已交付', value: InvoiceState.Delivered },
  { label: '超期未开具', value: InvoiceState.Overdue },
  { label: '开具异常', value: InvoiceState.Failed },
  { label: '已撤销', value: InvoiceState.Revoked },
]

export const invoiceCategories = [
  { label: '普票', value: InvoiceCategory.Ordinary },
  { label: '专票', value: InvoiceCategory.Special },
]

/** The identities with which one can log in at the tax bureau. */
export const loginIdentities = [
  { label: '财务负责人', value: 1 },
  { label: '法定代表人', value: 2 },
  { label: '办税员', value: 3 },
  { label: '开票员', value: 7 },
  { label: '税务代理人', value: 9 },
]

/** The address of one of an invoice's files, or why there is none. */
export function invoiceFile({ ElecInvoiceFileList: files }: EInvoice, type: InvoiceFile): { url?: string, lack: string } {
  if (!files)
    return { lack: '未找到发票文件' }
  const url = files.find(({ FileType }) => sameCode(FileType, type))?.FileUrl
  return { url: isWebAddress(url) ? url : undefined, lack: type === InvoiceFile.Preview ? '暂无预览链接' : '暂无PDF下载链接' }
}
