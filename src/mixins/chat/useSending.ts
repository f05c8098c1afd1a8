import type { Answer } from './useAnswer'
import type { Conversation } from './useConversation'
import type { Desk } from './useDesk'
import type { Draft, Recording } from './useDraft'
import type { Records } from './useRecords'
import type { Bubble } from '@/models/chat/message'
import type { Question } from '@/models/chat/question'
import type { Shortcut } from '@/models/chat/shortcuts'
import type { ChatCompletion, ChatPiece, RequestParams } from '@/models/chat/wire/contract'
import { announcesHuman, handedOver } from '@/models/chat/desk'
import { ASSISTANT, wholeSeconds } from '@/models/chat/message'
import { kindOf, questionBubbles, questionOf } from '@/models/chat/question'
import { SHORTCUT_TEXTS } from '@/models/chat/shortcuts'
import { AGENT_ID, REPLACED } from '@/models/chat/wire/contract'
import { recordOf, textOf } from '@/models/common/json'
import { requests } from '@/models/common/latest'
import { Listeners } from '@/models/common/listeners'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { close, getChatClient, stop } from '@/utils/chatStream'
import { chatFlowLog, SendTrail } from '@/utils/chatStream/flowLog'
import { pictureAddress } from '@/utils/chatStream/pictures'
import { useTimers } from '../useTimers'

export interface Engine {
  records: Records
  draft: Draft
  desk: Desk
  answer: Answer
  conversation: Conversation
}

export type Sending = ReturnType<typeof useSending>

const BUSY = '请等待,在思考中...'

/** Sends what stands in the input bar, and hands the pieces of the reply to the answer. */
export function useSending({ records, draft, desk, answer, conversation }: Engine) {
  const { isLoading } = answer
  const { chatId } = conversation
  const sent = new Listeners<[]>()
  const newSend = requests()
  const timers = useTimers()

  /** False while an answer is awaited; the user is told so. */
  function canAsk(): boolean {
    if (isLoading.value) {
      chatFlowLog(chatId.value, 'send_blocked_by_loading', { reason: 'isLoading=true' })
      toast(BUSY)
    }
    return !isLoading.value
  }

  /** Sends the draft, and with it a recording that has just been made. It never fails. */
  async function sendMessage(recording?: Recording) {
    const question = canAsk() && drafted(recording)
    if (question)
      await send(question, clearDraft)
  }

  /** Sends a text on the user's behalf. What stands in the input bar waits there. */
  async function say(content: string) {
    if (canAsk())
      await send({ content, pictures: [], fileList: [] })
  }

  /** Asks again what the user asked before, with all that was attached. */
  async function repeat(bubble: Bubble) {
    if (canAsk())
      await send(questionOf(bubble))
  }

  async function send(question: Question, onShown = (_: Question) => {}) {
    conversation.ensureId()
    const trail = new SendTrail(() => chatId.value)
    const [isLatest, isSameConversation] = [newSend(), conversation.stay()]
    const isWanted = () => isLatest() && isSameConversation()
    trail.note('send_start', startFields(question))
    answer.release()
    isLoading.value = true
    uni.hideKeyboard()

    const pictures = await uploaded(question.pictures, trail)
    if (!isWanted())
      return
    if (!pictures) {
      isLoading.value = false
      return toast('图片上传失败，请重试')
    }
    const whole = { ...question, pictures }
    showQuestion(whole)
    onShown(question)
    // The history must not bring the question a second time.
    await conversation.history.whenOpened()
    if (isWanted())
      await ask(requestParams(whole), trail, isWanted)
  }

  /** The draft as far as the transport can carry it; the user is told of the rest. */
  function drafted(recording?: Recording): Question | undefined {
    const { carries } = getChatClient()
    const refusal = (recording && !carries.audio && '当前连接不支持发送语音') || (draft.uploadFileList.length && !carries.fileList && '当前连接不支持发送文件')
    if (!carries.fileList)
      draft.uploadFileList = []
    const question: Question = {
      content: draft.isTalking ? '' : draft.inputMessage,
      pictures: draft.uploadImgList.map(({ url }) => url).filter(Boolean),
      fileList: draft.uploadFileList.map(({ name, url, type }) => ({ name, url, type })),
      audio: recording && carries.audio ? { url: recording.path, duration: wholeSeconds(recording.duration), fileSize: recording.fileSize ?? 0 } : undefined,
    }
    if (refusal || !kindOf(question))
      toast(refusal || '内容不能为空')
    return kindOf(question) && question
  }

  function startFields(question: Question) {
    const { content, pictures: { length: imageCount }, fileList: { length: fileCount }, audio } = question
    const { deepSearch, onlineSearch, isRag } = draft
    const attached = { hasImages: imageCount > 0, hasFiles: fileCount > 0, hasVoice: Boolean(audio), imageCount, fileCount }
    return {
      contentType: kindOf(question),
      ...attached,
      textLength: content.length,
      textPreview: content.slice(0, 200),
      deepSearch,
      onlineSearch,
      isRag,
      deskSessionState: desk.state.value,
    }
  }

  function showQuestion(question: Question) {
    questionBubbles(question).forEach(records.add)
    if (desk.state.value === 'ended')
      desk.setState('robot')
    if (!desk.isWithHumans.value)
      answer.begin()
    sent.tell()
  }

  /** What was typed or added while the pictures were uploading stays, the text in the same field. */
  function clearDraft({ content, pictures, fileList }: Question) {
    const { inputMessage: typed, uploadImgList, uploadFileList, textareaKey } = draft
    const rest = typed.startsWith(content) ? typed.slice(content.length) : typed
    Object.assign(draft, {
      inputMessage: rest,
      uploadImgList: uploadImgList.slice(pictures.length),
      uploadFileList: uploadFileList.slice(fileList.length),
      textareaKey: rest ? textareaKey : textareaKey + 1,
    })
  }

  function requestParams(question: Question): RequestParams {
    const { userInfo, chooseRole, tokenData } = store
    return {
      ...question,
      images: question.pictures,
      appId: AGENT_ID,
      openId: userInfo?.userCode ?? '',
      sessionId: chatId.value,
      conversationId: chatId.value,
      enableThinking: draft.deepSearch,
      onlineSearch: draft.onlineSearch,
      isRag: draft.isRag,
      relationCode: chooseRole?.id ?? '',
      restGroupId: chooseRole?.restGroupId ?? '',
      shopName: chooseRole?.name ?? '',
      token: tokenData?.token ?? '',
    }
  }

  async function ask(params: RequestParams, trail: SendTrail, isWanted: () => boolean) {
    const noStreamWait = desk.isWithHumans.value
    trail.sent(params, noStreamWait)
    try {
      await getChatClient().sendMessage({
        ...params,
        noStreamWait,
        onMessage: piece => isWanted() && takePiece(piece, trail),
        onComplete: completion => isWanted() && complete(completion, trail),
      })
      trail.resolved()
      if (isWanted() && desk.isWithHumans.value)
        resetPendingWait('人工/排队发送完成')
    }
    catch (error) {
      if (isWanted())
        fail(error as Error, trail)
      else
        trail.note('send_aborted', { reason: REPLACED, msgChunkCount: trail.msgChunkCount })
    }
  }

  function takePiece(piece: ChatPiece, trail: SendTrail) {
    trail.piece(piece)
    if (announcesHuman(answer.grow(piece)))
      desk.setState(handedOver(desk.state.value))
  }

  function complete(completion: ChatCompletion, trail: SendTrail) {
    const { sessionId, customConversationId } = { ...completion.data, ...recordOf(completion) }
    desk.sessionId.value = textOf(sessionId, desk.sessionId.value)
    if (customConversationId)
      conversation.adopt(textOf(customConversationId))
    trail.completed(completion, desk.sessionId.value, answer.finish(completion))
  }

  function fail(error: Error, trail: SendTrail) {
    trail.failed(error)
    isLoading.value = false
    answer.release()
    records.add({ type: ASSISTANT, content: '发送失败，请稍后重试' })
  }

  function stopGeneration() {
    if (!isLoading.value)
      return
    newSend()
    stop()
    isLoading.value = false
    answer.release()
    toast('已终止')
  }

  /** People of the service desk have taken over: their answers come as pushes, and no request waits for them. */
  function resetPendingWait(reason: string) {
    chatFlowLog(chatId.value, 'pending_reset', { reason, deskSessionState: desk.state.value })
    close()
    isLoading.value = false
    answer.release('已转接人工客服，客服回复将实时显示')
  }

  /** Waits for the keyboard to close first. */
  function shortcutAction(action: Shortcut) {
    if (!canAsk())
      return
    uni.hideKeyboard()
    timers.stopAll()
    timers.after(300, () => say(SHORTCUT_TEXTS[action]))
  }

  return { canAsk, sendMessage, say, repeat, shortcutAction, stopGeneration, resetPendingWait, onSent: sent.add }
}

/** All pictures' web addresses, or none at all. */
async function uploaded(pictures: string[], trail: SendTrail): Promise<string[] | undefined> {
  const addresses: string[] = []
  for (const picture of pictures) {
    const address = await pictureAddress(picture, trail)
    if (!address)
      return undefined
    addresses.push(address)
  }
  return addresses
}
