import type { Socket } from './socket'
import type { IncomingPacket, SocketPacket } from '@/models/message/adviserTalk'
import { demoSocketUrl } from './demoLine'
import { inDemo } from './runtime'
import { openSocket } from './socket'

export interface AdviserChannel {
  /** Fails while the channel is down. */
  sendMessage: (packet: SocketPacket) => Promise<void>
  close: () => void
}

/** The channel reports `Pid.Ready` each time that it can be used, also the first. */
type OpenChannel = (token: () => string, messageCallback: (packet: IncomingPacket) => void) => AdviserChannel

const openDemoChannel: OpenChannel = (token, messageCallback) => {
  let socket: Socket
  let retry: ReturnType<typeof setTimeout> | undefined

  function connect() {
    socket = openSocket(demoSocketUrl('/demo/adviser'), {
      onOpen: () => socket.send(JSON.stringify({ token: token() })),
      onText: text => messageCallback(JSON.parse(text)),
      onEnd: () => retry = setTimeout(connect, 1000),
    })
  }

  connect()
  return {
    sendMessage: packet => socket.send(JSON.stringify(packet)),
    close() {
      clearTimeout(retry)
      socket.close()
    },
  }
}

/** The packet service of the adviser chat. Only the demo has one. */
export const openAdviserChannel = inDemo ? openDemoChannel : undefined
