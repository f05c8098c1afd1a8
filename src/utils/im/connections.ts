import { AGENT_ID } from '@/models/chat/wire/contract'
import { store } from '@/store'
import { checkConnection, connect, disconnect } from '../chatStream'
import { destroyGlobalIM, initGlobalIM } from './imGlobal'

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
