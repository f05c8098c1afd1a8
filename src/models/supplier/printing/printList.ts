/** The lists of the label page and the weighing page: products, their norms, and the order lines that need a label. */
import type { Choice } from '../../common/choices'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'
import { CustomerType } from '../customerType'

export enum PrinterState {
  ToPrint = 1,
  Printed = 2,
  /** The order was cancelled after its label was printed. */
  Cancelled = 3,
}

export interface PrintLine {
  voucherId: number
  bookCode: string
  restaurantType?: number | null
  productAmount?: number | null
  routeName?: string | null
  payTime?: string | null
  /** The serial on its label. */
  supplierLabelSort?: number | null
  /** The serial of its order, for weighed goods. */
  supplierLabelSortTotal?: number | null
  /** Copies. */
  printCount?: number | null
  printedCount?: number | null
}

export interface PrintNorm {
  productNormId: number
  skuValue?: string | null
  truePrice?: Fen
  totalAmount?: number | null
  /** Still to deliver. */
  answerTotalAmount?: number | null
  /** The number of labels in the requested state, despite the name. */
  noPrintTotalAmount?: number | null
  bookDetailList?: PrintLine[] | null
}

export interface PrintProduct {
  productId: number
  productName?: string | null
  productPic?: string | null
  firstTypeName?: string | null
  stockCount?: number | null
  normList?: PrintNorm[] | null
}

export interface PrintCounts {
  noPrinterTotalCount?: number | null
  printeredTotalCount?: number | null
  printeredCancelCount?: number | null
}

export interface WaveRecord {
  /** By when the goods must be at the warehouse. */
  deliveryEndTime?: string | null
}

export const vipMarks: Choice<CustomerType>[] = [
  { label: 'VIP普', value: CustomerType.Vip, tone: 'purple' },
  { label: 'VIP优', value: CustomerType.PremiumVip, tone: 'purple' },
]

export function badge(count?: number | null, cap = 99999): number | string {
  return Number(count) > cap ? `${cap}+` : count ?? 0
}

export function printTabs(toPrint: string, counts?: PrintCounts): Choice<PrinterState>[] {
  return [
    { label: toPrint, value: PrinterState.ToPrint, count: counts && badge(counts.noPrinterTotalCount) },
    { label: '已打印', value: PrinterState.Printed, count: counts && badge(counts.printeredTotalCount) },
    { label: '打印后取消订单', value: PrinterState.Cancelled, count: counts && badge(counts.printeredCancelCount, 99) },
  ]
}

export function linesOf({ normList }: PrintProduct): PrintLine[] {
  return (normList ?? []).flatMap(norm => norm.bookDetailList ?? [])
}

export type VoucherIds = (PrintLine['voucherId'] | null | undefined)[]

export function hasLines(products: PrintProduct[], voucherIds: VoucherIds): boolean {
  return products.flatMap(linesOf).some(line => voucherIds.some(id => sameCode(id, line.voucherId)))
}

/** Products that have none of these lines stay the same records. */
export function withoutLines(products: PrintProduct[], voucherIds: VoucherIds): PrintProduct[] {
  const stays = (line: PrintLine) => !voucherIds.some(id => sameCode(id, line.voucherId))
  return products.map(product => linesOf(product).every(stays)
    ? product
    : { ...product, normList: product.normList?.map(norm => ({ ...norm, bookDetailList: norm.bookDetailList?.filter(stays) })) })
}

/** A reprint repeats as many copies as were printed before. */
export function withCopies(product: PrintProduct, state: PrinterState): PrintProduct {
  if (state !== PrinterState.Printed)
    return product
  const reprinted = (line: PrintLine) => ({ ...line, printCount: line.printedCount })
  return { ...product, normList: product.normList?.map(norm => ({ ...norm, bookDetailList: norm.bookDetailList?.map(reprinted) })) }
}
