import type { UserInfo } from '../../src/models/session'

export interface User {
  info: UserInfo
}

export interface Session {
  token: string
  userCode: string
  /** The shop or enterprise that the session was made for; empty for the personal role. */
  relationCode: string
  expired: boolean
}

export function accountWorld() {
  return { users: [] as User[], sessions: new Map<string, Session>() }
}
