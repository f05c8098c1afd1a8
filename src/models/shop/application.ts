/*
 * Holds the forms for applying for a shop and for a shop in a mall, from the blank form to the
 * data that is sent. For each form, one function gives the starting values, one checks the input
 * and the last ones build the payload. The checks return an object with a message for each refused
 * field and false for each accepted one, and the payload functions do not repeat them.
 */
import type { ShopRecord } from '../account/role'
import type { UserInfo } from '../account/session'
import type { MerchantRecord } from './audit'
import { isMobile } from '../common/texts'

export const PhotoCategory = { Door: 1, Surroundings: 2 } as const

/** Empty until a place has been picked on the map. */
const NO_PLACE = { lat: '' as number | '', lng: '' as number | '' }

export type ShopForm = ReturnType<typeof shopForm>

/** `fullAdress` and `contactc` are spelt so by the backend. */
export function shopForm(user?: UserInfo) {
  // An empty real name falls through to the nickname because of `||`, and without a user both
  // contact fields start empty.
  return { restaurantName: '', restaurantAddress: '', fullAdress: '', ...NO_PLACE, contactc: user?.realname || user?.nickname || '', phone: user?.mobile ?? '' }
}

/**
 * The name is judged without its outer spaces, so blanks alone are refused. An empty phone asks
 * for a number; a filled one is checked for its form.
 */
export function shopRefusals({ restaurantName, restaurantAddress, contactc, phone }: ShopForm) {
  return {
    restaurantName: !restaurantName.trim() && '请输入店铺名称',
    restaurantAddress: !restaurantAddress && '请选择店铺地址',
    contactc: !contactc && '请输入联系人',
    phone: phone ? !isMobile(phone) && '手机号码不正确' : '请输入联系电话',
  }
}

export function shopApplication(form: ShopForm, door: { url: string }[], surroundings: { url: string }[]) {
  // Takes the category first and returns the mapper for the photos, so both lists share one record
  // shape.
  const photoOf = (category: number) => ({ url }: { url: string }) => ({ category, thumbnailUrl: url, thumbnailTyp: 1, resType: 2 })
  // The form is spread first so that the trimmed name replaces the typed one.
  return {
    ...form,
    state: 0,
    restaurantName: form.restaurantName.trim(),
    thumbnailInfoEntityList: [...door.map(photoOf(PhotoCategory.Door)), ...surroundings.map(photoOf(PhotoCategory.Surroundings))],
  }
}

export const MAX_DINING_TYPES = 3

export interface DiningType {
  id?: number | null
  itemName: string
}

/** An approved shop with what its merchant is called. */
export type MallShop = ShopRecord & Pick<MerchantRecord, 'businessName' | 'releaseName'>

export type MallForm = ReturnType<typeof mallForm>

/**
 * Returns a new object with its own `classList` on each call, so two forms never share their
 * chosen types.
 */
export function mallForm() {
  return {
    restaurantName: '',
    businessName: '',
    contactName: '',
    contactPhone: '',
    regionName: '',
    regionCode: '' as string | number,
    adress: '',
    ...NO_PLACE,
    className: '',
    classList: [] as DiningType[],
  }
}

/**
 * The phone is tested in two steps: "138-0000" contains a non-digit and gets the request to enter
 * a number, while ten digits get the message that it is incorrect.
 */
export function mallRefusals(form: MallForm) {
  return {
    restaurantName: !form.restaurantName.trim() && '请输入店铺名称',
    businessName: !form.businessName.trim() && '请输入商户名称',
    contactName: !form.contactName.trim() && '请输入联系人',
    contactPhone: /^\d+$/.test(form.contactPhone) ? form.contactPhone.length !== 11 && '联系电话输入不正确' : '请输入联系电话',
    regionName: !form.regionName && '请选择区域',
    adress: !form.adress && '请选择详细地址',
    className: !form.className && '请选择店铺业态',
  }
}

export function mallForNewShop(form: MallForm) {
  // Types with the ids 3 and 7 become "3,7"; one without an id leaves an empty place between the
  // commas. Flag 0 marks a new shop, 1 an existing one.
  return { ...form, restaurantFlag: 0, typeId: form.classList.map(({ id }) => id).join(',') }
}

/**
 * An existing shop is sent by its names and codes alone, with the merchant's `releaseName` as the
 * contact.
 */
export function mallForShop({ restaurantName, restaurantCode, businessName, businessCode, releaseName }: MallShop) {
  return { restaurantFlag: 1, restaurantName, restaurantCode, businessName, businessCode, contactName: releaseName }
}
