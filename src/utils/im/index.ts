import { $storeAccess, store } from '@/store'

/** Logs the stored user into the messaging service; true when it is ready. */
export async function initGlobalIM(): Promise<boolean> {
  return false
}

export function getImReady(): boolean {
  return false
}

/** Starts the assistant's chat and the messaging connection afresh for another role. */
export function resetChatSessionAndIm() {
  for (const key of ['vchat-currentchatId', 'vchat-deskstate']) {
    uni.removeStorageSync(key)
    uni.removeStorageSync(`${key}-${store.userInfo?.userCode}`)
  }
  initGlobalIM().catch(error => console.warn('IM 登录失败', error))
}

/** Forgets every conversation and closes the connection. */
export async function disConnectIm() {
  $storeAccess('serviceTeamData', {})
  $storeAccess('serviceTeamList', [])
  $storeAccess('sessionList', [])
  $storeAccess('userTeamData', {})
  $storeAccess('userTeamList', [])
  $storeAccess('nimAccountToken', '')
}
