import { isSet, sameCode } from '../common/codes'

export interface AfterSaleEntry {
  /** Such as AFTER_SALES_TYPE, HANDLE_WAY or COMPLAIN_REASON. */
  dictType: string
  dictValue: string
  dictLabel: string
  /** Only in the tree of types. */
  children?: AfterSaleEntry[] | null
}

/** Empty for a value that the dictionary lacks. */
export function afterSaleLabel(dictionary: AfterSaleEntry[], type: string, value?: number | string | null): string {
  return (isSet(value) && dictionary.find(({ dictType, dictValue }) => dictType === type && sameCode(dictValue, value))?.dictLabel) || ''
}

/** As `afterSaleLabel`, but the value itself while the dictionary is missing. */
export function labelOrValue(dictionary: AfterSaleEntry[], type: string, value?: number | string | null): string {
  return dictionary.length ? afterSaleLabel(dictionary, type, value) : String(value ?? '')
}
