import type { Records } from './useRecords'
import type { Bubble, ChatMessage, ChatRow } from '@/models/chat/message'
import type { ChatCompletion, ChatPiece } from '@/models/chat/wire/contract'
import { ref } from 'vue'
import { ASSISTANT } from '@/models/chat/message'
import { readableSoFar } from '@/models/chat/reply/cardMarkup'
import { liveAnswer } from '@/models/chat/reply/detectors'
import { textOf } from '@/models/common/json'
import { Listeners } from '@/models/common/listeners'
import { openRoute } from '@/utils/navigation'
import { useTimers } from '../useTimers'

export type Answer = ReturnType<typeof useAnswer>

const TYPING_STEP = 30
/** Pieces come faster than a cheap phone draws them: those of this many milliseconds are drawn together. */
const DRAW_STEP = 80

interface Growing {
  key: number
  message: Bubble
  /** How many have arrived. */
  pieces: number
  /** All of it has arrived, and is only being typed out. */
  isWhole?: boolean
  /** It was drawn a moment ago: pieces that come now wait for the next drawing. */
  isResting?: boolean
}

/** The answer that is awaited, arriving or being typed out. */
export function useAnswer(records: Records) {
  /** True from the sending of a message until the first piece of its answer. */
  const isLoading = ref(false)
  const finished = new Listeners<[ChatRow]>()
  const timers = useTimers()
  let current: Growing | undefined

  function update(changes: Partial<Bubble>) {
    current!.message = { ...current!.message, ...changes }
    records.put(current!.key, current!.message)
  }

  function begin() {
    const message: Bubble = { type: ASSISTANT, content: '', fullContent: '', reasoning: '', growing: true }
    current = { key: records.add(message), message, pieces: 0 }
  }

  /** Other answers may come while this one is awaited. */
  function stayLast() {
    if (current)
      current.key = records.toEnd(current.key)
  }

  /** Adds a piece, and returns the text so far. */
  function grow({ type, content, data }: ChatPiece): string {
    if (!current)
      return ''
    const fullContent = current.message.fullContent + (type === 'content' ? content : '')
    const reasoning = current.message.reasoning + (type === 'reasoning' ? textOf(data.reasoningContent) : '')
    isLoading.value = false
    current.pieces++
    current.message = { ...current.message, fullContent, reasoning, content: readableSoFar(fullContent) }
    if (!current.isResting)
      draw()
    return fullContent
  }

  function draw() {
    const { key, message } = current!
    records.put(key, message)
    current!.isResting = true
    timers.after(DRAW_STEP, () => current!.message === message ? current!.isResting = false : draw())
  }

  /** The pieces that have arrived are preferred to the text of the closing message. */
  function finish({ content: closingText, isLate }: ChatCompletion) {
    const { key, pieces = 0, message: { fullContent = '', reasoning = '' } = {} } = current ?? {}
    const text = fullContent.trim() ? fullContent : closingText
    isLoading.value = false
    if (!text.trim()) {
      release()
      return { text: '', reasoning }
    }
    timers.stopAll()
    const row = showLive(key, text, { reasoning, isLate })
    const { message } = row
    current = undefined
    if (pieces <= 1 && message.type === ASSISTANT && message.content) {
      current = { key: row.key, message: { ...message, content: '', fullContent: message.content, growing: true }, pieces, isWhole: true }
      typeOn()
    }
    return { text, reasoning }
  }

  /** Puts a whole answer, streamed or pushed, into the list as the card or text that it is. One that isn't late may act by itself. */
  function showLive(key: number | undefined, text: string, { id, reasoning = '', isLate }: { id?: string, reasoning?: string, isLate?: boolean }): ChatRow {
    const isNew = !isLate && records.pageVisible.value
    const read = liveAnswer(text, isNew)
    const message: ChatMessage = { ...read, id, ...read.type === ASSISTANT && { reasoning } }
    if (message.type === 'openPage' && isNew)
      openRoute(message.path)
    const row = { key: records.put(key, message), message }
    finished.tell(row)
    return row
  }

  /** An answer that came in one piece is typed out. */
  function typeOn() {
    const { content, fullContent = '' } = current!.message
    const length = content.length + (fullContent.length > 100 ? 8 : 2)
    if (length >= fullContent.length)
      return release()
    update({ content: fullContent.slice(0, length) })
    timers.after(TYPING_STEP, typeOn)
  }

  /** Leaves the answer as far as it has come; `ifEmpty` stands in for one that hasn't begun. */
  function release(ifEmpty = '') {
    timers.stopAll()
    if (current)
      update({ content: (current.isWhole ? current.message.fullContent : current.message.content) || ifEmpty, growing: false })
    current = undefined
  }

  /** The row in its final form, also while it is being typed out. */
  function whole(row: ChatRow): ChatRow {
    return row.key === current?.key ? { ...row, message: { ...current.message, content: current.message.fullContent! } } : row
  }

  /** Whether pieces are still to come. */
  const isRunning = () => isLoading.value || (current !== undefined && !current.isWhole)

  return { isLoading, isRunning, begin, stayLast, grow, finish, showLive, release, whole, onFinished: finished.add }
}
