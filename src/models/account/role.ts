import type { UserInfo } from './session'
import { isSet, sameCode } from '../common/codes'

export const Role = { Government: 1, Shop: 2, Personal: 3 } as const
export type RoleCode = typeof Role[keyof typeof Role]

/** To whom a shop's orders go unless the user picks an address. */
export type OwnAddress = Pick<ChosenRole, 'receiver' | 'receiveTel' | 'receiveAdress'>

/** Who the user buys as. */
export interface ChosenRole {
  code: RoleCode
  /** Enterprise id or shop code; empty for the personal role. */
  id: string | number
  name: string
  receiver?: string | null
  receiveTel?: string | null
  receiveAdress?: string | null
  regionCode?: string | null
  regionName?: string | null
  areaCode?: string | null
  areaName?: string | null
  lat?: number | string | null
  lng?: number | string | null
  /** The address is one that the user picked, not the shop's own. */
  isAddressPicked?: boolean
  /** The shop's own address at the time when the user picked another one. */
  ownAddress?: OwnAddress
  /** The user's staff name in the shop or enterprise. */
  waiterName?: string | null
  bdTel?: string | null
  bdName?: string | null
  typeName?: string | null
  logo?: string | null
  /** 1 main shop, 2 sub-shop. */
  restaurantLevel?: number | string | null
  restaurantType?: number | string | null
  /** 1 real-time, 2 account period. */
  settlementMode?: number | string | null
  isShowMoney?: number | string | null
  isDeliverySaleNote?: number | string | null
  /** Personal role only, from the chosen address. */
  warehouseCode?: string | null
  warehouseName?: string | null
  restGroupId?: number | string | null
}

/** A shop as the user's shop list gives it. */
export interface ShopRecord {
  id?: number | null
  /** The code of the merchant that owns the shop. */
  businessCode?: string | null
  restaurantCode: string
  restaurantName: string
  restaurantAddress?: string | null
  restaurantImage?: string | null
  reginCode?: string | null
  reginName?: string | null
  areaCode?: string | null
  areaName?: string | null
  lat?: number | string | null
  lng?: number | string | null
  typeName?: string | null
  restaurantLevel?: number | null
  restaurantType?: number | null
  settlementMode?: number | null
  isShowMoney?: number | null
  isDeliverySaleNote?: number | null
  bdTel?: string | null
  bdName?: string | null
  auditState?: number | null
}

/** A government-enterprise unit as the user's list gives it. */
export interface TeamRecord extends Pick<ChosenRole, 'id' | 'name' | 'receiveAdress' | 'regionCode' | 'regionName' | 'areaCode' | 'areaName' | 'lat' | 'lng' | 'bdTel' | 'bdName'> {
  contactName?: string | null
  contactTel?: string | null
}

/** The user's record in a shop (`waiterName`) or in an enterprise (`name`). */
export interface Staff {
  waiterName?: string | null
  name?: string | null
}

/** A shop with those who buy for it. */
export interface StaffedShop extends ShopRecord {
  waiterList?: { waiterName: string, phone: string }[] | null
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
    bdTel: shop.bdTel,
    bdName: shop.bdName,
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

/** For a switch between buying for a shop and for oneself, on which an enterprise counts as a shop. */
export function isOnSide(code: RoleCode, role?: ChosenRole): boolean {
  return isPersonal(role) === (code === Role.Personal)
}

export function isVipShop(role?: ChosenRole): boolean {
  return role?.restaurantType === 2 || role?.restaurantType === 3
}

export function isAccountPeriod(role?: ChosenRole): boolean {
  return sameCode(role?.settlementMode, 2)
}

/** Shops that order now and pay against bills. */
export function paysByBill(role?: ChosenRole): boolean {
  return isAccountPeriod(role) && !isVipShop(role)
}

/** Prices are shown by the unit, and orders are found on the big-B page. */
export function hasBigBPrices(role?: ChosenRole): boolean {
  return sameCode(role?.isShowMoney, 2)
}

/** Whether the shop orders through the big-B pages: a VIP shop checks out like any other, whatever prices it sees. */
export function ordersAsBigB(role?: ChosenRole): boolean {
  return hasBigBPrices(role) && !isVipShop(role)
}

/** Shops on account period that buy through pages of their own. */
export function isBigB(role?: ChosenRole): boolean {
  return isShop(role) && isSet(role!.id) && isAccountPeriod(role) && ordersAsBigB(role)
}

/** Whether the user has this kind of role at hand: the personal one, the chosen one, or the one parked while buying as a person. */
export function canActAs(code: number, role?: ChosenRole, parked?: ChosenRole): boolean {
  return code === Role.Personal || sameCode(code, (isPersonal(role) ? parked : role)?.code)
}
