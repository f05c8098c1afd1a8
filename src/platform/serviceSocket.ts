import type { ServicePacket } from '@/models/help/serviceTalk'
import type { SocketPacket } from '@/models/message/adviserTalk'

/** Where a transport for the older customer service would plug in: it sets `sendMessage` and calls `messageCallback`. There is none. */
export const serviceSocket: {
  sendMessage?: (packet: SocketPacket) => void
  messageCallback?: (packet: ServicePacket) => void
} = {}
