import type { UserInfo } from '@/models/account/session'
import { reportBug } from '@/config/callError'
import { api } from '@/config/http.api'
import { registrationId } from '@/platform/push'
import { $storeAccess, store } from '@/store'
import { ofPhone } from '@/store/stored'
import { logData } from '@/utils/tracking/diagnostics'
import { redirectToLogin } from './session'

/** The token, empty when nobody is logged in; the user is then sent to the login page unless the check is silent. */
export function isLogin(silent = false): string {
  const token = store.tokenData?.token ?? ''
  if (!token && !silent) {
    logData('准备跳转到登陆页面了', { userInfo: store.userInfo, funcName: 'userjs-isLogin-onLoad', lastLoginDate: store.lastLoginDate })
    redirectToLogin()
  }
  return token
}

/** Reads the user record anew. */
export async function getUserInfo(): Promise<UserInfo> {
  const user = await api.personInfo() ?? {}
  $storeAccess('userInfo', user)
  if (user.id)
    updateUserPushRegId(user)
  return user
}

/** Learns the device's id at the push service and tells the backend. */
export async function getRegistrationID() {
  const id = await registrationId()
  if (!id)
    return
  ofPhone.pushRegistration.write(id)
  await api.AddPushUser({ registrationId: id })
}

/** Reports the device's push registration at most once a day and user. */
export async function updateUserPushRegId(user: UserInfo) {
  const registrationId = ofPhone.pushRegistration.read()
  const today = new Date()
  const reported = ofPhone.pushReported([user.userCode, today.getFullYear(), today.getMonth(), today.getDate()].join('_'))
  if (!registrationId || reported.read())
    return
  try {
    const { userCode, mobile } = user
    reported.write(await api.editPushUser({ registrationId, userCode, mobile, userTag: store.loginRole, noTip: true }))
  }
  catch (error) {
    reportBug(error)
  }
}

/** The region whose goods are sold, as "province,city". */
export function getSaleCity(): string {
  const location = ofPhone.location.read()
  const { province, city } = location && (store.userInfo?.roleCode ?? 3) !== 2 ? location : { province: '贵州省', city: '贵阳市' }
  return `${province},${city}`
}

/** The pick-up storages near a position. */
export function getStoreList({ lat, lng }: { lat: number | '', lng: number | '' }) {
  return api.appGetStorage({ myLat: lat, myLng: lng })
}
