import { $storeAccess, store } from '@/store'
import { ofPhone } from '@/store/stored'

/** Absent as long as nothing has asked for a connection. */
let loaded: typeof import('./connections') | undefined

/** Messaging is loaded only when somebody is logged in. */
async function connections() {
  return loaded ??= await import('./connections')
}

/** Connects IM and the assistant. A failure is borne: the assistant's screen shows it and tries again. */
export function connectChat(occasion: 'atLaunch' | 'inForeground' | 'restart') {
  connections().then(steps => steps[occasion]()).catch(error => console.warn('[chatStream] 连接失败', error))
}

/** Starts the assistant's chat and the messaging connection afresh for another role. */
export function resetChatSessionAndIm() {
  for (const texts of [ofPhone.chatId, ofPhone.deskState]) {
    texts('').remove()
    texts(`-${store.userInfo?.userCode}`).remove()
  }
  connectChat('restart')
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
