import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import { sameCode } from '../../common/codes'

/** `performaceState`, as the backend spells it. */
export enum ReportState {
  Normal = '1',
  Shortage = '2',
  Unreported = '3',
}

/** What a supplier has said about one delivery date. */
export interface ReportBackRecord {
  performaceState?: Code | null
  reportTime?: Time
  /** The date that still lacks its report. */
  requireReplyDate?: string | null
  reportUserName?: string | null
  supplierId?: number | null
  deliveryDate?: string | null
}

export interface ShortLine {
  id: number
  productPic?: string | null
  productName?: string | null
  skuValue?: string | null
  stockAmount?: number | null
  /** Shown as it comes. */
  price?: Code | null
  bookCode?: string | null
  reportTime?: Time
}

export interface ReportBack extends ReportBackRecord {
  /** Missing when they could not be loaded. */
  deliveryReplyList?: ShortLine[]
}

export const reportStates: Choice<string>[] = [
  { value: ReportState.Normal, label: '正常履约', tone: 'green' },
  { value: ReportState.Shortage, label: '缺货', tone: 'orange' },
  { value: ReportState.Unreported, label: '未上报' },
]

export function isShortage({ performaceState }: ReportBackRecord): boolean {
  return sameCode(performaceState, ReportState.Shortage)
}

export function isUnreported({ performaceState }: ReportBackRecord): boolean {
  return sameCode(performaceState, ReportState.Unreported)
}
