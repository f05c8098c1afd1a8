/** An entry of a sort menu. */
export interface SortEntry {
  id: number
  sortName: string
  /** The entry shows its direction, and a second tap reverses it. */
  hasType?: boolean
  /** The direction, 1 or 2. */
  value?: number
}

/** What a list is sorted by, and the index of that entry in the menu. */
export interface SortChoice {
  id: number
  value?: number
  index: number
}

const OVERALL = '综合'

export const goodsSorts: SortEntry[] = [
  { id: 1, sortName: OVERALL },
  { id: 2, sortName: '价格', hasType: true, value: 1 },
  { id: 3, sortName: '销量', hasType: true, value: 1 },
]

export const firstSort: SortChoice = { id: 1, index: 0 }

/** A tap on an entry. Entries remember their direction; a second tap on "综合" changes nothing. */
export function tapSort(entries: SortEntry[], choice: SortChoice, index: number): { entries: SortEntry[], choice: SortChoice } | undefined {
  const entry = entries[index]
  if (index !== choice.index)
    return { entries, choice: { id: entry.id, value: entry.value, index } }
  if (entry.sortName === OVERALL)
    return undefined
  const value = entry.value === 2 ? 1 : 2
  return {
    entries: entries.map((each, n) => n === index ? { ...each, value } : each),
    choice: { id: entry.id, value: entry.hasType ? value : choice.value, index },
  }
}
