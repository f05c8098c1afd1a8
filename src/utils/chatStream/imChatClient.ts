import type { ChatClient, ChatRequest, ImReadyReason, Unsubscribe } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import { deskContext, REPLACED, TRANSPORT_STATE, vchatPayload } from '@/models/chat/wire/contract'
import { conversationOf } from '@/models/chat/wire/imMessage'
import { growingOf, isVchatEnd, pushOf } from '@/models/chat/wire/imPush'
import { activateSession } from '../im/deskSignals'
import { initGlobalIM, onImMessage, onImReadyChange, waitImReady } from '../im/imGlobal'
import { sendAudio, sendCustom, sendImage, sendText, setConversationId } from '../im/sending'
import { timUtil, warn } from '../im/timUtil'
import { ImAnswer } from './imAnswer'
import { StatefulClient } from './statefulClient'

/** Uses the app's IM connection. Only the newest request waits for an answer. */
export class IMChatClient extends StatefulClient implements ChatClient {
  readonly carries = { audio: true, fileList: true }
  private pending?: ImAnswer
  /** The request that the user has stopped; its answers are ignored until the next request. */
  private stopped?: ImAnswer
  private bridge?: Unsubscribe[]
  private lastError: ImReadyReason | null = null
  /** The conversations of all requests so far: an answer in one of them doesn't belong to another. */
  private readonly asked = new Set<string>()
  /** Streams that are over for the app, though the service may update them still. */
  private readonly endedStreams = new Set<string>()
  /** The text of the last streamed answer, which the service repeats as one message for the history. */
  private lastStreamed = ''
  /** The text of the stream that is growing: its last update may come without one. */
  private streaming = ''

  getImErrorInfo = () => this.lastError

  sendMessage(request: ChatRequest) {
    this.listen()
    this.pending?.fail(REPLACED)
    this.close()
    this.forgetStopped()
    const pending = this.pending = new ImAnswer(request)
    this.asked.add(pending.conversationId)
    this.transmit(pending).catch(error => pending.fail(error))
    return pending.result
  }

  close() {
    this.endStreams(this.pending)
    this.leave()
  }

  leave() {
    this.pending?.abandon()
    this.pending = undefined
  }

  stop() {
    const { pending } = this
    this.close()
    this.stopped = pending
  }

  disconnect() {
    this.leave()
    this.forgetStopped()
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
    setConversationId(request.conversationId)
    await (timUtil.getChatMode() === 'desk' ? sendToDesk(request) : sendCustom(vchatPayload(request)))
    if (request.noStreamWait)
      pending.complete()
  }

  private take(event: ImMessageEvent) {
    if (this.isRepetition(event) || this.isUnwanted(event))
      return
    const { pending } = this
    const named = conversationOf(event.message)
    const isWaitedFor = pending?.live && !pending.request.noStreamWait && !pending.isYoungerThan(event)
      && (!named || named === pending.conversationId || !this.asked.has(named))
    if (!isWaitedFor || !pending.take(event))
      this.pushListeners.tell(pushOf(event))
    if (pending === this.pending && !pending?.live)
      this.close()
  }

  private isUnwanted(event: ImMessageEvent): boolean {
    const { stopped } = this
    if (!stopped || stopped.hasEnded)
      return false
    const { role, conversationId } = pushOf(event)
    // A message from a human agent is never the answer to a stopped request.
    return role !== 'seat' && (!conversationId || conversationId === stopped.conversationId) && stopped.take(event)
  }

  private forgetStopped() {
    this.endStreams(this.stopped)
    this.stopped = undefined
  }

  private endStreams(answer?: ImAnswer) {
    answer?.streamIds.forEach(id => id && this.endedStreams.add(id))
  }

  private isRepetition(event: ImMessageEvent): boolean {
    const growing = growingOf(event)
    if (growing) {
      const hasEnded = this.endedStreams.has(growing.id)
      this.streaming = growing.text || this.streaming
      if (growing.isFinished && growing.id)
        this.endedStreams.add(growing.id)
      if (growing.isFinished)
        [this.lastStreamed, this.streaming] = [this.streaming, '']
      return hasEnded
    }
    const isRepeated = event.source === 'vchat' && isVchatEnd(event.payload) && this.lastStreamed !== '' && event.payload.content === this.lastStreamed
    if (isRepeated)
      this.lastStreamed = ''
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
