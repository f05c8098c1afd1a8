import { isSet, sameCode } from '../common/codes'

export interface AfterSaleEntry {
  /** Such as AFTER_SALES_TYPE, HANDLE_WAY or COMPLAIN_REASON. */
  dictType: string
  dictValue: string
  dictLabel: string
}

/** Empty for a value that the dictionary lacks. */
export function afterSaleLabel(dictionary: AfterSaleEntry[], type: string, value?: number | string | null): string {
  return (isSet(value) && dictionary.find(({ dictType, dictValue }) => dictType === type && sameCode(dictValue, value))?.dictLabel) || ''
}
