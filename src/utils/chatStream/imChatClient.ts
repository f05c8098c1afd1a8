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
  /** Until then, an answer may be that to a question given up, whatever the order says: none acts by itself. */
  private doubtEnds = 0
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
    this.doubtFormer()
    const pending = this.pending = new ImAnswer(request, Date.now() < this.doubtEnds)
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

  /** What comes from now on may be the new question's answer, unless it goes on with a known stream: nothing else is withheld. */
  private doubtFormer() {
    const doubtful = this.unanswered().filter(({ isUnwanted, streamIds }) => !isUnwanted || !streamIds.size)
    doubtful.forEach(answer => answer.isUnwanted = false)
    if (doubtful.length)
      this.doubtEnds = Date.now() + ANSWERED_WITHIN
  }

  private take(event: ImMessageEvent) {
    if (this.isRepetition(event))
      return
    const { pending } = this
    const push = pushOf(event)
    const former = this.formerOf(event, push)
    if (former?.take(event))
      return this.passOn(former, push)
    const named = conversationOf(event.message)
    const isWaitedFor = pending?.live && !pending.request.noStreamWait && pending.mayTake(event)
      && (!named || named === pending.conversationId || !this.asked.has(named))
    if (!isWaitedFor || !pending.take(event))
      this.push(push)
    if (pending === this.pending && !pending?.live)
      this.close()
  }

  /** The question given up that a message answers. A human agent's message never does. */
  private formerOf(event: ImMessageEvent, { role, conversationId: named }: ChatPush): ImAnswer | undefined {
    return role === 'seat' ? undefined : this.unanswered().find(answer => (!named || named === answer.conversationId) && answer.mayTake(event))
  }

  private unanswered(): ImAnswer[] {
    return this.givenUp = this.givenUp.filter(({ hasEnded, startedAt }) => !hasEnded && Date.now() < startedAt + ANSWERED_WITHIN)
  }

  private passOn({ isUnwanted }: ImAnswer, push: ChatPush) {
    if (isUnwanted)
      return
    const { pending } = this
    const keepsWaiting = pending?.live && !pending.hasBegun && (!push.conversationId || push.conversationId === pending.conversationId)
    this.push({ ...push, keepsWaiting })
    if (!keepsWaiting)
      return
    clearTimeout(this.patience)
    this.patience = setTimeout(() => this.endWait(pending), PATIENCE)
  }

  /** The last answer was the awaited one, then: those to former questions don't come. */
  private endWait(pending: ImAnswer) {
    if (pending !== this.pending || pending.hasBegun)
      return
    this.givenUp = this.givenUp.filter(({ streamIds }) => streamIds.size)
    pending.complete(completion())
  }

  private push(push: ChatPush) {
    this.pushListeners.tell({ ...push, isLate: push.isLate || Date.now() < this.doubtEnds })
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
