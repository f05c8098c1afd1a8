import type { UserInfo } from '@/models/account/session'
import type { ImReadyReason } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import { Listeners } from '@/models/common/listeners'
import { store } from '@/store'
import { installImHandle } from './debugHandle'
import { activateSession } from './deskSignals'
import { getImUserSig } from './imSigApi'
import { setConversationId } from './sending'
import { timUtil, warn } from './timUtil'

type ReadyListener = (ready: boolean, reason?: ImReadyReason) => void

const readyListeners = new Listeners<Parameters<ReadyListener>>()
const messageListeners = new Listeners<[ImMessageEvent]>()
let lastError: ImReadyReason | undefined
/** The user whose log-in is under way or done; `destroyGlobalIM` resets it. */
let session: { userCode: string, starting?: Promise<boolean> } | undefined

export const getImReady = () => timUtil.ready
export const getImLastError = () => lastError
export const onImMessage = (listener: (event: ImMessageEvent) => void) => messageListeners.add(listener)
export const onImReadyChange = (listener: ReadyListener) => readyListeners.add(listener, [timUtil.ready])

timUtil.setHandlers({ onMessage: messageListeners.tell, onReadyChange: report, onUserSigExpired: initGlobalIM })

/** Logs the stored user in, unless that is done or under way; true when IM is ready. It never fails. */
export async function initGlobalIM(): Promise<boolean> {
  const user = store.tokenData?.token ? store.userInfo : undefined
  if (session && session.userCode !== user?.userCode)
    destroyGlobalIM()
  if (timUtil.ready || !user?.userCode)
    return timUtil.ready
  const mine = session ??= { userCode: user.userCode }
  mine.starting ??= logIn(user, () => session === mine).finally(() => mine.starting = undefined)
  return mine.starting
}

async function logIn(user: UserInfo, isWanted: () => boolean): Promise<boolean> {
  try {
    const signature = await getImUserSig(user)
    const nickName = signature.nickName || user.nickname || user.realname || user.username || user.userCode!
    if (isWanted())
      await timUtil.init({ ...signature, nickName, avatar: signature.avatar || user.headImg || '' })
    return isWanted()
  }
  catch (error) {
    warn('初始化失败')(error)
    if (isWanted())
      report(false)
    return false
  }
}

export function destroyGlobalIM() {
  session = undefined
  timUtil.destroy()
  setConversationId()
  report(false)
}

/** True as soon as IM is ready; false when it isn't in time. */
export function waitImReady(timeout = 10_000): Promise<boolean> {
  if (timUtil.ready)
    return Promise.resolve(true)
  return new Promise((resolve) => {
    const timer = setTimeout(settle, timeout, false)
    const stopListening = readyListeners.add(ready => ready && settle(true))
    function settle(ready: boolean) {
      clearTimeout(timer)
      stopListening()
      resolve(ready)
    }
    initGlobalIM().then(settle)
  })
}

function report(ready: boolean, reason?: ImReadyReason) {
  lastError = ready ? undefined : reason ?? lastError
  if (ready && timUtil.getChatMode() === 'desk')
    activateSession().catch(warn('登录后激活会话失败（不阻断）'))
  readyListeners.tell(ready, reason)
}

if (import.meta.env.DEV)
  installImHandle(messageListeners.tell, getImLastError)
