import type { ShopRecord } from '../../../src/models/account/role'
import type { UserInfo } from '../../../src/models/account/session'
import type { World } from '../../world'
import { randomUUID } from 'node:crypto'
import { Refusal } from '../../answer'
import { seedAddresses, seedUsers } from './people'

export interface Shop extends ShopRecord {
  id: number
  keyPassword?: string
  /** The picture with which the shop reaches its adviser. */
  enterpriseQrcode?: string
}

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
  /** The user's shops in every audit state; 8 is approved. */
  shops: Shop[]
  teams: Team[]
  /** The invitation code that the user has bound. */
  invitation?: string
  /** The pick-up storage that the user administers. */
  storageCode?: string
  /** The warehouse of consignment staff. */
  warehouseCode?: string
}

export interface Address {
  id: number
  receiveName: string
  receiveTel: string
  regionCode: string
  regionName: string
  receiveAdress: string
  lat: number
  lng: number
  warehouseCode?: string
  warehouseName?: string
}

export interface Session {
  token: string
  userCode: string
  /** The shop that the session was switched to; empty until then. */
  restaurantCode: string
  /** When the session ends, in milliseconds of the server's clock. */
  expires: number
}

/** The role in which a user buys. Carts, addresses and orders belong to it. */
export interface Buyer {
  roleCode: number
  /** Shop code or enterprise id as text; the user's code for the personal role. */
  relationCode: string
}

const SESSION_LASTS = 2 * 3600_000

export function accountWorld() {
  const users = seedUsers()
  return {
    users,
    sessions: new Map<string, Session>(),
    /** Answers of the picture captchas, by key. */
    captchas: new Map<string, string>(),
    invitations: ['TARSEL01', 'TARSEL02'],
    /** Addresses by the buyer's relation code. */
    addresses: seedAddresses(users),
  }
}

export function startSession({ sessions, now }: World, { info }: User, restaurantCode = ''): Session {
  const session = { token: randomUUID(), userCode: info.userCode, restaurantCode, expires: now() + SESSION_LASTS }
  sessions.set(session.token, session)
  return session
}

export function approvedShop(user: User, code: unknown): Shop | undefined {
  return user.shops.find(shop => shop.restaurantCode === code && shop.auditState === 8)
}

/** Reads from a call as whom the user buys; a shop or unit of others is refused. */
export function buyerOf(data: any, user?: User, session?: Session): Buyer {
  const said = { ...data?.search, ...data }
  const relation = String(said.relationCode || said.restaurantCode || session?.restaurantCode || '')
  const roleCode = Number(said.roleCode || (relation ? 2 : 3))
  if (roleCode === 3)
    return { roleCode, relationCode: user?.info.userCode ?? '' }
  const known = user && (approvedShop(user, relation) || user.teams.some(({ id }) => String(id) === relation))
  if (relation && !known)
    throw new Refusal('您没有该店铺或单位的权限')
  return { roleCode, relationCode: relation }
}
