import type { WebSocket } from 'ws'
import type { ImMessage } from '../../../src/models/chat/wire/imMessage'
import type { Json } from '../../../src/models/common/json'
import type { DemoFrame } from '../../../src/platform/im/demoKit'
import type { World } from '../../world'
import { randomUUID } from 'node:crypto'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { Refusal } from '../../answer'
import { part } from '../../part'

export const DESK = '@customer_service_account'

/** What the IM service keeps for one account. */
export class Mailbox {
  readonly userSig = randomUUID()
  /** The messages of all conversations, oldest first. */
  readonly messages: ImMessage[] = []
  /** The payloads that the user has signalled to the desk. */
  readonly signals: Json[] = []
  socket?: WebSocket
  /** The host name under which the app has reached the demo. */
  host?: string
  desk: 'bot' | 'queue' | 'seat' = 'bot'
  /** The conversation of the user's last message. */
  conversationId = ''
  private unread = 0
  private markedAt = 0
  /** What came while the user was offline. */
  private missed: ImMessage[] = []

  constructor(readonly userCode: string) {}

  /** Logs the device in, and any other device out. */
  logIn(socket: WebSocket) {
    if (this.socket !== socket)
      this.kick('multipleDevice')
    this.socket = socket
    if (this.missed.length)
      this.emit({ event: 'received', messages: this.missed.splice(0) })
    this.count(this.unread)
  }

  kick(type: string) {
    this.emit({ event: 'kicked', type })
    this.socket = undefined
  }

  /** Like the real service, refuses this more than once a second. */
  markRead() {
    if (Date.now() - this.markedAt < 1000)
      throw new Refusal('操作过于频繁')
    this.markedAt = Date.now()
    this.count(0)
  }

  count(unread: number) {
    this.emit({ event: 'unread', count: this.unread = unread })
  }

  keep(flow: ImMessage['flow'], type: string, payload: Json, cloudCustomData: string): ImMessage {
    const [from, to] = flow === 'in' ? [DESK, this.userCode] : [this.userCode, DESK]
    const message = { ID: randomUUID(), conversationType: 'C2C', flow, from, to, type, payload, cloudCustomData, time: Math.floor(Date.now() / 1000) }
    this.messages.push(message)
    return message
  }

  /** Sends the user a message from the desk. */
  deliver(type: string, payload: Json, custom: Json = {}): ImMessage {
    const message = this.keep('in', type, payload, JSON.stringify({ conversationId: this.conversationId, ...custom }))
    this.count(this.unread + 1)
    if (!this.emit({ event: 'received', messages: [message] }))
      this.missed.push(message)
    return message
  }

  deliverCustom(record: Json, custom?: Json): ImMessage {
    return this.deliver(ImType.Custom, { data: JSON.stringify(record) }, custom)
  }

  modify(message: ImMessage, payload: Json) {
    message.payload = payload
    this.emit({ event: 'modified', messages: [message] })
  }

  private emit(frame: DemoFrame): boolean {
    const isOnline = this.socket?.readyState === 1
    if (isOnline)
      this.socket!.send(JSON.stringify(frame))
    return isOnline
  }
}

const mailboxes = part(() => new Map<string, Mailbox>())

export function mailboxOf(world: World, userCode: string): Mailbox {
  const all = mailboxes(world)
  if (!all.has(userCode))
    all.set(userCode, new Mailbox(userCode))
  return all.get(userCode)!
}
