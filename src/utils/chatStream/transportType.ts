import { Listeners } from '@/models/common/listeners'

export const TRANSPORT_SSE = 'sse'
export const TRANSPORT_WS = 'ws'
export const TRANSPORT_IM = 'im'

export type TransportType = typeof TRANSPORT_SSE | typeof TRANSPORT_WS | typeof TRANSPORT_IM

/** The choice has a file of its own, so that the app's start can make it without loading the transports. */
let selected: TransportType = TRANSPORT_SSE
export const switches = new Listeners<[closeOld: boolean]>()

export const getTransportType = () => selected

export function setTransportType(type: TransportType, closeOld = true) {
  if (![TRANSPORT_SSE, TRANSPORT_WS, TRANSPORT_IM].includes(type))
    return console.warn('[chatStream] 不支持的传输方式:', type)
  if (type === selected)
    return
  selected = type
  switches.tell(closeOld)
}
