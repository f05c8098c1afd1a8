import type { ChatClient, ChatPush, ConnectParams, StateListener, TransportState, Unsubscribe } from '@/models/chat/wire/contract'
import { TRANSPORT_STATE } from '@/models/chat/wire/contract'
import { Listeners } from '@/models/common/listeners'
import { publish } from '../im/debugHandle'
import { IMChatClient } from './imChatClient'
import { SSEChatClient } from './sseChatClient'
import { getTransportType, setTransportType, switches } from './transportType'
import { WSChatClient } from './wsChatClient'

const CLIENTS = { sse: SSEChatClient, ws: WSChatClient, im: IMChatClient }

/** These listeners outlive a switch of the transport; push listeners belong to the client and end with it. */
const stateListeners = new Listeners<Parameters<StateListener>>()
let client: ChatClient | undefined
let unbridge: Unsubscribe | undefined

switches.add((closeOld) => {
  if (closeOld)
    disconnect()
  unbridge?.()
  client?.dispose?.()
  client = undefined
})

/** The client of the selected transport, built when it is first needed. */
export function getChatClient(): ChatClient {
  if (!client) {
    const built: ChatClient = client = new CLIENTS[getTransportType()]()
    unbridge = built.onStateChange?.(stateListeners.tell)
  }
  return client
}

export function getState(): TransportState {
  return client?.getState?.() ?? TRANSPORT_STATE.IDLE
}

export function onStateChange(listener: StateListener): Unsubscribe {
  const state = client?.getState?.()
  return stateListeners.add(listener, state && [state, state])
}

export function onPushMessage(listener: (push: ChatPush) => void): Unsubscribe {
  return getChatClient().onPushMessage?.(listener) ?? (() => {})
}

export async function connect(params: ConnectParams) {
  await getChatClient().connect?.(params)
}

export async function checkConnection(params: ConnectParams) {
  await getChatClient().checkConnection?.(params)
}

export function close() {
  client?.close()
}

/** Stops the answer because the user wants no more of it. */
export function stop() {
  if (client?.stop)
    client.stop()
  else
    close()
}

/** Leaves the answer to go on without the user, who may come back to it. */
export function leave() {
  if (client?.leave)
    client.leave()
  else
    close()
}

export function disconnect() {
  client?.disconnect()
}

if (import.meta.env.DEV) {
  publish('__chatStream', {
    getType: getTransportType,
    getState,
    setWs: () => setTransportType('ws'),
    setSse: () => setTransportType('sse'),
    setIm: () => setTransportType('im'),
    getClient: getChatClient,
    connect,
    disconnect,
    checkConnection,
  })
}
