import type { Fen } from '../common/money'
import { readJson } from '../common/texts'

export const Pid = { Ready: 1, Open: 60, Message: 64, Read: 65, History: 66 } as const
export const TalkType = { Text: 1, Picture: 2, Purchase: 3 } as const

export interface TalkRecord {
  talkId: number
  visitorCode: string
  /** In seconds. */
  customerLastReadTime?: number | null
}

export interface TalkMessage {
  talkId: number
  type: number
  time: number
  /** A text, the path of a picture, or a `PurchaseCard` as JSON text. */
  content: string
  fromUserCode: string
}

/** A message with its serial number in the talk. */
export interface TalkEntry extends TalkMessage {
  serNO: number
}

export interface PurchaseCard {
  orderCode?: string
  title?: string
  desc?: string
  price?: Fen
  remark?: string
}

export interface SocketPacket {
  pid: number
  data: object
}

export type IncomingPacket
  = | { pid: typeof Pid.Ready }
    | { pid: typeof Pid.Open, data: TalkRecord }
    | { pid: typeof Pid.Message, serNO: number, data: TalkMessage }
    | { pid: typeof Pid.Read, data: { fromUserCode: string, time: number } }
    | { pid: typeof Pid.History, data: { result?: { serNO: number, data: string }[] | null } }

/** A message of the history; none when it can't be read. */
export function storedEntry({ serNO, data }: { serNO: number, data: string }): TalkEntry[] {
  const message = readJson<TalkMessage>(data)
  return message ? [{ ...message, serNO }] : []
}

/** Each message once, the newest first. */
export function mergedTalk(held: TalkEntry[], arrived: TalkEntry[]): TalkEntry[] {
  const bySerial = new Map([...held, ...arrived].map(entry => [entry.serNO, entry]))
  return [...bySerial.values()].sort((a, b) => b.serNO - a.serNO)
}

export function followsPause({ time }: TalkMessage, before?: TalkMessage): boolean {
  return !before || time - before.time > 120_000
}
