import type { Choice } from '../../common/choices'
import type { Time } from '../../common/dates'
import type { Fen } from '../../common/money'
import type { AfterSaleEntry } from '../../order/afterSaleDictionary'
import type { ConcernedGoods } from './cases'
import { sameCode } from '../../common/codes'
import { afterSaleLabel } from '../../order/afterSaleDictionary'

/** `handling`: how often a duty has been appealed. */
export enum Appeals {
  None = '0',
  One = '2',
  Two = '3',
}

/** `checkComplaint`: what came of the last appeal. */
export enum Review {
  None = '0',
  Granted = '1',
  Rejected = '2',
  Upheld = '3',
}

/** What the platform charges a supplier after a case. */
export interface DutyDivisionRecord extends ConcernedGoods {
  id: number
  afterSaleTypeParent?: string | null
  afterSaleTypeChildren?: string | null
  status: number
  bookCode: string
  createTime?: Time
  deductAmount?: Fen
  chargePersonName?: string | null
  handleWay?: string | null
  /** The description of the case. */
  smallCategory?: string | null
  descriptionPic?: string | null
  productTotalPrice?: Fen
  /** Seconds left to appeal. */
  complainAging?: number | null
  handling?: string | null
  checkComplaint?: string | null
  /** The opinions on the first and on the second appeal. */
  checkIssue?: string | null
  checkIssue2?: string | null
}

export const dutyStates: Choice<number>[] = [
  { label: '待处理', value: 0, tone: 'strong' },
  { label: '已处理', value: 1, tone: 'green' },
]

const REVIEWS: Record<string, string> = { [Review.Granted]: '同意申诉', [Review.Rejected]: '驳回申诉', [Review.Upheld]: '维持原判' }

export function dutyTitle({ afterSaleTypeParent, afterSaleTypeChildren }: DutyDivisionRecord, dictionary: AfterSaleEntry[]): string {
  const label = (value?: string | null) => afterSaleLabel(dictionary, 'AFTER_SALES_TYPE', value)
  return label(afterSaleTypeParent) + (afterSaleTypeChildren ? `-${label(afterSaleTypeChildren)}` : '')
}

/** Whether the supplier can still admit the duty, and perhaps appeal. */
export function canAnswer({ complainAging, handling, checkComplaint }: DutyDivisionRecord): boolean {
  return Number(complainAging) > 0 && (sameCode(handling, Appeals.None) || sameCode(handling, Appeals.One)) && !sameCode(checkComplaint, Review.Granted)
}

/** What the button for an appeal reads, when there is one. */
export function appealText(duty: DutyDivisionRecord): string | undefined {
  if (!canAnswer(duty))
    return undefined
  if (sameCode(duty.handling, Appeals.One))
    return '再次申诉'
  return sameCode(duty.checkComplaint, Review.None) ? '立即申诉' : undefined
}

export function lastReview({ handling, checkComplaint, checkIssue, checkIssue2 }: DutyDivisionRecord) {
  if (!sameCode(handling, Appeals.One) && !sameCode(handling, Appeals.Two))
    return undefined
  return { state: REVIEWS[checkComplaint ?? ''] ?? '待审核', opinion: sameCode(handling, Appeals.One) ? checkIssue : checkIssue2 }
}
