import type { Json } from '../../common/json'
import type { ChatPush } from './contract'
import type { DeskPayload, ImMessageEvent } from './imMessage'
import { recordOf, textOf } from '../../common/json'
import { conversationOf } from './imMessage'

/** A streamed answer, which arrives as ever longer texts. */
export interface Growing {
  id: string
  text: string
  isFinished: boolean
}

export function growingOf({ source, payload }: ImMessageEvent): Growing | undefined {
  if (source === 'stream')
    return { id: payload.messageID, text: payload.markdown || joined(payload.chunks), isFinished: payload.isFinished }
  if (source !== 'vchat' || ['meta', 'error'].includes(textOf(payload.kind)) || !(payload.kind === 'stream' || payload.chunks))
    return undefined
  const text = payload.chunks ? joined(payload.chunks) : textOf(payload.content, payload.message)
  return { id: textOf(payload.messageID), text, isFinished: payload.isFinished === 1 || payload.isFinished === true || payload.isEnd === 1 }
}

function joined(chunks: unknown): string {
  return Array.isArray(chunks) ? chunks.join('') : textOf(chunks)
}

export function isVchatEnd({ kind, isEnd, isFinished }: Json): boolean {
  return kind === 'end' || kind === 'done' || isEnd === 1 || isFinished === 1
}

const LATE = 10_000

/** The desk's answers that the assistant has no card for. */
const UNSHOWN = ['branches', 'form', 'transferConfirm', 'taskCollect', 'rateLimit']

/** Whether a message may answer a question, wholly or in part. */
export function isAnswer({ source, payload }: ImMessageEvent): boolean {
  return source === 'desk'
    ? ['markdown', 'sessionEnd', ...UNSHOWN].includes(payload.kind)
    : source === 'stream' || source === 'vchat' || (source === 'text' && payload !== '')
}

/** An IM message for which no request waits. */
export function pushOf(event: ImMessageEvent): ChatPush {
  const custom = recordOf(event.message?.cloudCustomData)
  const origin = { id: event.message?.ID, isLate: Number(event.age) > LATE, conversationId: conversationOf(event.message) }
  const sender = { ...origin, role: textOf(custom.role), messageType: textOf(custom.messageType) }
  const growing = growingOf(event)
  if (growing)
    return { ...sender, type: 'stream', content: growing.text, data: { messageID: growing.id, isFinished: growing.isFinished } }

  switch (event.source) {
    case 'vchat': {
      const { kind, content, message, conversationId, sessionId } = event.payload
      const type = !kind || kind === 'end' || kind === 'done' ? 'content' : textOf(kind)
      return {
        ...sender,
        type,
        content: textOf(content, message),
        data: event.payload,
        conversationId: textOf(conversationId, sender.conversationId, sessionId),
      }
    }
    case 'desk':
      return deskPush(event.payload, origin, sender)
    case 'audio':
      return { ...sender, type: 'audio', content: event.payload.url, data: { ...event.payload, text: textOf(custom.text, event.payload.text) } }
    case 'imageList':
      return { ...sender, type: 'imageList', content: event.payload.join(','), data: {} }
    default:
      return { ...sender, type: event.source === 'image' ? 'image' : 'content', content: textOf(event.payload), data: {} }
  }
}

type Origin = Omit<ChatPush, 'type' | 'content' | 'data'>

function deskPush(payload: DeskPayload, origin: Origin, sender: Origin): ChatPush {
  const content = typeof payload.content === 'string' && !UNSHOWN.includes(payload.kind) ? payload.content : ''
  if (payload.kind === 'markdown')
    return { ...sender, type: 'content', content, data: payload }
  if (payload.kind === 'rating')
    return { ...sender, type: 'rating', content: textOf(recordOf(payload.menuContent).head), data: recordOf(payload.menuContent) }
  return { ...origin, type: payload.kind, content, data: payload, conversationId: payload.kind === 'card' ? origin.conversationId : '' }
}
