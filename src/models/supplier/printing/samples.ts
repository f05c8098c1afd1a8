import type { Choice } from '../../common/choices'
import type { LabelRecord } from '../../print/label'
import { choiceOf } from '../../common/choices'

export enum ScanStatus {
  Waiting = 1,
  Scanned = 2,
  Abnormal = 3,
}

/** A sample of a product for the inspection room. */
export interface SampleRecord {
  id: number
  productId: number
  productNormId?: number | null
  productName?: string | null
  supplierName?: string | null
  skuValue?: string | null
  /** In grams. */
  weight?: number | string | null
  amount?: number | null
  imgUrl?: string | null
  sendDate?: string | null
  printTime?: string | null
  scanTime?: string | null
  scanStatus?: number | null
  /** The picture of the inspection report. */
  qualificationsUrl?: string | null
}

export const scanStates: Choice<ScanStatus>[] = [
  { label: '待扫码', value: ScanStatus.Waiting, tone: 'green' },
  { label: '已扫码', value: ScanStatus.Scanned, tone: 'orange' },
  { label: '异常', value: ScanStatus.Abnormal, tone: 'strong' },
]

export function scanStatusOf({ scanStatus }: SampleRecord): ScanStatus {
  return choiceOf(scanStates, scanStatus)?.value ?? ScanStatus.Abnormal
}

export function sampleLabelOf({ id, productId, productNormId, productName, supplierName, weight }: LabelRecord): LabelRecord {
  return { isSamplecode: true, id, productId, productNormId, productName, supplierName, weight, weightUnitName: '克以上' }
}
