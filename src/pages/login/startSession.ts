import type { TokenData } from '@/models/session'
import { refreshAccount } from '@/lifecycle'
import { getDay } from '@/models/dates'
import { Role } from '@/models/role'
import { $storeAccess, store } from '@/store'
import { disConnectIm } from '@/utils/im'
import { forgetUser } from '@/utils/session'
import { getUserInfo } from '@/utils/user'
import { getSubVersion } from '@/utils/version'

/** Makes the answer of a login the app's session; by then nothing of another user or of a guest is left. */
export async function startSession(tokenData: TokenData) {
  if (store.tokenData?.userCode !== tokenData.userCode) {
    disConnectIm()
    forgetUser()
  }
  $storeAccess('tokenData', tokenData)
  $storeAccess('lastLoginDate', getDay(0))

  const user = await getUserInfo()
  $storeAccess('loginRole', user.roleCode ?? Role.Personal)
  $storeAccess('autoLogin', true)
  refreshAccount()
  getSubVersion(user.mobile)
}
