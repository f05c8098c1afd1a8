import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import { sameCode } from '../../common/codes'

/** What the supplier has decided about a case. */
export enum HandleWay {
  Undecided = '0',
  Supplier = '1',
  Platform = '2',
  TakeBack = '4',
  LeaveToPlatform = '5',
  TakeBackOrdered = '6',
}

/** The goods that a case or a duty is about. */
export interface ConcernedGoods {
  productPic?: string | null
  productName: string
  skuValue?: string | null
  productAmount?: number | null
}

export interface SupplierAfterSaleCase extends ConcernedGoods {
  id: number
  /** "1", "2" and "4": goods were brought back; else they were missing. */
  dataSource?: string | null
  handleStatus: string
  createTime?: number | null
  description?: string | null
  describePicUrl?: string | null
  productUnitPrice?: Fen
  supplierHandleWay?: string | null
  /** Seconds left to decide on goods brought back, unless `isBringBackTimeout` is set. */
  surplusBringBackTime?: number | null
  isBringBackTimeout?: number | null
  /** The number of the take-back order; 0 without one. */
  callBackBookCode?: number | string | null
}

export interface ProgressStep {
  id: number
  /** May carry a telephone number. */
  handleUserName?: string | null
  checkStatus?: string | null
  nodeTitle?: string | null
  createTime?: Time
  nodeHandleDescription?: string | null
  nodeHandleCertificate?: string | null
  productFullPic?: string | null
  productLabelPic?: string | null
}

/** Handed over in storage by the page that opens the case. */
export interface AbnormalCase {
  remark?: string
  pictures?: string
  abnormalPrice?: Fen
}

export const caseStates: Choice<string>[] = [
  { label: '预处理', value: '-1', tone: 'blue' },
  { label: '待处理', value: '0', tone: 'strong' },
  { label: '处理中', value: '1', tone: 'blue' },
  { label: '已完成', value: '2', tone: 'green' },
  { label: '平台处理', value: '3', tone: 'orange' },
]

export const stepStates: Choice<string>[] = [
  { label: '待处理', value: '0', tone: 'blue' },
  { label: '同意', value: '1', tone: 'green' },
  { label: '拒绝', value: '2', tone: 'orange' },
]

const STOCK_OUT_WINDOW = 30 * 60_000

export function isBroughtBack({ dataSource }: Pick<SupplierAfterSaleCase, 'dataSource'>): boolean {
  return [1, 2, 4].some(source => sameCode(dataSource, source))
}

export function awaitsSupplier({ handleStatus }: SupplierAfterSaleCase): boolean {
  return sameCode(handleStatus, 0)
}

export function isUndecided({ supplierHandleWay }: SupplierAfterSaleCase): boolean {
  return !Number(supplierHandleWay)
}

/** Until when a case that arrived at `now` offers its choices; nothing when it offers none. */
export function decisionDeadline(record: SupplierAfterSaleCase, now: number): number | undefined {
  if (isBroughtBack(record)) {
    const seconds = Number(record.surplusBringBackTime)
    return seconds > 0 && sameCode(record.isBringBackTimeout, 0) ? now + seconds * 1000 : undefined
  }
  const deadline = Number(record.createTime) + STOCK_OUT_WINDOW
  return isUndecided(record) && deadline > now ? deadline : undefined
}

/** What is shown in place of the choices once the supplier has decided or the time is over. */
export function decisionText(record: SupplierAfterSaleCase): string {
  const ordered = !!record.callBackBookCode && !sameCode(record.callBackBookCode, 0)
  const texts: Record<string, string | false> = isBroughtBack(record)
    ? { [HandleWay.TakeBack]: '确认带回', [HandleWay.LeaveToPlatform]: '平台自行处理', [HandleWay.TakeBackOrdered]: ordered && '已生成带回单' }
    : { [HandleWay.Supplier]: '自己处理', [HandleWay.Platform]: '平台处理' }
  return texts[record.supplierHandleWay ?? ''] || '已超时'
}

/** The backend joins several notes, and writes "null" for a missing one. */
export function stepNote({ nodeHandleDescription }: ProgressStep): string {
  return (nodeHandleDescription ?? '').replace(/null/gi, '').replace(/^-/, '')
}
