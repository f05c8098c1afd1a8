import type { IncomingHttpHeaders } from 'node:http'
import type { WebSocket } from 'ws'
import type { CallName, Payload } from '../src/config/callTable'
import type { Buyer, User } from './areas/account/world'
import type { World } from './world'
import { Buffer } from 'node:buffer'

/** One call as the backend sees it. */
export interface Ask {
  world: World
  /** The fields of the query or of the body; a body that is a bare list arrives under `list`. */
  data: Record<string, any>
  list: any[]
  /** The path segments behind the path of the call (`join`, `joint`). */
  segments: string[]
  headers: IncomingHttpHeaders
  token: string
  /** Who asks; a call that needs a login is refused before it gets here. */
  user: User
  /** As whom the user buys: by the call's `roleCode` and `relationCode` (or `restaurantCode`), else as the session's shop. */
  buyer: Buyer
  /** The app asks for an answer without prices. */
  masked: boolean
}

/** A request that may also come without a login. */
export type OpenAsk = Omit<Ask, 'user'> & { user?: User }

type Answer<T> = T | null | undefined | Bytes | Stream

/**
 * Answers by call name, of the type that the app's table gives the call. What an answer returns is the payload; one
 * with `code` 200 is the whole body. Members that are undefined go out as null.
 */
export type Answers = { [Name in CallName]?: (ask: Ask) => Answer<Payload<Name>> | Promise<Answer<Payload<Name>>> }

/** A request that isn't in the app's call tables; the answer is the whole body. */
export interface Service {
  /** "POST /path" */
  at: string
  answer: (ask: OpenAsk) => unknown
}

/** What one folder adds to the backend. */
export interface Area {
  answers?: Answers
  /** Answered without a login too. */
  open?: Answers
  services?: Record<string, Service>
  /** Runs before every call, for what the clock changes in the records of other areas. */
  catchUp?: (world: World) => void
  /** Websockets by their path; `data` holds the query of the handshake. */
  sockets?: Record<string, (socket: WebSocket, ask: OpenAsk) => void>
}

/** A failure that the backend explains to the user. */
export class Refusal extends Error {
  constructor(readonly desc: string, readonly code = 500) {
    super(desc)
  }
}

/** A body that is sent as it is, such as a picture. */
export class Bytes {
  constructor(readonly type: string, readonly bytes: Buffer) {}
}

/** A body that is sent piece by piece, each as soon as it is there. */
export class Stream {
  constructor(readonly pieces: AsyncIterable<string | Uint8Array>, readonly type = 'text/event-stream') {}
}

export const EXPIRED = { code: 401, desc: '登录已过期' }

/** Refuses a request that lacks one of these fields. */
export function need(data: Record<string, unknown> | undefined, ...fields: string[]) {
  const missing = fields.find(field => (data?.[field] ?? '') === '')
  if (missing)
    throw new Refusal(`缺少参数${missing}`)
}

/** The record that a request names; refuses when there is none. */
export function found<T>(record: T | undefined, desc = '记录不存在'): T {
  if (record === undefined)
    throw new Refusal(desc)
  return record
}

/** Optional members without a value, which go out as null. Spread the record over them, so that its values win. */
export function blanks<T>(...names: (keyof T)[]): Partial<T> {
  return Object.fromEntries(names.map(name => [name, undefined])) as Partial<T>
}

export function paged<T>(all: T[], { current = 1, size = 10 }: { current?: number, size?: number }) {
  return { records: all.slice((current - 1) * size, current * size), total: all.length, pages: Math.ceil(all.length / size), current: Number(current) }
}

/** `paged` for the calls that name their rows `list`. */
export function pagedList<T>(all: T[], paging: Parameters<typeof paged>[1]) {
  return { list: paged(all, paging).records, total: all.length }
}

/** A table that spreadsheet programs open; the first row is its head. */
export function spreadsheet(rows: unknown[][]): Bytes {
  const cell = (value: unknown) => `<td>${String(value ?? '').replace(/&/g, '&amp;').replace(/</g, '&lt;')}</td>`
  return new Bytes('application/vnd.ms-excel', Buffer.from(`<meta charset="utf-8"><table>${rows.map(row => `<tr>${row.map(cell).join('')}</tr>`).join('')}</table>`))
}
