import { onPhone } from '@/platform/runtime'
import { $storeAccess, store } from '@/store'
// #ifdef APP-PLUS
import * as bundled from './connections'
// #endif

/** Absent as long as nothing has asked for a connection. */
let loaded: typeof bundled | undefined

/** What the app's frame needs of messaging. The browser loads the rest when somebody is logged in. */
export async function connections() {
  // #ifdef APP-PLUS
  if (onPhone)
    return loaded = bundled
  // #endif
  // #ifndef APP-PLUS
  return loaded ??= await import('./connections')
  // #endif
}

/** Starts the assistant's chat and the messaging connection afresh for another role. */
export function resetChatSessionAndIm() {
  for (const key of ['vchat-currentchatId', 'vchat-deskstate']) {
    uni.removeStorageSync(key)
    uni.removeStorageSync(`${key}-${store.userInfo?.userCode}`)
  }
  connections().then(({ restart }) => restart(), error => console.warn('IM 登录失败', error))
}

/** Forgets every conversation and closes the connection. */
export async function disConnectIm() {
  $storeAccess('serviceTeamData', {})
  $storeAccess('serviceTeamList', [])
  $storeAccess('sessionList', [])
  $storeAccess('userTeamData', {})
  $storeAccess('userTeamList', [])
  $storeAccess('nimAccountToken', '')
  loaded?.stop()
  $storeAccess('imUnreadCount', 0)
}
