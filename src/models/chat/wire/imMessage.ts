import type { Json } from '../../common/json'
import { listOf, recordOf, textOf } from '../../common/json'
import { deskCard } from '../message'

export const ImType = {
  Text: 'TIMTextElem',
  Image: 'TIMImageElem',
  Audio: 'TIMSoundElem',
  File: 'TIMFileElem',
  Custom: 'TIMCustomElem',
  Stream: 'TIMStreamElem',
} as const

/** A message as the IM kit hands it over. */
export interface ImMessage {
  ID: string
  type: string
  payload: Json
  cloudCustomData?: string | Json
  conversationType: string
  from: string
  to: string
  flow: 'in' | 'out'
  /** When it was sent, in seconds by the service's clock. */
  time?: number
}

export interface ImPage {
  /** Oldest first. */
  messageList?: ImMessage[]
  /** Where the next older page starts. */
  nextReqMessageID?: string
  isCompleted?: boolean
}

export type StreamPayload = Json & { markdown?: string, chunks?: unknown[], isFinished: boolean, messageID: string }
export type DeskPayload = Json & { kind: string }

export type Decoded
  = | { source: 'text' | 'image', payload: string }
    | { source: 'imageList', payload: string[] }
    | { source: 'audio', payload: { url: string, duration: number, text: string } }
    | { source: 'stream', payload: StreamPayload }
    | { source: 'vchat', payload: Json }
    | { source: 'desk', payload: DeskPayload }

/** `age`: milliseconds since the message was sent. After a lost connection, the service delivers missed messages late. */
export type ImMessageEvent = Decoded & { message?: ImMessage, age?: number }

export function isFromPeer({ conversationType, from, to, flow }: ImMessage, peer: string, me: string): boolean {
  return conversationType === 'C2C' && from === peer && to === me && flow !== 'out'
}

/** The conversation that a message's custom data names. */
export function conversationOf(message?: ImMessage): string {
  const { customConversationId, conversationId, ConversationId } = recordOf(message?.cloudCustomData)
  return textOf(customConversationId, conversationId, ConversationId)
}

export function pictureOf({ payload }: ImMessage): string {
  return textOf(recordOf(listOf(payload.imageInfoArray)[0]).imageUrl)
}

export function isEnvelope(record: Json): boolean {
  return Boolean(record.type) && ['data', 'code', 'success'].some(member => member in record)
}

/** Undefined for a message that means nothing to the app. */
export function decodeMessage(message: ImMessage): Decoded | undefined {
  const { type, payload, ID } = message
  switch (type) {
    case ImType.Stream:
      return { source: 'stream', payload: { markdown: textOf(payload.markdown), isFinished: Boolean(payload.isStreamEnded), messageID: ID } }
    case ImType.Text:
      return { source: 'text', payload: textOf(payload.text) }
    case ImType.Image:
      return { source: 'image', payload: pictureOf(message) }
    case ImType.Audio:
      return { source: 'audio', payload: { url: textOf(payload.url), duration: Number(payload.duration ?? payload.second) || 0, text: textOf(payload.text) } }
    case ImType.Custom:
      return decodeCustom(textOf(payload.data), ID)
  }
}

/** Whether the message is a streamed answer, which is updated with ever longer texts. */
export function isGrowing(message: ImMessage): boolean {
  return decodeMessage(message)?.source === 'stream'
}

function decodeCustom(text: string, messageID: string): Decoded | undefined {
  const record = recordOf(text)
  if (record.type === 'ImageList' && Array.isArray(record.list))
    return { source: 'imageList', payload: record.list }
  if (record.vchat === 1)
    return { source: 'vchat', payload: record }
  if (isEnvelope(record))
    return { source: 'vchat', payload: { vchat: 1, kind: 'end', content: text } }
  if (record.customerServicePlugin !== 0)
    return undefined
  if (String(record.src) === '31')
    return { source: 'stream', payload: { chunks: listOf(record.chunks), isFinished: Number(record.isFinished) === 1, messageID } }
  const payload = decodeDesk(record)
  return payload && { source: 'desk', payload }
}

function decodeDesk(signal: Json): DeskPayload | undefined {
  const src = String(signal.src)
  const content = recordOf(signal.content)
  switch (src) {
    case '30':
      return { kind: 'markdown', content: textOf(signal.content) }
    case '35':
      return { kind: 'thinking', isThinking: Number(signal.thinkingStatus ?? 1) === 0 }
    case '15':
    case '29':
    case '32':
      return { kind: 'branches', src, ...branchesOf(signal, content) }
    case '9':
      return { kind: 'rating', menuContent: recordOf(signal.menuContent) }
    case '19':
    case '20':
      return { kind: 'sessionEnd', src }
    case '26':
      return { kind: 'seatStatus', status: textOf(content.content), waitingQueueLength: content.waitingQueueLength, command: textOf(content.command) }
    case '25':
      return { kind: 'botStatus', status: textOf(content.content) }
    case '37':
      return { kind: 'tip', content: textOf(signal.content) }
    case '45':
      return { ...signal, kind: 'transferConfirm' }
    case '12':
      return { kind: 'agentTyping', typing: true }
    case '21':
      return { kind: 'form', header: textOf(content.header), type: content.type, items: itemsOf(content.items), selected: content.selected }
    case '22':
    case '28':
      return { kind: 'card', ...deskCard({ ...content, src }) }
    case '23':
      return { kind: 'ratingSetting', content }
    case '33':
      return { kind: 'taskCollect', tip: textOf(content.tip), inputVariables: listOf(content.inputVariables) }
    case '36':
      return { kind: 'rateLimit' }
  }
}

function branchesOf({ subtype, items, taskInfo, optionType }: Json, content: Json) {
  return {
    subtype: textOf(subtype),
    header: textOf(content.header, content.title),
    tail: textOf(content.tail),
    items: itemsOf(content.items ?? items),
    taskInfo,
    optionType,
  }
}

function itemsOf(items: unknown) {
  return listOf(items).map(recordOf).map(({ content, desc }) => ({ content: textOf(content), desc: textOf(desc) }))
}
