import type { Roster } from '@/models/message/sessions'
import type { Invitation, Nim, NimEvent } from '@/platform/nim/provider'
import { effectScope, onScopeDispose, watch } from 'vue'
import { CallError } from '@/config/callError'
import { Listeners } from '@/models/common/listeners'
import { confirm, toast } from '@/platform/dialogs'
import { connectNim } from '@/platform/nim'
import { NimError } from '@/platform/nim/provider'
import { $storeAccess, store } from '@/store'
import { redirectToLogin } from './account/session'
import { logData } from './tracking/diagnostics'

export const hasNim = Boolean(connectNim)
export const NOT_AVAILABLE = '该聊天服务暂不可用'

const listeners = new Listeners<[NimEvent]>()
let connection: Promise<Nim> | undefined
let invitation: Invitation | undefined

/** The service of the older chat, connected as the user who is logged in. */
export function checkImStatus(): Promise<Nim> {
  const forget = () => connection = undefined
  if (!connectNim)
    return Promise.reject(new NimError(NOT_AVAILABLE))
  return connection ??= connectNim(store.tokenData?.token ?? '', take, forget).catch((error) => {
    forget()
    throw error
  })
}

/** Calls the service of the older chat. A failure is shown as `failureText`, and thrown as a `CallError` as with the backend. */
export function withNim<T>(work: (nim: Nim) => Promise<T>, failureText?: string): Promise<T> {
  return checkImStatus().then(work).catch((error) => {
    const { message } = failedNim(error)
    if (failureText)
      toast(hasNim ? failureText : NOT_AVAILABLE)
    throw new CallError({ errMsg: message })
  })
}

/** For a `catch`: hands back the service's failure and throws anything else on. */
export function failedNim(error: unknown): NimError {
  if (error instanceof NimError)
    return error
  throw error
}

/** Listens until the page closes. */
export function onNimEvent(listener: (event: NimEvent) => void) {
  onScopeDispose(listeners.add(listener))
}

/** The last invitation to a call. */
export const getChannelInfo = () => invitation

export async function offerBlocking(account: string) {
  if (await confirm('加入黑名单后将无法接收来自此用户的消息！', { title: '要将此用户加入黑名单吗？' }))
    await withNim(nim => nim.setBlocked(account, true), '拉黑失败，请稍后重试！')
}

/** Sends a guest to the login. */
export function needLogin(funcName: string): boolean {
  if (!store.tokenData) {
    logData('准备跳转到登陆页面了', { funcName, userInfo: store.userInfo, lastLoginDate: store.lastLoginDate })
    redirectToLogin()
  }
  return Boolean(store.tokenData)
}

function take(event: NimEvent) {
  if (event.event === 'invited')
    invitation = event.invitation
  if (event.event === 'roster')
    (Object.keys(event.roster) as (keyof Roster)[]).forEach(name => $storeAccess(name, event.roster[name]))
  listeners.tell(event)
}

// A connection ends with its user, not with the page that first needed it.
effectScope(true).run(() => watch(() => store.userInfo?.userCode, () => {
  connection?.then(nim => nim.close(), failedNim)
  connection = invitation = undefined
}, { flush: 'sync' }))
