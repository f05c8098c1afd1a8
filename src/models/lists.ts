/** The list with the first item of each value that the field takes. */
export function unique<T>(list: T[], field: keyof T): T[] {
  const seen = new Set<unknown>()
  return list.filter(item => !seen.has(item[field]) && seen.add(item[field]))
}
