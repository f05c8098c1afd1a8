import { parseJson } from './texts'

/** A JSON object from outside, of which nothing is known yet. */
export type Json = Record<string, unknown>

export function isRecord(value: unknown): value is Json {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

export function isPresent<T>(value: T): value is NonNullable<T> {
  return value !== undefined && value !== null
}

/** An object, also one that comes as JSON text; anything else counts as an empty one. */
export function recordOf(value: unknown): Json {
  const parsed = typeof value === 'string' ? parseJson(value) : value
  return isRecord(parsed) ? parsed : {}
}

export function listOf(value: unknown): unknown[] {
  return Array.isArray(value) ? value : []
}

/** The first of the values that is a text with something in it, or a number. */
export function textOf(...values: unknown[]): string {
  return String(values.find(value => typeof value === 'number' || (typeof value === 'string' && value)) ?? '')
}

/** The list when it has members: an empty one is left out of what is sent. */
export function unlessEmpty<T>(list?: T[]): T[] | undefined {
  return list?.length ? list : undefined
}
