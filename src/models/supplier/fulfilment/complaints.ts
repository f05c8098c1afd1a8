import type { RoleCode } from '../../account/role'
import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { ProductType } from '../../goods/category'
import dayjs from 'dayjs'
import { Role } from '../../account/role'

/** `custCompType`: whether the goods had reached the platform's warehouse. */
export enum ComplaintStage {
  BeforeWarehouse = 1,
  AfterWarehouse = 2,
}

/** `dateType` */
export enum Span {
  Day = 1,
  Month = 2,
}

export interface ComplaintTotals {
  totalSaleAmount?: number | null
  totalCusAmount?: number | null
  /** Shown as it comes. */
  cusRate?: Code | null
}

export interface Complaint {
  productPic?: string | null
  productName?: string | null
  skuValue?: string | null
  amount?: number | null
  supplierName?: string | null
  supplierPhone?: string | null
  afterTypeName?: string | null
  bookCode?: string | null
  payTime?: Time
  cusTime?: Time
  /** What the buyer says. */
  smallCategory?: string | null
  /** Pictures, with commas between. */
  descriptionPic?: string | null
}

export interface ComplaintFilter {
  stage: ComplaintStage
  span: Span
  /** The day or the month, in the format for `span`. */
  date: string
  roleCode?: RoleCode
  /** The chosen categories from the first level down, three at most. */
  categories: Pick<ProductType, 'id' | 'typeName'>[]
  productName?: string
  /** Sent as an empty text once the tab has been changed. */
  performaceState?: ''
}

export const complaintStages: Choice<ComplaintStage>[] = [
  { value: ComplaintStage.BeforeWarehouse, label: '仓前' },
  { value: ComplaintStage.AfterWarehouse, label: '仓后' },
]
export const spans: Choice<Span>[] = [{ value: Span.Day, label: '日' }, { value: Span.Month, label: '月' }]
export const buyerSides: Choice<RoleCode>[] = [{ value: Role.Government, label: 'G端' }, { value: Role.Shop, label: 'B端' }]

export const SPAN_FORMATS = { [Span.Day]: 'YYYY-MM-DD', [Span.Month]: 'YYYY-MM' } as const

export function currentDate(span: Span, now: number): string {
  return dayjs(now).format(SPAN_FORMATS[span])
}

export function complaintQuery({ stage, span, date, roleCode, categories: [first, second, third], ...typed }: ComplaintFilter) {
  const byDay = span === Span.Day
  return {
    ...typed,
    roleCode: roleCode ?? '',
    firstTypeId: first?.id ?? '',
    firstTypeName: first?.typeName ?? '',
    secondTypeId: second?.id ?? '',
    secondTypeName: second?.typeName ?? '',
    thirdTypeId: third?.id ?? '',
    thirdTypeName: third?.typeName ?? '',
    dateType: span,
    startTime: byDay ? `${date} 00:00:00` : '',
    endTime: byDay ? `${date} 23:59:59` : '',
    currentMonth: byDay ? '' : date,
    custCompType: stage,
  }
}
