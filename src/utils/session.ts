import type { ChosenRole, ShopRecord } from '@/models/role'
import type { TokenData } from '@/models/session'
import { api } from '@/config/http.api'
import { sameCode } from '@/models/codes'
import { isShop, Role, shopRole } from '@/models/role'
import { $storeAccess, store } from '@/store'
import { resetChatSessionAndIm } from './im'
import { relaunch, replacePage } from './navigation'

/** Replaces the page by the login page, a moment later so that a message can be read. */
export function redirectToLogin() {
  setTimeout(() => replacePage('/pages/login/login'), 300)
}

/** Gives the session a new token. The personal role has no id to renew with. */
export async function tokenRenew(): Promise<string> {
  const { chooseRole, userInfo, tokenData } = store
  if (!chooseRole?.id || !userInfo?.mobile)
    throw new Error('请先登录')
  const { mobile } = userInfo
  const token = await api.tokenRenew<string>({ userName: mobile, restaurantCode: chooseRole.id, mobile, noTip: true })
  // After a logout or a shop switch the new token belongs to a session that is gone.
  if (tokenData?.token && store.tokenData?.token === tokenData.token)
    $storeAccess('tokenData', { ...store.tokenData, token })
  return token
}

/** The user's approved shops. */
export async function getUserShops(): Promise<ShopRecord[]> {
  return await api.getUserRestaurantList({ auditState: 8, page: 1, pageSize: 100, noTip: true }) ?? []
}

/** Makes a shop the chosen role, and switches the session to it when it is another one than before. */
export async function setStoreData(shop: ShopRecord) {
  const before = store.chooseRole
  const role = shopRole(shop, store.userInfo)
  const switched = Boolean(shop.restaurantCode) && !sameCode(shop.restaurantCode, before?.id)
  if (switched)
    await switchSession(shop.restaurantCode)
  installShop(switched ? role : keepChoices(role, before))
  if (switched) {
    resetChatSessionAndIm()
    relaunch('/pages/index/index')
  }
}

/** The backend's session of another shop; the role may only follow once this has succeeded. */
export async function switchSession(restaurantCode: string) {
  $storeAccess('tokenData', await api.switchRestaurant<TokenData>({ restaurantCode, mobile: store.userInfo?.mobile }))
}

/** Writes another chosen role; what belonged to the former one goes. */
export function installRole(role: ChosenRole) {
  if (!sameCode(role.id, store.chooseRole?.id))
    $storeAccess('BDmainUserInfo', undefined)
  $storeAccess('chooseRole', role)
}

/** Writes the chosen shop with what depends on it. */
export function installShop(role: ChosenRole) {
  installRole(role)
  $storeAccess('hideProductPrice', !role.id)
  addStaffName(role)
}

/** Rebuilds the chosen shop from the user's shop list. */
export async function refreshShopData() {
  const { chooseRole } = store
  if (!isShop(chooseRole) || !chooseRole?.id)
    return
  const shops = await getUserShops()
  const shop = shops.find(({ restaurantCode }) => sameCode(restaurantCode, chooseRole.id)) ?? shops[0]
  if (shop)
    await setStoreData(shop)
}

/** The same shop, read anew, keeps the address that the user chose and the adviser. */
function keepChoices(role: ChosenRole, before?: ChosenRole): ChosenRole {
  if (!before || !role.id || !sameCode(role.id, before.id))
    return role
  const { receiver, receiveTel, receiveAdress, regionCode, regionName, lat, lng, waiterName, bdTel, bdName } = before
  return { ...role, receiver, receiveTel, receiveAdress, regionCode, regionName, lat, lng, waiterName, bdTel, bdName }
}

/** The answer comes late: it writes only the name, and only while the same shop or enterprise is chosen. */
export async function addStaffName({ code, id }: ChosenRole) {
  const staff = await findStaff(code, id).catch(() => undefined)
  if (staff && sameCode(store.chooseRole?.id, id) && sameCode(store.chooseRole?.code, code))
    store.$uStore({ name: 'chooseRole.waiterName', value: staff.waiterName || staff.name })
}

interface Staff { waiterName?: string, name?: string }

/** The user's staff or member record in a shop or an enterprise. */
export async function findStaff(code: number, id: string | number): Promise<Staff | undefined> {
  const { mobile } = store.userInfo ?? {}
  if (!id)
    return undefined
  if (sameCode(code, 1))
    return api.govFindByTel({ govEnterId: id, tel: mobile })
  if (sameCode(code, 2))
    return api.findByResTel({ restaurantCode: id, phone: mobile })
}

/** Forgets everything that belongs to a user, so that the next one on this phone sees nothing of it. */
export function forgetUser() {
  for (const key of ['tokenData', 'userInfo', 'chooseRole', 'userRole', 'userRoleC', 'memberInfo', 'BDmainUserInfo', 'isDistributor', 'outStockIndex', 'curPickUpUserInfo', 'storage'] as const)
    $storeAccess(key, undefined)
  $storeAccess('loginRole', Role.Personal)
  $storeAccess('shopCount', 0)
  $storeAccess('unReadNum', 0)
  $storeAccess('autoLogin', false)
  $storeAccess('hideProductPrice', true)
}
