import type { TokenData, UserInfo } from '@/models/account/session'
import { refreshAccount } from '@/lifecycle'
import { Role } from '@/models/account/role'
import { getDay } from '@/models/common/dates'
import { $storeAccess, store } from '@/store'
import { forgetUser, withToken } from '@/utils/account/session'
import { getUserInfo } from '@/utils/account/user'
import { getSubVersion } from '@/utils/device/version'
import { connectChat, disConnectIm } from '@/utils/im'

/** Makes the answer of a login the app's session; by then nothing of another user or of a guest is left. */
export async function startSession(answer: TokenData) {
  const tokenData = withToken(answer)
  if (store.tokenData?.userCode !== tokenData.userCode) {
    disConnectIm()
    forgetUser()
  }
  $storeAccess('tokenData', tokenData)
  $storeAccess('lastLoginDate', getDay(0))

  const user = await getUserInfo().catch(knownUser)
  $storeAccess('loginRole', user.roleCode ?? Role.Personal)
  $storeAccess('autoLogin', true)
  connectChat('atLaunch')
  refreshAccount()
  getSubVersion(user.mobile)
}

/** Whoever logs in again is known still. Without its user, a session shows empty pages and sells to a shop as to a person: a new user stays a guest. */
function knownUser(error: unknown): UserInfo {
  if (store.userInfo?.userCode)
    return store.userInfo
  $storeAccess('tokenData', undefined)
  uni.$emit('roleChange')
  throw error
}
