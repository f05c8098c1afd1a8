import type { Fen } from '../common/money'
import type { SocketPacket, TalkRecord } from '../message/adviserTalk'
import { last } from '../common/lists'
import { readJson } from '../common/texts'

export const Pid = { Ready: 1, Open: 30, Message: 31, Read: 34, History: 37 } as const
export const ServiceType = { Text: 1, Picture: 3, Goods: 7 } as const

export interface ServiceMessage {
  talkId: number
  serNO?: number | null
  type: number
  /** A text, the path of a picture, or a `GoodsCard` as JSON text. */
  content: string
  time: number
  fromUserCode: string
  customerIcon?: string | null
}

export interface GoodsCard {
  id: number
  picUrl?: string | null
  productName?: string | null
  floorPrcie?: Fen
  normWeChartVo?: unknown[] | null
  priceUnitName?: string | null
}

export type ServicePacket
  = | { pid: typeof Pid.Ready }
    | { pid: typeof Pid.Open, data: TalkRecord }
    | { pid: typeof Pid.Message, data: ServiceMessage }
    | { pid: typeof Pid.Read, data: { fromUserCode: string, time: number } }
    | { pid: typeof Pid.History, data: { result?: { data: string }[] | null } }

/** A visitor's talk with the older customer service. */
export interface ServiceTalk {
  visitor: { visitorIcon?: string | null, visitorName?: string | null, visitorCode?: string | null }
  /** Set once the talk is open. */
  chatObj?: TalkRecord
  /** The messages of this visit, the newest first. The page shows a notice between them and the history. */
  arrived: ServiceMessage[]
  history: ServiceMessage[]
  /** The service has read up to this time. */
  lastReadTime: number
}

export function startSession({ visitor }: ServiceTalk): SocketPacket[] {
  return [{ pid: Pid.Open, data: visitor }]
}

export function askOlder({ chatObj, history }: ServiceTalk): SocketPacket[] {
  return chatObj ? [{ pid: Pid.History, data: { talkId: chatObj.talkId, lastSerNO: last(history)?.serNO } }] : []
}

/** Takes a packet into the talk, and returns the packets to send in answer. */
export function takePacket(talk: ServiceTalk, packet: ServicePacket, now: number): SocketPacket[] {
  const setRead = () => ({ pid: Pid.Read, data: { talkId: talk.chatObj?.talkId, time: now - now % 1000 } })
  const isOfService = ({ fromUserCode }: { fromUserCode: string }) => fromUserCode !== talk.chatObj?.visitorCode

  switch (packet.pid) {
    case Pid.Ready:
      return startSession(talk)
    case Pid.Open:
      talk.chatObj = packet.data
      talk.lastReadTime = (packet.data.customerLastReadTime ?? 0) * 1000
      return [...askOlder(talk), setRead()]
    case Pid.Message:
      if (packet.data.talkId !== talk.chatObj?.talkId)
        return []
      talk.arrived.unshift(packet.data)
      return isOfService(packet.data) ? [setRead()] : []
    case Pid.Read:
      if (isOfService(packet.data))
        talk.lastReadTime = packet.data.time
      return []
    case Pid.History:
      talk.history.push(...(packet.data.result ?? []).flatMap(({ data }) => readJson<ServiceMessage>(data) ?? []))
      return []
    default:
      return []
  }
}

export function isRead({ lastReadTime }: ServiceTalk, time = 0): boolean {
  return lastReadTime > 0 && lastReadTime >= time
}
