/** A category in which the searched text has goods. */
export interface GoodsType {
  typeId: number | string
  typeName: string
  picUrl?: string | null
}

/** Values that narrow what was found; `keyType` names the search field that carries them. */
export interface FilterGroup {
  keyType: string
  keyName: string
  valueName?: string[] | null
}

/** The chosen values by filter group, in the order in which the buyer chose them. */
export type ChosenValues = Record<string, string[]>

export interface Suggestion {
  productName: string
  /** The name with the typed text marked. */
  productNameHtml: string
}

/** Every group with what is chosen of it so far. */
export function chosenOf(groups: FilterGroup[], chosen: ChosenValues = {}): ChosenValues {
  return Object.fromEntries(groups.map(({ keyType }) => [keyType, chosen[keyType] ?? []]))
}

/** Adds a value to the chosen ones, or takes it out again. */
export function toggleValue(values: string[], value: string): string[] {
  return values.includes(value) ? values.filter(each => each !== value) : [...values, value]
}
