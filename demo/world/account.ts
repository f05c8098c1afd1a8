import type { ShopRecord } from '../../src/models/role'
import type { UserInfo } from '../../src/models/session'

/** A government-enterprise unit as the user's list gives it. */
export interface Team {
  id: number
  name: string
  contactName: string
  contactTel: string
  receiveAdress: string
  regionCode: string
  regionName: string
  areaCode: string
  areaName: string
  lat: number
  lng: number
  bdTel: string
  bdName: string
}

export interface User {
  info: UserInfo & { userCode: string, mobile: string }
  /** In every audit state; 8 is approved. */
  shops: ShopRecord[]
  teams: Team[]
}

export interface Session {
  token: string
  userCode: string
  /** The shop that the session was switched to; empty before. */
  restaurantCode: string
  /** Milliseconds of the server's clock. */
  expires: number
}

/** As whom a user buys; carts, addresses and orders are kept by it. */
export interface Buyer {
  roleCode: number
  /** Shop code or enterprise id as text; the user's code for the personal role. */
  relationCode: string
}

export function accountWorld() {
  return { users: [] as User[], sessions: new Map<string, Session>() }
}
