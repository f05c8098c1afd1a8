import type { TokenData } from '@/models/account/session'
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

  const user = await getUserInfo().catch(stayGuest)
  $storeAccess('loginRole', user.roleCode ?? Role.Personal)
  $storeAccess('autoLogin', true)
  connectChat('atLaunch')
  refreshAccount()
  getSubVersion(user.mobile)
}

/** A session without its user shows empty pages, and sells to a shop as to a person. */
function stayGuest(error: unknown): never {
  $storeAccess('tokenData', undefined)
  uni.$emit('roleChange')
  throw error
}
