import type { ChatClient, ChatPush, ChatRequest, ImReadyReason, Unsubscribe } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import { completion, deskContext, REPLACED, TRANSPORT_STATE, vchatPayload } from '@/models/chat/wire/contract'
import { conversationOf } from '@/models/chat/wire/imMessage'
import { growingOf, isVchatEnd, pushOf } from '@/models/chat/wire/imPush'
import { textOf } from '@/models/common/json'
import { activateSession } from '../im/deskSignals'
import { initGlobalIM, onImMessage, onImReadyChange, waitImReady } from '../im/imGlobal'
import { sendAudio, sendCustom, sendImage, sendText, setConversationId } from '../im/sending'
import { timUtil, warn } from '../im/timUtil'
import { ImAnswer } from './imAnswer'
import { StatefulClient } from './statefulClient'

/** A question that the user has given up isn't answered any more after this time. */
const ANSWERED_WITHIN = 5 * 60_000
/** How soon another answer must follow one that may have been the awaited one. */
const PATIENCE = 8000

/** Uses the app's IM connection. Only the newest request waits for an answer. */
export class IMChatClient extends StatefulClient implements ChatClient {
  readonly carries = { audio: true, fileList: true }
  private pending?: ImAnswer
  /** Questions that the user has stopped, left or replaced, oldest first. No message tells which question it answers: they are taken to be answered in the order of asking. */
  private givenUp: ImAnswer[] = []
  private patience?: ReturnType<typeof setTimeout>
  private bridge?: Unsubscribe[]
  private lastError: ImReadyReason | null = null
  /** The conversations of all requests so far: an answer in one of them doesn't belong to another. */
  private readonly asked = new Set<string>()
  /** Streams that are over for the app, though the service may update them still. */
  private readonly endedStreams = new Set<string>()
  /** The texts of growing streams: the last update may come without one. */
  private readonly streaming = new Map<string, string>()
  /** The texts of the last streamed answers, which the service repeats as one message for the history. Two may have come at the same time. */
  private lastStreamed: string[] = []

  getImErrorInfo = () => this.lastError

  sendMessage(request: ChatRequest) {
    this.listen()
    this.giveUp(true)?.fail(REPLACED)
    this.givenUp.forEach(former => former.giveWay(request.conversationId))
    const pending = this.pending = new ImAnswer(request)
    this.asked.add(pending.conversationId)
    this.transmit(pending).catch(error => pending.fail(error))
    return pending.result
  }

  close() {
    this.pending?.streamIds.forEach(id => id && this.endedStreams.add(id))
    this.pending?.abandon()
    this.pending = undefined
  }

  leave() {
    this.giveUp(false)?.abandon()
  }

  stop() {
    this.giveUp(true)?.abandon()
  }

  disconnect() {
    this.leave()
  }

  dispose() {
    this.bridge?.forEach(unsubscribe => unsubscribe())
  }

  connect() {
    this.listen()
    return initGlobalIM()
  }

  checkConnection() {
    return this.connect()
  }

  private listen() {
    this.bridge ??= [onImReadyChange((ready, reason) => this.follow(ready, reason)), onImMessage(event => this.take(event))]
  }

  private follow(ready: boolean, reason?: ImReadyReason) {
    this.lastError = ready ? null : reason ?? this.lastError
    if (ready)
      this.setState(TRANSPORT_STATE.CONNECTED)
    else if (reason && reason.reason !== 'userSigExpired')
      this.setState(TRANSPORT_STATE.DISCONNECTED)
    else if (this.state === TRANSPORT_STATE.CONNECTED)
      this.setState(TRANSPORT_STATE.RECONNECTING)
  }

  private async transmit(pending: ImAnswer) {
    const { request } = pending
    // A lost connection may come back soon.
    if (!await waitImReady(30_000))
      throw new Error('IM 未就绪（未登录或 userSig 获取器未注入）')
    if (!pending.live)
      return
    pending.isSent = true
    setConversationId(request.conversationId)
    await (timUtil.getChatMode() === 'desk' ? sendToDesk(request) : sendCustom(vchatPayload(request)))
    if (request.noStreamWait)
      pending.complete()
  }

  private giveUp(isUnwanted: boolean): ImAnswer | undefined {
    const { pending } = this
    if (pending?.live && pending.isSent && !pending.request.noStreamWait)
      this.givenUp.push(Object.assign(pending, { isUnwanted }))
    this.pending = undefined
    return pending
  }

  private take(event: ImMessageEvent) {
    if (this.isRepetition(event))
      return
    const { pending } = this
    const push = pushOf(event)
    const formers = this.formersIn(push.conversationId)
    // Whatever the order says, this may be the answer to a question given up: it doesn't act by itself.
    const isLate = formers.some(({ isDoubtful }) => isDoubtful)
    push.isLate ||= isLate
    // A human agent's message never answers a question given up.
    const former = push.role === 'seat' ? undefined : formers.find(each => each.mayTake(event))
    if (former?.take(event))
      return this.passOn(former, push)
    const named = conversationOf(event.message)
    const isWaitedFor = pending?.live && !pending.request.noStreamWait && pending.mayTake(event)
      && (!named || named === pending.conversationId || !this.asked.has(named))
    if (!isWaitedFor || !pending.take(event, isLate))
      this.pushListeners.tell(push)
    if (pending === this.pending && !pending?.live)
      this.close()
  }

  /** The questions given up that a message of this conversation may answer; it may name none. */
  private formersIn(named: string): ImAnswer[] {
    this.givenUp = this.givenUp.filter(({ startedAt }) => Date.now() < startedAt + ANSWERED_WITHIN)
    return this.givenUp.filter(({ conversationId }) => !named || named === conversationId)
  }

  private passOn({ isUnwanted, isDoubtful }: ImAnswer, push: ChatPush) {
    const { pending } = this
    const named = push.conversationId
    // One that names no conversation may answer a newer question in another.
    if (isUnwanted && (named || !isDoubtful))
      return
    const keepsWaiting = pending?.live && !pending.hasBegun && (!named || named === pending.conversationId)
    this.pushListeners.tell({ ...push, keepsWaiting })
    if (!keepsWaiting)
      return
    clearTimeout(this.patience)
    this.patience = setTimeout(() => this.endWait(pending), PATIENCE)
  }

  /** The last answer was the awaited one, then: those to former questions don't come. */
  private endWait(pending: ImAnswer) {
    if (pending !== this.pending || pending.hasBegun)
      return
    this.givenUp.forEach(former => former.hasEnded ||= !former.streamIds.size)
    pending.complete(completion())
  }

  private isRepetition(event: ImMessageEvent): boolean {
    const growing = growingOf(event)
    if (growing) {
      const { id, isFinished } = growing
      const hasEnded = this.endedStreams.has(id)
      const text = growing.text || this.streaming.get(id)
      if (text)
        this.streaming.set(id, text)
      if (isFinished && id)
        this.endedStreams.add(id)
      if (isFinished && text) {
        this.lastStreamed = [text, ...this.lastStreamed.slice(0, 1)]
        this.streaming.delete(id)
      }
      return hasEnded
    }
    const whole = event.source === 'vchat' && isVchatEnd(event.payload) ? textOf(event.payload.content) : ''
    const isRepeated = this.lastStreamed.includes(whole)
    this.lastStreamed = this.lastStreamed.filter(text => text !== whole)
    return isRepeated
  }
}

/** The service desk takes ordinary messages. A text that belongs to pictures is sent in their custom data. */
async function sendToDesk(request: ChatRequest) {
  const { pictures = [], audio, content } = request
  const context = deskContext(request)
  await activateSession().catch(warn('激活会话失败'))
  for (const picture of pictures)
    await sendImage(picture, context)
  if (audio?.url)
    await sendAudio(audio.url, audio.duration, context, audio.fileSize)
  if (content && !pictures.length)
    await sendText(content, context)
  if (!content && !pictures.length && !audio?.url)
    await sendCustom(vchatPayload(request))
}
