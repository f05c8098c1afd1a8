import type { RoleSource } from '@/models/account/homeRole'
import { failedCall } from '@/config/callError'
import { Role, shopRole, teamRole } from '@/models/account/role'
import { notice } from '@/platform/dialogs'
import { store } from '@/store'
import { logout } from '@/utils/account/logout'
import { exchangeCurrentRole, installPlaceholderShop, setUserRoleC, takeRole } from '@/utils/account/roles'
import { getUserShops, getUserTeams, redirectToLogin } from '@/utils/account/session'
import { openPage } from '@/utils/navigation'
import { logData } from '@/utils/tracking/diagnostics'

/** The page that switches goes on with the new role by itself. */
export const SILENT = true

/** By source: makes that person, shop or enterprise the buyer. The earlier role is parked, and stays chosen when a call fails. */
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
    const [shop] = await lookUp(getUserShops(), () => installPlaceholderShop('欢迎使用'))
    if (shop)
      return takeRole(shopRole(shop, store.userInfo))
    exchangeCurrentRole(Role.Shop, SILENT)
    installPlaceholderShop('欢迎使用')
  },

  async enterprise() {
    const [team] = await lookUp(getUserTeams({ noTip: true }), setUserRoleC)
    if (team)
      await takeRole(teamRole(team))
    else
      refuse()
  },
}

/** The other pages need a chosen role, also after a failure: a user without one gets `standIn`, until the home page asks again. */
async function lookUp<T>(list: Promise<T[]>, standIn: () => void): Promise<T[]> {
  try {
    return await list
  }
  catch (error) {
    if (failedCall(error).isExpired)
      redirectToLogin()
    if (!store.chooseRole)
      standIn()
    throw error
  }
}

/** An enterprise buyer without an enterprise has to log in as somebody else. */
async function refuse() {
  const msg = '您没有该角色，请返回重新选择角色'
  const { userInfo, lastLoginDate } = store
  logData('准备跳转到登录页面了', { userInfo, funcName: 'getRoleFail', msg, lastLoginDate })
  await notice(msg, { title: '提示', confirmText: '确定' })
  await logout(false, '/pages/login/login')
}
