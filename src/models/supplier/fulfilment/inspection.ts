import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import { sameCode } from '../../common/codes'

export enum InspectionState {
  Passed = '1',
  Failed = '2',
}

interface Verdict {
  inspectionState?: Code | null
}

export interface Inspection extends Verdict {
  id: number
  productName?: string | null
  inspectionDescription?: string | null
  /** Pictures, with commas between. */
  inspectionVoucher?: string | null
  itemList?: (Verdict & { itemName?: string | null })[] | null
  inspectionName?: string | null
  inspectionTel?: string | null
  inspectionTime?: Time
}

export const inspectionStates: Choice<string>[] = [
  { value: InspectionState.Passed, label: '质检正常', tone: 'green' },
  { value: InspectionState.Failed, label: '质检异常', tone: 'orange' },
]

/** What has not passed has failed, whatever its code. */
export function verdictOf({ inspectionState }: Verdict): InspectionState {
  return sameCode(inspectionState, InspectionState.Passed) ? InspectionState.Passed : InspectionState.Failed
}
