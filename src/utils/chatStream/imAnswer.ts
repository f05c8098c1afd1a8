import type { ChatRequest } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import type { Json } from '@/models/common/json'
import { completion, piece } from '@/models/chat/wire/contract'
import { piecesOf } from '@/models/chat/wire/frames'
import { conversationOf } from '@/models/chat/wire/imMessage'
import { growingOf, isUnshownAnswer, isVchatEnd } from '@/models/chat/wire/imPush'
import { textOf } from '@/models/common/json'
import { Pending } from './pending'

/** A request over IM, whose answer may come in any of the service's kinds of message. */
export class ImAnswer extends Pending {
  conversationId = this.request.conversationId ?? ''
  /** The ids of the messages that have streamed the answer. */
  readonly streamIds = new Set<string>()
  readonly startedAt = Date.now()
  /** The question has gone out: there may be an answer. */
  isSent = false
  /** Nothing of the answer is shown. */
  isUnwanted = false
  private streamed = ''

  constructor(request: ChatRequest, private readonly isDoubtful = false) {
    super(request)
  }

  /** Another answer may stream at the same time, or the message may have been sent before the request. The service gives times in whole seconds, hence the tolerance. */
  mayTake(event: ImMessageEvent): boolean {
    const growing = growingOf(event)
    const isOtherStream = growing && this.streamIds.size > 0 && !this.streamIds.has(growing.id) && !(this.live && growing.text.startsWith(this.streamed))
    const isOlder = Number(event.age) > Date.now() - this.startedAt + 2000
    return !this.hasEnded && !isOtherStream && !isOlder
  }

  /** False when the message is not, or not only, an answer to this request. */
  take(event: ImMessageEvent): boolean {
    const growing = growingOf(event)
    const named = conversationOf(event.message)
    if (growing) {
      this.streamIds.add(growing.id)
      this.growTo(growing.text)
      if (growing.isFinished)
        this.finish(growing.text, named)
      return true
    }
    if (event.source === 'vchat') {
      this.takePayload(event.payload)
      return true
    }
    const isSessionEnd = event.source === 'desk' && event.payload.kind === 'sessionEnd'
    if (isSessionEnd || (isUnshownAnswer(event) && !this.hasBegun))
      this.finish('')
    const isMarkdown = event.source === 'desk' && event.payload.kind === 'markdown'
    const text = textOf(isMarkdown && event.payload.content, event.source === 'text' && event.payload)
    if (text || isMarkdown) {
      this.deliver(piecesOf('content', text, {}))
      this.finish(text, named)
    }
    return isMarkdown || event.source === 'text'
  }

  private takePayload(payload: Json) {
    const { kind, content, message } = payload
    const text = textOf(content, message)
    if (kind === 'meta') {
      this.conversationId ||= textOf(payload.conversationId)
    }
    else if (kind === 'error') {
      this.fail(textOf(message, content, 'IM 服务端错误'))
    }
    else if (isVchatEnd(payload)) {
      // The stream's last updates may have been lost with the connection.
      if (this.streamed && text.startsWith(this.streamed))
        this.growTo(text)
      this.finish(text, this.conversationId || textOf(payload.conversationId))
    }
    else if (kind === 'reasoning') {
      this.deliver(piecesOf('reasoning', textOf(content, payload.reasoning, message), payload))
    }
    else if (kind === 'chunk' || kind === 'content' || kind === 'delta') {
      this.deliver(piecesOf('content', text, payload))
    }
    else {
      this.deliver([piece(textOf(kind, 'content'), textOf(content), payload)])
    }
  }

  private growTo(text: string) {
    const fresh = text.slice(this.streamed.length)
    this.streamed += fresh
    this.deliver(piecesOf('content', fresh, {}))
  }

  private finish(content: string, named = '') {
    const conversationId = named || this.conversationId
    this.complete(completion(content, { conversationId, isLate: this.isDoubtful, data: { ...completion(content), conversationId } }))
  }
}
