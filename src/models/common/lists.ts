import { isSet } from './codes'

/** Leaves out the items that repeat an earlier item's code in the field; 7 and "7" are the same code. */
export function unique<T>(list: T[], field: keyof T): T[] {
  const seen = new Set<string>()
  return list.filter(item => !isSet(item[field]) || (!seen.has(String(item[field])) && seen.add(String(item[field]))))
}

/**
 * The item at the end of a list, or the nth from there. On phones, the runtime's lists, replies among them, have only
 * the functions of 2020, whatever is added to those of the app.
 */
export function last<T>(list: T[] | null | undefined, n = 1): T | undefined {
  return list?.[list.length - n]
}

/** The list in pieces of the given size. */
export function chunks<T>(list: T[], size: number): T[][] {
  return Array.from({ length: Math.ceil(list.length / size) }, (_, i) => list.slice(i * size, (i + 1) * size))
}

export function sum(numbers: number[]): number
export function sum<T>(list: T[], valueOf: (item: T) => number): number
export function sum(list: unknown[], valueOf = (item: unknown) => item as number): number {
  return list.reduce<number>((total, item) => total + valueOf(item), 0)
}

/** The values of a text that has commas between them, such as the paths of pictures; empty ones are left out. */
export function commaList(text?: string | null): string[] {
  return text?.split(',').filter(Boolean) ?? []
}
