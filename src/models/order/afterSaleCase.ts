import type { Choice, Tone } from '../common/choices'
import type { Code } from '../common/codes'
import type { Time } from '../common/dates'
import type { Fen } from '../common/money'
import type { ProgressStep } from '../supplier/afterSale/cases'
import { sameCode } from '../common/codes'

/** A case as its buyer reads it. Photos are addresses with commas between. */
export interface BuyerCase {
  id: number
  bookCode: string
  areaName?: string | null
  bookTime?: Time
  createTime?: Time
  afterSaleTypeParent?: Code | null
  afterSaleTypeChildren?: Code | null
  wantHandle?: Code | null
  description?: string | null
  productFullPic?: string | null
  productLabelPic?: string | null
  descriptionPic?: string | null
  productPic?: string | null
  productName?: string | null
  productAmount?: number | null
  skuValue?: string | null
  productTotalPrice?: Fen
  handleStatus?: Code | null
  /** A text, not a code. */
  handleWay?: string | null
  handlePrice?: Fen
  handleRemark?: string | null
  /** The platform's decision. */
  interveneResult?: string | null
  progressesList?: ProgressStep[] | null
}

const DONE = 2
const WANTS_REFUND = 1
const STATE_TONES: Record<string, Tone> = { '-1': 'blue', '0': 'orange', '1': 'blue', [DONE]: 'green' }

export const STEP_STATES: Choice[] = [
  { value: '0', label: '待处理', tone: 'orange' },
  { value: '1', label: '同意', tone: 'green' },
  { value: '2', label: '拒绝', tone: 'strong' },
]

export const stateTone = ({ handleStatus }: BuyerCase): Tone => STATE_TONES[String(handleStatus)] ?? 'grey'
export const takesProof = ({ handleStatus }: BuyerCase) => !sameCode(handleStatus, DONE)
export const wantsRefund = ({ wantHandle }: BuyerCase) => sameCode(wantHandle, WANTS_REFUND)
