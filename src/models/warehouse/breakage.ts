import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { StockEntry, WarehouseProduct } from './stock'
import { Role } from '../account/role'
import { choiceOf } from '../common/choices'
import { sameCode } from '../common/codes'
import { readJson } from '../common/texts'

export const ReportState = { Pending: 0, Passed: 1, Refused: 2, Withdrawn: 3 } as const
export const HandleWay = { TakenBack: 1, Destroyed: 2 } as const
export const TakeState = { Waiting: 0, Taken: 1 } as const

export const MOST_PHOTOS = 6

export const REVIEW_STATES: Choice<number>[] = [
  { value: ReportState.Pending, label: '待审核' },
  { value: ReportState.Passed, label: '通过' },
  { value: ReportState.Refused, label: '拒绝' },
]

export const HANDLE_WAYS: Choice<number>[] = [
  { value: HandleWay.TakenBack, label: '司机带回' },
  { value: HandleWay.Destroyed, label: '现场销毁' },
]

export interface BreakageReport extends WarehouseProduct {
  id: number
  state?: Code | null
  takeState?: Code | null
  handleWay?: Code | null
  damageAmount?: number | null
  damageReason?: string | null
  sendUserName?: string | null
  sendTime?: Time
  /** The text of a JSON list of pictures. */
  imgUrl?: string | null
  /** The reviewer's opinion. */
  disposeScheme?: string | null
  processMode?: string | null
  checkUser?: Code | null
  checkUserName?: string | null
  checkTime?: Time
}

/** What happens to goods that the driver takes back; `key` is the name that is shown. */
export interface HandlingType {
  key: string
  value: Code
}

export interface ReportForm {
  damageAmount: number
  handleWay: number
  productRemoval?: Code
  damageReason: string
  imgUrl: string[]
}

export function photosOf({ imgUrl }: Pick<BreakageReport, 'imgUrl'>): string[] {
  const photos = readJson<unknown>(imgUrl ?? '')
  return Array.isArray(photos) ? photos.filter(photo => typeof photo === 'string') : []
}

export function reportTag({ state, takeState }: BreakageReport): Omit<Choice, 'value'> | undefined {
  if (sameCode(state, ReportState.Withdrawn))
    return { label: '已撤回', tone: 'grey' }
  return sameCode(takeState, TakeState.Taken) ? { label: '已取货', tone: 'green' } : undefined
}

/** A report can be withdrawn only while the goods still wait for the driver. */
export function canWithdraw({ state, takeState, handleWay }: BreakageReport): boolean {
  return !sameCode(state, ReportState.Withdrawn) && sameCode(takeState, TakeState.Waiting) && sameCode(handleWay, HandleWay.TakenBack)
}

export function blankReport(): ReportForm {
  return { damageAmount: 1, handleWay: HandleWay.TakenBack, damageReason: '', imgUrl: [] }
}

export function fieldRefusals({ damageAmount, damageReason, imgUrl }: ReportForm) {
  return {
    damageAmount: !(damageAmount > 0) && '请输入报损数量',
    damageReason: !damageReason.trim() && '请输入报损原因',
    imgUrl: !imgUrl.length && '请至少上传1张图片',
  }
}

export function lacksHandlingType({ handleWay, productRemoval }: ReportForm, offered: Choice[]): boolean {
  return handleWay === HandleWay.TakenBack && offered.length > 0 && !choiceOf(offered, productRemoval)
}

export function reportBody({ productId, productName, skuValue, storageCode }: StockEntry, { productRemoval, ...form }: ReportForm) {
  return { ...form, productId, productName, skuValue, storageCode, roleCode: Role.Personal, ...form.handleWay === HandleWay.TakenBack && { productRemoval } }
}
