import type { Choice } from '../common/choices'
import type { Code } from '../common/codes'
import { choiceOf } from '../common/choices'
import { isSet } from '../common/codes'
import { CountState } from './stocktaking'

/** What identifies a product in the warehouse; some records call its picture `picUrl`, others `productPic`. */
export interface WarehouseProduct {
  picUrl?: string | null
  productPic?: string | null
  barCode?: string | null
  productName?: string | null
  skuValue?: string | null
}

export interface StockEntry extends WarehouseProduct {
  productId: number
  /** The warehouse that holds it. */
  storageCode: string
  /** The quantity available for sale. */
  stock?: number | null
  /** The quantity on the racks. */
  stockNum?: number | null
  unitStr?: string | null
  /** `CountState` */
  pdStatus?: Code | null
  supplierName?: string | null
}

export type Sign = '+' | '-'

export const OPERATIONS: Choice<Sign>[] = [{ value: '+', label: '+可用量' }, { value: '-', label: '-可用量' }]

const OPEN_COUNTS: Choice[] = [
  { value: CountState.Due, label: '待盘点', tone: 'strong' },
  { value: CountState.Waiting, label: '待盘定', tone: 'orange' },
]

export function countTag({ pdStatus }: Pick<StockEntry, 'pdStatus'>): Omit<Choice, 'value'> | undefined {
  return isSet(pdStatus) ? choiceOf(OPEN_COUNTS, pdStatus) ?? { label: '已盘点', tone: 'green' } : undefined
}

/** A sum of fractions may end in a tail, as 0.30000000000000004 does. */
const withoutTail = (figure: number) => Number(Number(figure).toFixed(6))

/** A quantity with its unit; what is missing stays empty. */
export function quantity(amount?: number | null, unit?: string | null): string {
  return `${isSet(amount) ? withoutTail(amount!) : ''}${unit ?? ''}`
}

/** Weighed goods come in fractions: their box takes at least two decimals, and as many as keep these figures unrounded. */
export function boxDecimals(figures: number[], unit?: string | null): number {
  const most = Math.max(...figures.map(figure => String(withoutTail(figure)).split('.')[1]?.length ?? 0))
  return most || /[斤两克]$/.test(unit ?? '') ? Math.max(most, 2) : 0
}
