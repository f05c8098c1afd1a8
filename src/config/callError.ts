export interface Reply {
  /** Absent when no reply arrived. */
  statusCode?: number
  data?: any
  header?: Record<string, string>
  errMsg?: string
}

/** Stands for the replies of calls that were under way when their user logged out. */
export const ABANDONED: Reply = { errMsg: '请先登录' }

/** A call that brought no payload. The request layer has told the user, unless the call was sent with `noTip`. */
export class CallError extends Error {
  constructor(readonly reply: Reply) {
    super(reply.data?.desc || reply.errMsg)
  }

  /** The backend's own words; empty when it gave none, unless the session has ended. */
  get desc(): string {
    return this.reply.data?.desc || (this.isExpired ? '请先登录' : '')
  }

  get code(): number | undefined {
    return this.reply.data?.code
  }

  /** The backend had nothing to answer, which some calls mean as "there are none". */
  get isEmpty(): boolean {
    return this.reply.statusCode === 200 && this.code === 0
  }

  get isExpired(): boolean {
    return isExpired(this.reply)
  }

  get isAbandoned(): boolean {
    return this.reply === ABANDONED
  }

  /** The backend has looked at the call and said no. */
  get isRefusal(): boolean {
    return this.reply.statusCode === 200 && !this.isEmpty && !this.isExpired && !this.isLost
  }

  /** No reply of the backend arrived, or only a gateway's error: the call may or may not have taken effect. */
  get isLost(): boolean {
    return isLost(this.reply)
  }
}

export function isLost({ statusCode, data }: Reply): boolean {
  return [undefined, 502, 504].includes(statusCode) || (statusCode === 200 && data?.code === undefined)
}

export function isExpired({ statusCode, data }: Reply): boolean {
  return statusCode === 401 || data?.code === 401
}

/** For a `catch` block: hands back a failed call and throws anything else on. */
export function failedCall(error: unknown): CallError {
  if (error instanceof CallError)
    return error
  throw error
}

/** For a call whose failure can be borne: `api.hot_term().catch(orElse([]))`. */
export function orElse<const T>(fallback: T): (error: unknown) => T extends readonly [] ? never[] : T
export function orElse(): (error: unknown) => undefined
export function orElse(fallback?: unknown) {
  return (error: unknown) => failedCall(error) && fallback
}

/** For a call that may have taken effect although its answer was lost: `api.x().catch(ifLost(close))`. It stays a failure. */
export function ifLost(act: () => void) {
  return (error: unknown): never => {
    if (failedCall(error).isLost)
      act()
    throw error
  }
}

/** Passes over the failure of a call that was answered with null, and throws any other. */
function bearNull(error: unknown): undefined {
  if (!failedCall(error).isEmpty)
    throw error
}

/** For a list call, which answers null when there is nothing yet. */
export function noneYet(error: unknown): never[] {
  return bearNull(error) ?? []
}

/** Gives the fallback when the backend answers null or sends no payload; any other failure stays one. */
export function ifEmpty<T>(call: Promise<T>): Promise<NonNullable<T> | undefined>
export function ifEmpty<T>(call: Promise<T>, fallback: NonNullable<T>): Promise<NonNullable<T>>
export function ifEmpty<T, Fallback>(call: Promise<T>, fallback: Fallback): Promise<NonNullable<T> | Fallback>
export async function ifEmpty(call: Promise<unknown>, fallback?: unknown) {
  return await call.catch(bearNull) ?? fallback
}

/** For failures that need no further handling. The user has been told of a failed call; anything else is a bug and must be seen. */
export function reportBug(error: unknown) {
  if (!(error instanceof CallError))
    console.error(error)
}
