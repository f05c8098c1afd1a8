/** For a call whose payload nobody can do without: a success that lacks it is a failure. */
export const REQUIRED = Symbol('required')

/** What stands in for the payload of a success without one. */
export type None<Payload> = Payload | typeof REQUIRED

/** A call of the backend; its type tells what the call answers. */
export interface Endpoint<Answer = unknown> {
  /** "POST /path" */
  readonly at: string
  readonly none?: None<Answer>
  readonly once?: true
  readonly asks?: boolean
  readonly onlyCart?: boolean
  /** Never set: it carries the type. */
  readonly answers?: () => Answer
}

/**
 * Makes the endpoints of one method: `get<Order>('/path')`. The backend leaves out what is null, even the payload of a
 * success. The table says what stands in for it, `get<Order[]>('/path', [])`; else the screens have to expect undefined.
 */
function endpoints(method: string) {
  function endpoint<Payload>(path: string): Endpoint<Payload | undefined>
  function endpoint<Payload>(path: string, none: None<Payload>): Endpoint<Payload>
  function endpoint<Payload>(path: string, none?: None<Payload>): Endpoint<Payload | undefined> {
    return { at: `${method} ${path}`, none }
  }
  return endpoint
}

/**
 * Marks a write that has its effect again each time it is sent: it adds, spends, draws or creates. If its answer is lost,
 * the user is told to check, and asked before it is sent once more. With `asks: false` they aren't asked: for a write that
 * the backend takes only once, or whose repetition is plain to see. An answer that comes on another page has what is shown
 * read again; with `onlyCart`, the cart alone.
 */
export const once = <Marked extends Endpoint>(endpoint: Marked, { asks = true, onlyCart = false } = {}): Marked => ({ ...endpoint, once: true, asks, onlyCart })

export const get = endpoints('GET')
export const post = endpoints('POST')
export const del = endpoints('DELETE')
