import type { CallName } from '../src/config/callTable'
import type { Buyer, User } from './areas/account/world'
import type { World } from './world'

/** One call as the backend sees it. */
export interface Ask {
  world: World
  /** The fields of the query or of the body; a body that is a bare list arrives under `list`. */
  data: Record<string, any>
  list: any[]
  /** The path segments behind the path of the call (`join`, `joint`). */
  segments: string[]
  token: string
  /** Who asks; a call that needs a login is refused before it gets here. */
  user: User
  /** As whom: the call's `roleCode` and `relationCode` (or `restaurantCode`), else the session's shop. */
  buyer: Buyer
  /** Prices are left out of what is answered. */
  masked: boolean
}

/** Answers by call name; what an answer returns is the payload. */
export type Answers = Partial<Record<CallName, (ask: Ask) => unknown>>

/** A failure that the backend explains to the user. */
export class Refusal extends Error {
  constructor(readonly desc: string, readonly code = 500) {
    super(desc)
  }
}
