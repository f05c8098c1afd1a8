import type { UserInfo } from './session'
import { isSet, sameCode } from '../common/codes'

export const Role = { Government: 1, Shop: 2, Personal: 3 } as const
export type RoleCode = typeof Role[keyof typeof Role]

/** Who the user buys as. */
export interface ChosenRole {
  code: RoleCode
  /** Enterprise id or shop code; empty for the personal role. */
  id: string | number
  name: string
  receiver?: string
  receiveTel?: string
  receiveAdress?: string
  regionCode?: string
  regionName?: string
  areaCode?: string
  areaName?: string
  lat?: number | string
  lng?: number | string
  /** The user's staff name in the shop or enterprise. */
  waiterName?: string
  bdTel?: string
  bdName?: string
  typeName?: string
  logo?: string
  /** 1 main shop, 2 sub-shop. */
  restaurantLevel?: number | string
  restaurantType?: number | string
  /** 1 real-time, 2 account period. */
  settlementMode?: number | string
  isShowMoney?: number | string
  isDeliverySaleNote?: number | string
  /** Personal role only, from the chosen address. */
  warehouseCode?: string
  warehouseName?: string
}

/** A shop as the user's shop list gives it. */
export interface ShopRecord {
  restaurantCode: string
  restaurantName: string
  restaurantAddress?: string
  restaurantImage?: string
  reginCode?: string
  reginName?: string
  areaCode?: string
  areaName?: string
  lat?: number | string
  lng?: number | string
  typeName?: string
  restaurantLevel?: number
  restaurantType?: number
  settlementMode?: number
  isShowMoney?: number
  isDeliverySaleNote?: number
  bdTel?: string
  bdName?: string
  auditState?: number
}

/** A government-enterprise unit as the user's list gives it. */
export interface TeamRecord extends Pick<ChosenRole, 'id' | 'name' | 'receiveAdress' | 'regionCode' | 'regionName' | 'areaCode' | 'areaName' | 'lat' | 'lng' | 'bdTel' | 'bdName'> {
  contactName?: string
  contactTel?: string
}

export function personalRole(): ChosenRole {
  return { code: Role.Personal, id: '', name: '个人用户' }
}

export function teamRole({ contactName, contactTel, ...team }: TeamRecord): ChosenRole {
  return { ...team, code: Role.Government, receiver: contactName, receiveTel: contactTel }
}

export function shopRole(shop: ShopRecord, user?: UserInfo): ChosenRole {
  return {
    code: Role.Shop,
    id: shop.restaurantCode,
    name: shop.restaurantName,
    receiver: user?.nickname,
    receiveTel: user?.mobile,
    receiveAdress: shop.restaurantAddress,
    regionCode: shop.reginCode,
    regionName: shop.reginName,
    areaCode: shop.areaCode,
    areaName: shop.areaName,
    lat: shop.lat,
    lng: shop.lng,
    typeName: shop.typeName,
    logo: shop.restaurantImage,
    restaurantLevel: shop.restaurantLevel ?? '',
    restaurantType: shop.restaurantType ?? '',
    settlementMode: shop.settlementMode ?? '',
    isShowMoney: shop.isShowMoney ?? '',
    isDeliverySaleNote: shop.isDeliverySaleNote ?? '',
  }
}

/** The shop that stands in until the user has one of their own. */
export function placeholderShop(greeting: string, appName: string): ShopRecord {
  return { restaurantName: greeting + appName, restaurantCode: '', restaurantAddress: '' }
}

/** What calls send to say who is buying. */
export function relation(role?: ChosenRole, parked?: ChosenRole) {
  return { relationCode: role?.id || parked?.id || '', roleCode: role?.code ?? Role.Personal }
}

export function isGovernment(role?: ChosenRole): boolean {
  return sameCode(role?.code, Role.Government)
}

export function isShop(role?: ChosenRole): boolean {
  return sameCode(role?.code, Role.Shop)
}

export function isPersonal(role?: ChosenRole): boolean {
  return !role || sameCode(role.code, Role.Personal)
}

export function isVipShop(role?: ChosenRole): boolean {
  return role?.restaurantType === 2 || role?.restaurantType === 3
}

export function isAccountPeriod(role?: ChosenRole): boolean {
  return sameCode(role?.settlementMode, 2)
}

/** Shops on account period that buy through pages of their own. */
export function isBigB(role?: ChosenRole): boolean {
  return isShop(role) && isSet(role!.id) && isAccountPeriod(role) && sameCode(role!.isShowMoney, 2) && !isVipShop(role)
}
