/** A code or a flag of the backend; 1 and "1" are the same. */
export type Code = number | string

/** Codes arrive as number or as digit text; this compares them as what they mean. */
export function sameCode(a: unknown, b: unknown): boolean {
  return isSet(a) && isSet(b) && String(a) === String(b)
}

/** The text "undefined" counts as absent: links that other apps build carry it. */
export function isSet(value: unknown): boolean {
  return value !== undefined && value !== null && value !== '' && value !== 'undefined' && value !== 'null'
}

/** A record without its empty members, for calls that take no empty filters; 0 is a value. */
export function filled<T extends object>(record: T): Partial<T> {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => (value ?? '') !== '')) as Partial<T>
}
