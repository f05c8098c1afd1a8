import type { DeskState } from '@/models/chat/desk'
import { deskStateAfter } from '@/models/chat/desk'
import { AGENT_ID } from '@/models/chat/wire/contract'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { checkConnection, connect, disconnect, onPushMessage } from '../chatStream'
import { destroyGlobalIM, initGlobalIM } from './imGlobal'

// A queue moves on, and a talk with a person ends, also while the assistant's screen is closed.
onPushMessage((push) => {
  const stored = ofPhone.deskState(`-${store.userInfo?.userCode}`)
  const before = (stored.read() || 'robot') as DeskState
  const after = deskStateAfter(before, push)
  if (after !== before)
    stored.write(after)
})

export async function atLaunch() {
  await Promise.all([initGlobalIM(), connect({ appId: AGENT_ID, openId: store.userInfo?.userCode ?? '' })])
}

export async function inForeground() {
  await Promise.all([checkConnection({ appId: 'melko-customer-service', openId: store.userInfo?.userCode ?? '' }), initGlobalIM()])
}

export function stop() {
  disconnect()
  destroyGlobalIM()
}

/** Logs in again, because the log-in carries the chosen shop. */
export function restart() {
  stop()
  initGlobalIM()
}
