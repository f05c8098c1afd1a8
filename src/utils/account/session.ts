import type { ChosenRole, ShopRecord, Staff, TeamRecord } from '@/models/account/role'
import type { TokenData } from '@/models/account/session'
import { CallError, ifEmpty, noneYet, orElse } from '@/config/callError'
import { forgetDoubts } from '@/config/doubts'
import { api } from '@/config/http.api'
import { http, SYSTEM_ERROR } from '@/config/http.interceptor'
import { refreshedRole } from '@/models/account/address'
import { isGovernment, isPersonal, isShop, shopRole } from '@/models/account/role'
import { sameCode } from '@/models/common/codes'
import { confirm, toast } from '@/platform/dialogs'
import { setIosMsgNum } from '@/platform/push'
import { $storeAccess, store } from '@/store'
import { phoneKeys, startState } from '@/store/state'
import { forgetStoredOfUser } from '@/store/stored'
import { resetChatSessionAndIm } from '@/utils/im'
import { awaitRoute, currentRoute, openPage, relaunch, replacePage } from '@/utils/navigation'
import { stopSupplierPromptReminder } from '@/utils/supplier/supplierPromptReminder'

/** The session whose end is no news to its user, by its token. */
let knownEnd: string | undefined
let isAsking = false

/** For whoever leaves a session, or hears of its end in another way. */
export const expectEnd = () => knownEnd = store.tokenData?.token

/** For whoever stays after all. */
export const expectNoEnd = () => knownEnd = undefined

/** Whether the user is being asked to log in again. */
export const isLoginOffered = () => isAsking

/** Tells the user once that their session is over, and offers the login. Returns whether they are being asked. */
export function offerLogin(): boolean {
  const { token } = store.tokenData ?? {}
  if (token && token !== knownEnd)
    askForLogin()
  return isAsking
}

/** What the user is filling in stays open below the login page. */
async function askForLogin() {
  expectEnd()
  isAsking = true
  await awaitRoute()
  const agrees = await confirm('登录已过期，请重新登录', { title: '提示', confirmText: '去登录' })
  isAsking = false
  if (agrees)
    openPage('/pages/login/login', { returns: 1 })
}

/** Replaces the page by the login page, a moment later so that a message can be read. One that is being filled in stays. */
export function redirectToLogin() {
  if (isAsking)
    return
  expectEnd()
  setTimeout(() => currentRoute() === 'pages/login/login' || replacePage('/pages/login/login'), 300)
}

/** Gives the session a new token. The personal role has no id to renew with. */
export async function tokenRenew(): Promise<string> {
  const { chooseRole, userInfo, tokenData } = store
  const { mobile } = userInfo ?? {}
  const token = chooseRole?.id && mobile && await ifEmpty(api.tokenRenew({ userName: mobile, restaurantCode: chooseRole.id, mobile, noTip: true }))
  if (!token || !store.tokenData?.token)
    throw new CallError({ statusCode: 401 })
  // If the shop was switched meanwhile, the new token belongs to a session that is gone.
  if (store.tokenData.token === tokenData?.token)
    $storeAccess('tokenData', { ...store.tokenData, token })
  return token
}

/** Files go past the request layer, and bring the session along by themselves. */
export const tokenHeader = () => ({ 'X-Access-Token': store.tokenData?.token ?? '' })

/** Renews the session for which a file was refused; false when that can't be done. */
export async function renewAfter(header: Record<string, string>): Promise<boolean> {
  return await http.renew({ url: '', method: 'POST', data: {}, header }) === 'done'
}

/** The user's approved shops. */
export async function getUserShops(): Promise<ShopRecord[]> {
  return await api.getUserRestaurantList({ auditState: 8, page: 1, pageSize: 100, noTip: true }).catch(noneYet) ?? []
}

/** The user's government-enterprise units. */
export async function getUserTeams(options: { noTip?: true } = {}): Promise<TeamRecord[]> {
  return await api.findByUserTel(options).catch(noneYet) ?? []
}

/** Makes a shop the chosen role, and switches the session if it is a different shop than before. */
export async function setStoreData(shop: ShopRecord) {
  const before = store.chooseRole
  const role = shopRole(shop, store.userInfo)
  const switched = Boolean(shop.restaurantCode) && !sameCode(shop.restaurantCode, before?.id)
  if (switched)
    await switchSession(shop.restaurantCode)
  installBuyer(switched ? role : refreshedRole(role, before))
  if (switched) {
    resetChatSessionAndIm()
    relaunch('/pages/index/index')
  }
}

/** Switches the backend's session to another shop; the role may be changed only after this has succeeded. */
export async function switchSession(restaurantCode: string | number) {
  $storeAccess('tokenData', withToken(await api.switchRestaurant({ restaurantCode, mobile: store.userInfo?.mobile })))
}

/** Without a token there is no session: a login that answers none has failed. */
export function withToken(answer: TokenData): TokenData {
  if (answer.token)
    return answer
  toast(SYSTEM_ERROR)
  throw new CallError({ errMsg: SYSTEM_ERROR })
}

/** Stores the chosen role, and removes what belonged to the former one. */
export function installRole(role: ChosenRole) {
  if (!sameCode(role.id, store.chooseRole?.id))
    $storeAccess('BDmainUserInfo', undefined)
  // The role of a shop or an enterprise is parked only while the user buys as a person.
  if (!isPersonal(role))
    $storeAccess('userRole', undefined)
  $storeAccess('chooseRole', role)
}

/** Writes the chosen shop or enterprise with what depends on it. */
export function installBuyer(role: ChosenRole) {
  installRole(role)
  $storeAccess('hideProductPrice', !isShop(role) || !role.id)
  addStaffName(role)
}

/** Updates the chosen shop from the user's shop list. If the list no longer has it, `orFirst` chooses the first shop. */
export async function refreshShopData({ orFirst = true } = {}) {
  const { chooseRole } = store
  if (!isShop(chooseRole) || !chooseRole?.id)
    return
  const shops = await getUserShops()
  const shop = shops.find(({ restaurantCode }) => sameCode(restaurantCode, chooseRole.id))
    ?? (orFirst ? shops[0] : undefined)
  // The user may have switched while the list was on its way.
  if (shop && sameCode(store.chooseRole?.id, chooseRole.id))
    await setStoreData(shop)
}

/** The answer comes late: it writes only the name, and only while the same shop or enterprise is chosen. */
async function addStaffName(role: ChosenRole) {
  const staff = await findStaff(role).catch(orElse())
  if (staff && sameCode(store.chooseRole?.id, role.id) && sameCode(store.chooseRole?.code, role.code))
    store.$uStore({ name: 'chooseRole.waiterName', value: staff.waiterName || staff.name })
}

/** The user's staff or member record in a shop or an enterprise. */
async function findStaff(role: ChosenRole): Promise<Staff | undefined> {
  const { mobile } = store.userInfo ?? {}
  if (!role.id)
    return undefined
  if (isGovernment(role))
    return api.govFindByTel({ govEnterId: role.id, tel: mobile })
  if (isShop(role))
    return api.findByResTel({ restaurantCode: role.id, phone: mobile })
}

/** Forgets everything that belongs to a user, so that the next one on this phone sees nothing of it. */
export function forgetUser() {
  http.abandonCalls()
  forgetDoubts()
  for (const [name, value] of Object.entries(startState({}))) {
    if (!phoneKeys.has(name))
      store.$uStore({ name, value })
  }
  forgetStoredOfUser()
  stopSupplierPromptReminder()
  setIosMsgNum(0)
}
