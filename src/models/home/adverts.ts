import type { Code } from '../common/codes'
import { buildRoute, isWebAddress } from '../common/route'

export const AdvertType = { Goods: 2, Link: 3, Category: 4, Specialty: 5 } as const

/** A slide of the home page's banner. With a type that isn't listed above, it is only a picture. */
export interface Advert {
  id: number
  adverType?: Code | null
  picUrl?: string | null
  productId?: number | null
  isPreSale?: Code | null
  isNewUserProduct?: Code | null
  /** A web address or a route. */
  adverLink?: string | null
  parentIds?: string | null
  parentName?: string | null
  specialtyId?: number | null
  roleCode?: Code | null
}

/** A first-level category, or an activity. */
export interface MenuEntry {
  id: number
  typeId: Code
  typeName: string
  picUrl?: string | null
  /** The picture for VIP shops, in place of `picUrl`. */
  firstTypeUrl?: string | null
}

export interface HomeNotice {
  id: number
  title: string
  linkUrl?: string | null
}

export interface PopUpAdvert {
  popupUrl: string
  linkUrl?: string | null
}

/** Where a tap on the advert leads. A link is as the backend gave it: the caller checks it. */
export function advertTarget(advert: Advert): string | undefined {
  const { productId, isPreSale, isNewUserProduct, adverLink, roleCode } = advert
  switch (Number(advert.adverType)) {
    case AdvertType.Goods:
      return buildRoute('/pages/goodsModule/goodsInfo', { id: productId, isPreSale, isNewUserProduct })
    case AdvertType.Link:
      return adverLink ? withScheme(adverLink.trim()) : undefined
    case AdvertType.Category:
      return buildRoute('/pages/activity/categoryProduct', { id: advert.parentIds, name: advert.parentName, roleCode })
    case AdvertType.Specialty:
      return buildRoute('/pages/activity/specialty', { id: advert.specialtyId, roleCode })
  }
}

/** Editors write "www.…" for a web page. */
function withScheme(link: string): string {
  return !isWebAddress(link) && /^www\./i.test(link) ? `https://${link}` : link
}

/** A `typeId` that contains this mark belongs to an activity; the rest of it is the activity's id. */
export const ACTIVITY_MARK = '9999'

export function activityIdOf({ typeId }: Pick<MenuEntry, 'typeId'>): string | undefined {
  const text = String(typeId)
  return text.includes(ACTIVITY_MARK) ? text.replace(ACTIVITY_MARK, '') : undefined
}
