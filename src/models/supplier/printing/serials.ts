import type { Choice } from '../../common/choices'
import { sameCode } from '../../common/codes'
import { PrinterState } from './printList'

/** What has become of one serial of a delivery day. */
export interface SerialRow {
  supplierLabelSort: number
  printState?: number | null
  routeNameArea?: string | null
  /** 1: cancelled. */
  delFlag?: number | null
  bookCode?: string | null
}

export const serialStates: Choice<PrinterState>[] = [
  { label: '待打印', value: PrinterState.ToPrint, tone: 'green' },
  { label: '已打印', value: PrinterState.Printed, tone: 'blue' },
]

/** Empty for a serial that isn't cancelled. */
export function cancellationText({ delFlag, bookCode }: SerialRow): string {
  if (!sameCode(delFlag, 1))
    return ''
  return bookCode ? `已取消 （${bookCode.slice(-6)}）` : '已取消'
}

export function digitsOf(text: string): string {
  return text.replace(/\D/g, '')
}
