import type { Engine, Sending } from './useSending'
import type { Sessions } from './useSessions'
import type { ChatMessage } from '@/models/chat/message'
import type { ChatPush } from '@/models/chat/wire/contract'
import { deskStateAfter, SESSION_ENDED } from '@/models/chat/desk'
import { textOf } from '@/models/chat/json'
import { ASSISTANT, deskCardMessage, pictureBubble, ratingMessage, voiceBubble } from '@/models/chat/message'
import { readableSoFar } from '@/models/chat/reply/cardMarkup'
import { conversationIdOf, isSessionOf } from '@/models/chat/sessions'
import { timUtil } from '@/utils/im/timUtil'
import { pendingChatId } from './userStorage'

/** Gives the handler of what the desk, its agents and the bot send outside a request. */
export function usePushes({ records, desk, answer, conversation, sessions, sending }: Omit<Engine, 'draft'> & { sessions: Sessions, sending: Sending }) {
  /** The pushed answer that is still growing. */
  let stream: { id: string, key: number } | undefined

  const addSystemLine = (content: string) => records.add({ type: 'system', content })

  function handlePushMessage(push: ChatPush) {
    const { type, content, data } = push
    const wasQueuing = desk.state.value === 'queuing'
    timUtil.markAllRead()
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
    else if ((content || type === 'card' || type === 'rating') && enter(push)) {
      answer.isLoading.value = false
      show(push)
    }
  }

  /** True when the push's conversation is the shown one, which it may just have become. */
  function enter({ conversationId: named, role }: ChatPush): boolean {
    const session = sessions.list.records.value.find(each => isSessionOf(each, named))
    const id = session ? conversationIdOf(session) : named
    if (!id || !conversation.chatId.value || [id, named].includes(conversation.chatId.value))
      return true
    if (conversation.abandoned.has(id) && role !== 'seat')
      return false
    if (records.pageVisible.value) {
      conversation.follow(id)
      sessions.list.reload()
    }
    else {
      pendingChatId.write(id)
    }
    return records.pageVisible.value
  }

  function show(push: ChatPush) {
    const record = pushedRecord(push)
    if (record)
      records.add(record)
    else if (push.type === 'stream')
      handlePushStream(push)
    else
      answer.showLive(undefined, push.content)
  }

  function handlePushStream({ content, data }: ChatPush) {
    const id = textOf(data.streamId, data.messageID)
    const key = stream?.id === id ? stream.key : undefined
    stream = undefined
    if (data.isFinished === true || data.isFinished === 1)
      answer.showLive(key, content)
    else
      stream = { id, key: records.put(key, { type: ASSISTANT, content: readableSoFar(content), growing: true }) }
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
