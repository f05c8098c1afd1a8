import type { ChatPush } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import type { Json } from '@/models/common/json'
import { tellsOfPerson } from '@/models/chat/desk'
import { completion, piece } from '@/models/chat/wire/contract'
import { piecesOf } from '@/models/chat/wire/frames'
import { growingOf, isVchatEnd } from '@/models/chat/wire/imPush'
import { textOf } from '@/models/common/json'
import { Pending } from './pending'

/**
 * What becomes of the answer:
 * - awaited: it goes to the request.
 * - left: the user has gone elsewhere, so it is pushed.
 * - stopped: the user doesn't want it, so it is dropped.
 * - overdue: it hardly comes any more. If it does, it is pushed.
 */
type State = 'awaited' | 'left' | 'stopped' | 'overdue'

/** A question over IM, whose answer may come in any of the service's kinds of message. */
export class ImQuestion extends Pending {
  state: State = 'awaited'
  conversationId = this.request.conversationId ?? ''
  readonly askedAt = Date.now()
  /** The message that streams the answer, once that has begun. Some have no id. */
  streamId?: string
  /** The answer can't be told from that to another question. */
  isDoubtful = false
  hasEnded = false
  private streamed = ''

  /** The user no longer waits for the answer, which may still come. */
  giveUp(state: 'left' | 'stopped') {
    if (this.state === 'awaited')
      this.state = state
    this.abandon()
  }

  /** An answer that hasn't begun by now hardly comes any more. */
  expire() {
    if (this.streamId === undefined)
      this.state = 'overdue'
  }

  /** Whether a message of no known stream may belong to the answer. */
  mayTake(event: ImMessageEvent, push: ChatPush): boolean {
    // The service gives times in whole seconds, hence the tolerance.
    if (Number(event.age) > Date.now() - this.askedAt + 2000)
      return false
    const isWhole = !growingOf(event)
    const goesOn = push.content.startsWith(this.streamed)
    if (this.state === 'awaited')
      return isWhole || goesOn
    // A human agent's message answers nothing that the user has given up, nor does one that announces them.
    if (tellsOfPerson(push))
      return false
    // A stream that was cut ends with one message that has the whole text.
    return this.streamId === undefined || (isWhole && goesOn)
  }

  /** Returns whether the screen needs the message, too. */
  take(event: ImMessageEvent, { conversationId: named, content }: ChatPush): boolean {
    const growing = growingOf(event)
    if (growing) {
      this.streamId = growing.id
      this.growTo(growing.text)
      if (growing.isFinished)
        this.finish(growing.text, named)
    }
    else if (event.source === 'vchat') {
      this.takePayload(event.payload)
    }
    else if (event.source === 'desk' && event.payload.kind !== 'markdown') {
      // Choices and the like may come beside a streamed answer.
      if (this.streamId === undefined || event.payload.kind === 'sessionEnd')
        this.finish('')
      return true
    }
    else {
      this.deliver(piecesOf('content', content, {}))
      this.finish(content, named)
    }
    return false
  }

  private takePayload(payload: Json) {
    const { kind, content, message } = payload
    const text = textOf(content, message)
    if (kind === 'meta') {
      this.conversationId ||= textOf(payload.conversationId)
    }
    else if (kind === 'error') {
      this.hasEnded = true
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
    this.hasEnded = true
    this.complete(completion(content, { conversationId, isLate: this.isDoubtful, data: { ...completion(content), conversationId } }))
  }
}
