/* eslint-disable app/late-navigation -- every page waits for the buyer whom the home page finds. */
import type { RoleSource } from '@/models/account/homeRole'
import { failedCall, orElse } from '@/config/callError'
import { isShop, Role, shopRole, teamRole } from '@/models/account/role'
import { isSet, sameCode } from '@/models/common/codes'
import { notice } from '@/platform/dialogs'
import { store } from '@/store'
import { logout } from '@/utils/account/logout'
import { buyerKey, exchangeCurrentRole, installPlaceholderShop, setUserRoleC, takeRole } from '@/utils/account/roles'
import { getUserShops, getUserTeams, redirectToLogin } from '@/utils/account/session'
import { openPage } from '@/utils/navigation'
import { logData } from '@/utils/tracking/diagnostics'

/** The page that switches goes on with the new role by itself. */
export const SILENT = true

/**
 * By source: makes that person, shop or enterprise the buyer. The earlier role is parked, and stays chosen when a call fails.
 * The other pages need a role meanwhile: a user without one gets a stand-in before the call.
 */
export const becomeBuyer: Record<RoleSource, () => unknown> = {
  keep() {},
  parked: () => exchangeCurrentRole(store.userRole!.code, SILENT),

  personal() {
    exchangeCurrentRole(Role.Personal, SILENT)
    setUserRoleC()
    const { userInfo } = store
    if (userInfo?.userCode && !userInfo.roleCode)
      openPage('/pages/login/role')
  },

  async shop() {
    // Who isn't known to have a shop sees the goods for shops also when the list can't be read.
    const onlyLooks = isShop(store.chooseRole) && !sameCode(store.userInfo?.roleCode, Role.Shop)
    if (!store.chooseRole)
      installPlaceholderShop('欢迎使用')
    const before = buyerKey()
    const [shop] = await getUserShops().catch(onlyLooks ? orElse([]) : tellExpired)
    // The user may have become another buyer on another page meanwhile.
    if (buyerKey() !== before)
      return
    if (shop)
      return takeRole(shopRole(shop, store.userInfo))
    exchangeCurrentRole(Role.Shop, SILENT)
    installPlaceholderShop('欢迎使用')
  },

  async enterprise() {
    if (!store.chooseRole)
      setUserRoleC()
    const [team] = await getUserTeams({ noTip: true }).catch(tellExpired)
    if (hasChosen())
      return
    if (team)
      await takeRole(teamRole(team))
    else
      refuse()
  },
}

/** The user may have picked a shop or an enterprise on another page, while the home page waited for the list. */
function hasChosen() {
  return isSet(store.chooseRole?.id)
}

function tellExpired(error: unknown): never {
  if (failedCall(error).isExpired)
    redirectToLogin()
  throw error
}

/** An enterprise buyer without an enterprise has to log in as somebody else. */
async function refuse() {
  const msg = '您没有该角色，请返回重新选择角色'
  const { userInfo, lastLoginDate } = store
  logData('准备跳转到登录页面了', { userInfo, funcName: 'getRoleFail', msg, lastLoginDate })
  await notice(msg, { title: '提示', confirmText: '确定' })
  await logout(false, '/pages/login/login')
}
