import type { RegionChoice } from './region'
import type { ChosenRole, OwnAddress } from './role'
import { sameCode } from '../common/codes'
import { readJson } from '../common/texts'
import { isPersonal, relation } from './role'

/** Where and to whom goods go: the fields that an address and the chosen role share. */
type Delivery = Pick<ChosenRole, 'receiveTel' | 'receiveAdress' | 'regionCode' | 'regionName' | 'lat' | 'lng'>

export interface ReceiveAddress extends Delivery {
  /** Empty until the backend has saved it. */
  id: number | string
  receiveName?: string | null
  /** Personal role only: who serves the address. */
  warehouseCode?: string | null
  warehouseName?: string | null
}

/** An address as the form edits it, the house number apart from the place. */
export interface AddressForm extends ReceiveAddress {
  receiveName: string
  receiveTel: string
  house: string
}

const NEW_ADDRESS: AddressForm = { id: '', receiveName: '', receiveTel: '', regionName: '', regionCode: '', receiveAdress: '', lat: '', lng: '', house: '' }

/** A form checks only the fields that it shows. */
export const addressRules = {
  receiveName: [{ required: true, pattern: /\S/, message: '请输入收货人' }],
  receiveTel: [
    { required: true, pattern: /^\d+$/, message: '请输入联系电话' },
    { required: true, pattern: /^\d{11}$/, message: '联系电话输入不正确' },
  ],
  regionName: [{ required: true, message: '请选择区域' }],
  receiveAdress: [{ required: true, message: '请选择详细地址' }],
}

/** The address in a route's parameter; undefined when the text isn't an address. */
export function readAddress(text?: string): ReceiveAddress | undefined {
  const address = readJson<ReceiveAddress>(text)
  const isAddress = address?.id !== undefined && [address.receiveName, address.receiveAdress].every(part => typeof (part ?? '') === 'string')
  return isAddress ? address : undefined
}

/** The values that the form starts with. For a new address, shops and units start with their role's delivery data. */
export function addressForm(address?: ReceiveAddress, role?: ChosenRole): AddressForm {
  const record = { ...NEW_ADDRESS, ...address, receiveName: address?.receiveName ?? '', receiveTel: address?.receiveTel ?? '' }
  if (!record.receiveTel && !isPersonal(role))
    return { ...record, ...deliveryOf(role!), receiveName: role!.receiver ?? '', receiveTel: role!.receiveTel ?? '', house: '' }
  const { place, house } = readPlace(record)
  return { ...record, receiveAdress: place, house }
}

/** The place and the house number after it, to which further "-" belong. */
function readPlace({ receiveAdress }: Delivery = {}) {
  const [place, ...house] = (receiveAdress ?? '').split('-')
  return { place, house: house.join('-') }
}

/** What the backend saves. */
export function savedAddress(form: AddressForm, role?: ChosenRole) {
  const { house } = form
  const receiveAdress = form.receiveAdress ?? ''
  return {
    ...form,
    receiveAdress: house.trim() ? `${receiveAdress}-${house}` : receiveAdress,
    ...relation(role),
    relationName: role?.name,
  }
}

export function withRegion(form: AddressForm, { province, city, area, street }: RegionChoice): AddressForm {
  return { ...form, regionName: [province, city, area, street].map(({ value }) => value).join(''), regionCode: String(street.key) }
}

/** The role with its orders delivered to this address. */
export function deliverTo(role: ChosenRole, address: ReceiveAddress): ChosenRole {
  const { receiveName, warehouseCode, warehouseName } = address
  const ownAddress = role.isAddressPicked ? role.ownAddress : ownAddressOf(role)
  return {
    ...role,
    isAddressPicked: true,
    receiver: receiveName,
    ...deliveryOf(address),
    ...isPersonal(role) ? { warehouseCode, warehouseName } : { ownAddress },
  }
}

/** Whether the role's orders go to this address. Until a shop has picked one, they go to its own place, whomever and whichever house number the address names there. */
export function isDeliveredTo(role: ChosenRole | undefined, address: ReceiveAddress): boolean {
  if (role?.isAddressPicked)
    return isSameAddress(role, { ...address, receiver: address.receiveName })
  const { place } = readPlace(address)
  return !!place && place === readPlace(role).place
}

/** The role with the backend's current data; an address that the user picked stays until the shop's own changes. */
export function refreshedRole(fresh: ChosenRole, before?: ChosenRole): ChosenRole {
  if (!before || !sameCode(fresh.id, before.id))
    return fresh
  const { waiterName, isAddressPicked, ownAddress, receiver } = before
  const adviser = fresh.bdTel ? fresh : before
  const keepsPick = isAddressPicked && ownAddress && isSameAddress(ownAddress, ownAddressOf(fresh))
  return {
    ...fresh,
    waiterName,
    bdTel: adviser.bdTel,
    bdName: adviser.bdName,
    ...(keepsPick && { isAddressPicked, ownAddress, receiver, ...deliveryOf(before) }),
  }
}

function ownAddressOf({ receiver, receiveTel, receiveAdress }: ChosenRole): OwnAddress {
  return { receiver, receiveTel, receiveAdress }
}

function isSameAddress(a: OwnAddress, b: OwnAddress): boolean {
  return (['receiver', 'receiveTel', 'receiveAdress'] as const).every(name => (a[name] ?? '') === (b[name] ?? ''))
}

function deliveryOf({ receiveTel, receiveAdress, regionCode, regionName, lat, lng }: Delivery): Delivery {
  return { receiveTel, receiveAdress, regionCode, regionName, lat, lng }
}
