import type { ChatClient, ChatPush, ChatRequest, ImReadyReason, Unsubscribe } from '@/models/chat/wire/contract'
import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import { completion, deskContext, REPLACED, TRANSPORT_STATE, vchatPayload } from '@/models/chat/wire/contract'
import { growingOf, isAnswer, pushOf } from '@/models/chat/wire/imPush'
import { activateSession } from '../im/deskSignals'
import { initGlobalIM, onImMessage, onImReadyChange, waitImReady } from '../im/imGlobal'
import { sendAudio, sendCustom, sendImage, sendText, setConversationId } from '../im/sending'
import { timUtil, warn } from '../im/timUtil'
import { ImQuestion } from './imQuestion'
import { ImRepetitions } from './imRepetitions'
import { StatefulClient } from './statefulClient'

/** A question that the user has given up isn't answered any more after this time. */
const ANSWERED_WITHIN = 5 * 60_000
/** How soon another answer must follow one that may have been the awaited one. */
const PATIENCE = 8000

/** Uses the app's IM connection. No message tells which question it answers, and the service also answers those that the user has given up: `questionsFor` finds the question, and its `state` tells what becomes of the answer. */
export class IMChatClient extends StatefulClient implements ChatClient {
  readonly carries = { audio: true, fileList: true }
  private last?: ImQuestion
  /** The questions whose answers are due or still growing, oldest first. */
  private open: ImQuestion[] = []
  /** The conversations of all questions so far. */
  private readonly asked = new Set<string>()
  private readonly repetitions = new ImRepetitions()
  private patience?: ReturnType<typeof setTimeout>
  private bridge?: Unsubscribe[]
  private lastError: ImReadyReason | null = null

  getImErrorInfo = () => this.lastError

  sendMessage(request: ChatRequest) {
    this.listen()
    this.last?.fail(REPLACED)
    this.last?.giveUp('stopped')
    const question = this.last = new ImQuestion(request)
    this.asked.add(question.conversationId)
    this.transmit(question).catch((error) => {
      question.fail(error)
      this.forget(question)
    })
    return question.result
  }

  close() {
    this.last?.abandon()
    this.forget(this.last)
    this.showMissing()
  }

  leave() {
    this.last?.giveUp('left')
  }

  stop() {
    this.last?.giveUp('stopped')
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

  private async transmit(question: ImQuestion) {
    const { request } = question
    // A lost connection may come back soon.
    if (!await waitImReady(30_000))
      throw new Error('IM 未就绪（未登录或 userSig 获取器未注入）')
    if (!question.live)
      return
    if (request.noStreamWait)
      this.showMissing()
    else
      // An overdue one for which something came was kept only for the talk with a person.
      this.open = [...this.open.filter(({ hasEnded }) => !hasEnded), question]
    setConversationId(request.conversationId)
    await (timUtil.getChatMode() === 'desk' ? sendToDesk(request) : sendCustom(vchatPayload(request)))
    if (request.noStreamWait)
      question.complete()
  }

  /** What comes from now on can't be told from the answers that are missing: these are shown, too. */
  private showMissing() {
    this.open.forEach(question => question.expire())
  }

  private forget(question?: ImQuestion) {
    this.open = this.open.filter(each => each !== question)
    this.repetitions.endStream(question?.streamId)
  }

  private take(event: ImMessageEvent) {
    if (this.repetitions.absorb(event))
      return
    this.open = this.open.filter(({ state, askedAt }) => state === 'awaited' || Date.now() < askedAt + ANSWERED_WITHIN)
    const push = pushOf(event)
    const possible = isAnswer(event) ? this.questionsFor(event, push) : []
    const [question] = possible
    // It may be one more part of an answer that the user has given up.
    if (!question)
      return this.pushListeners.tell({ ...push, isLate: push.isLate || this.last?.state === 'stopped' || this.last?.isDoubtful })

    if (possible.length > 1)
      possible.forEach(each => each.isDoubtful = true)
    // It may be a wanted answer: better shown than lost.
    if (question.state === 'stopped' && possible.some(({ state }) => state !== 'stopped'))
      question.state = 'left'
    this.answer(question, event, push)
  }

  /** The questions that a message may answer, the likeliest first. The service answers in the order of asking. */
  private questionsFor(event: ImMessageEvent, push: ChatPush): ImQuestion[] {
    const growing = growingOf(event)
    const streamed = this.open.filter(({ streamId }) => growing && growing.id === streamId)
    if (streamed.length)
      return streamed
    const possible = this.open.filter(question => this.mayName(push.conversationId, question) && question.mayTake(event, push))
    const isOverdue = ({ state }: ImQuestion) => Number(state === 'overdue')
    return possible.sort((a, b) => isOverdue(a) - isOverdue(b))
  }

  /** Whether an answer to the question may name this conversation. Many name none, and the awaited one may name a new one. */
  private mayName(named: string, { conversationId, state }: ImQuestion): boolean {
    return !named || named === conversationId || (state === 'awaited' && !this.asked.has(named))
  }

  private answer(question: ImQuestion, event: ImMessageEvent, push: ChatPush) {
    const { state } = question
    const isNeeded = question.take(event, push)
    if (isNeeded || state === 'left' || state === 'overdue') {
      // Only what surely answers the last question may act by itself.
      const isLate = push.isLate || question.isDoubtful || question !== this.last
      this.pushListeners.tell({ ...push, isLate, answersFormer: state !== 'awaited' })
    }
    // What came for an overdue one may have been something else.
    if (question.hasEnded && state !== 'overdue')
      this.forget(question)
    clearTimeout(this.patience)
    if (state !== 'awaited')
      this.patience = setTimeout(() => this.endWait(), PATIENCE)
  }

  /** Nothing has followed an answer that may have been the awaited one: the others hardly come any more. */
  private endWait() {
    const { last } = this
    if (!last?.live || !last.isDoubtful || last.streamId !== undefined)
      return
    this.showMissing()
    last.complete(completion())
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
