import type { ChosenRole } from '../account/role'
import type { Product } from './product'
import { isPersonal, Role } from '../account/role'

type Id = number | string

/** A tab of the home page, or a first-level menu of personal users. */
export interface HomeTab {
  id: Id
  navigationName: string
  navigationLabel?: string | null
  /** 1: the shop's coupons stand before the goods. */
  isShowCoupons?: number | null
  /** Only for the tiles above the feed: the title as a picture, and some of the goods. */
  noNavigationUrl?: string | null
  productList?: { id: number, picUrl?: string | null }[] | null
}

/** A third-level category below a menu. */
export interface HomeType {
  id: Id
  typeName: string
  isShowCoupons?: number | null
}

/** The ids under which the backend keeps the goods of two lists; absent where a buyer has no such list. */
export interface GoodsTabs {
  frequentlyPurchaseId?: Id | null
  collectionnavigationId?: Id | null
}

export const ALL_TYPES: HomeType = { id: 'all', typeName: '全部' }

/** What the home page asks goods for; only personal users pick a category below the tab. */
export function feedSearch(tabId: Id, typeId: Id, saleCity: string, role?: ChosenRole) {
  return {
    navigationId: tabId,
    ...(isPersonal(role) && typeId !== ALL_TYPES.id && { typeId }),
    relationCode: role?.id ?? null,
    roleCode: role?.code ?? Role.Personal,
    restaurantType: role?.restaurantType ?? null,
    saleCity,
  }
}

/** What is often bought is listed norm by norm; records that name nothing are left out. */
export function feedGoods(records: Product[], often: boolean): Product[] {
  return records.filter(({ id, productNormId }) => often ? productNormId : id)
}
