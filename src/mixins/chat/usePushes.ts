import type { Engine, Sending } from './useSending'
import type { Sessions } from './useSessions'
import type { ChatMessage } from '@/models/chat/message'
import type { ChatPush } from '@/models/chat/wire/contract'
import type { Json } from '@/models/common/json'
import { deskStateAfter, SESSION_ENDED } from '@/models/chat/desk'
import { ASSISTANT, deskCardMessage, pictureBubble, ratingMessage, voiceBubble } from '@/models/chat/message'
import { readableSoFar } from '@/models/chat/reply/cardMarkup'
import { conversationIdOf, isSessionOf } from '@/models/chat/sessions'
import { textOf } from '@/models/common/json'
import { pendingChatId } from './userStorage'

const streamIdOf = (data: Json) => textOf(data.streamId, data.messageID)
const isFinished = (data: Json) => data.isFinished === true || data.isFinished === 1

/** Gives the handler of what the desk, its agents and the bot send outside a request. */
export function usePushes({ records, desk, answer, conversation, sessions, sending }: Omit<Engine, 'draft'> & { sessions: Sessions, sending: Sending }) {
  /** The pushed answers that are still growing, by the ids of their streams. */
  const streams = new Map<string, { key: number, text: string, isLate?: boolean }>()

  const addSystemLine = (content: string) => records.add({ type: 'system', content })

  function handlePushMessage(push: ChatPush) {
    const { type, content, data } = push
    const wasQueuing = desk.state.value === 'queuing'
    desk.setState(deskStateAfter(desk.state.value, push))

    if (type === 'seatStatus' && data.status === 'queuing') {
      desk.queuingCount.value = typeof data.waitingQueueLength === 'number' ? data.waitingQueueLength : -1
      sending.resetPendingWait('排队中')
    }
    else if (type === 'seatStatus' && data.status === 'inSeat') {
      sending.resetPendingWait('人工接入')
      if (wasQueuing)
        addSystemLine('人工客服已接入')
    }
    else if (type === 'sessionEnd') {
      addSystemLine(SESSION_ENDED)
    }
    else if (type === 'tip' && content) {
      desk.showNotice(content)
      addSystemLine(content)
    }
    else if (hasNews(push) && enter(push)) {
      if (!push.answersFormer)
        answer.isLoading.value = false
      show(push)
      if (push.answersFormer)
        answer.stayLast()
    }
  }

  /** Opens the conversation of a push if need be. True when that conversation is the one on screen. */
  function enter({ conversationId: named, role }: ChatPush): boolean {
    const session = sessions.list.records.value.find(each => isSessionOf(each, named))
    const id = session ? conversationIdOf(session) : named
    if (!id || !conversation.chatId.value || [id, named].includes(conversation.chatId.value))
      return true
    if (conversation.abandoned.has(id) && role !== 'seat')
      return false
    if (records.pageVisible.value) {
      conversation.open(id)
      sessions.list.reload()
    }
    else {
      pendingChatId.write(id)
    }
    return records.pageVisible.value
  }

  const goesOn = ({ type, data }: ChatPush) => type === 'stream' && streams.has(streamIdOf(data))

  function hasNews(push: ChatPush): boolean {
    // These are parts of an answer, whose end brings the whole text.
    if (['chunk', 'delta', 'reasoning'].includes(push.type))
      return false
    // The last update of a stream may come without the text.
    if (goesOn(push))
      return Boolean(push.content) || isFinished(push.data)
    const isShown = Boolean(push.id) && records.messages.value.some(({ id }) => id === push.id)
    return !isShown && (Boolean(push.content) || push.type === 'card' || push.type === 'rating')
  }

  function show(push: ChatPush) {
    const record = pushedRecord(push)
    if (record)
      records.add({ ...record, id: push.id })
    else if (push.type === 'stream')
      handlePushStream(push)
    else
      showAnswer(push)
  }

  /** What was said, or begun, before the user came is as good as history. */
  const isPast = ({ isLate }: ChatPush) => isLate || conversation.history.isOpening()

  function handlePushStream(push: ChatPush) {
    const id = streamIdOf(push.data)
    const open = streams.get(id)
    const text = push.content || open?.text || ''
    const isLate = open?.isLate || isPast(push)
    streams.delete(id)
    if (isFinished(push.data))
      showAnswer({ ...push, content: text, isLate }, open?.key)
    else
      streams.set(id, { text, isLate, key: records.put(open?.key, { id: push.id, type: ASSISTANT, content: readableSoFar(text), growing: true }) })
  }

  function showAnswer(push: ChatPush, key?: number) {
    answer.showLive(key, push.content, { id: push.id, isLate: isPast(push) })
  }

  return handlePushMessage
}

/** The record of a push that is no text. */
function pushedRecord({ type, content, data }: ChatPush): ChatMessage | undefined {
  switch (type) {
    case 'rating':
      return ratingMessage(data)
    case 'card':
      return deskCardMessage(data)
    case 'image':
      return pictureBubble(ASSISTANT, [content])
    case 'imageList':
      return pictureBubble(ASSISTANT, content.split(','))
    case 'audio':
      return voiceBubble(ASSISTANT, content, data.duration, textOf(data.text))
  }
}
