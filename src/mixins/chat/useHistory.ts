import type { Records } from './useRecords'
import type { ChatMessage } from '@/models/chat/message'
import type { HistoryPage } from '@/utils/chatStream/history'
import { ref } from 'vue'
import { withoutSaid } from '@/models/chat/history'
import { isGrowing } from '@/models/chat/message'
import { requests } from '@/models/common/latest'
import { sleep } from '@/models/common/throttle'
import { queryChatHistory } from '@/utils/chatStream/history'
import { warn } from '@/utils/im/timUtil'

export const WELCOME: ChatMessage = { type: 'welcome', content: '您好老板，我是ZORBIN！' }
export const AFTER_SALE: ChatMessage = { type: 'afterSale', content: '' }

/** A new question waits this long for the first page, which would otherwise bring it a second time. */
const PATIENCE = 3000

/** Fills the list from its older end, page by page. */
export function useHistory(records: Records) {
  const state = ref<'loading' | 'more' | 'end' | 'failed'>('end')
  const newRequest = requests()
  let next: (() => Promise<HistoryPage>) | undefined
  let isFirstPage = true
  /** Ends when the first page is there, or when a question waits for it no longer. */
  let opening: Promise<void> | undefined
  let patienceEnds = 0

  /** Starts the list anew with these records, and nothing older. */
  function startWith(messages: ChatMessage[]) {
    newRequest()
    records.clear()
    records.addOlder(messages)
    next = opening = undefined
    state.value = 'end'
  }

  function load(chatId: string) {
    startWith([])
    next = () => queryChatHistory(chatId)
    isFirstPage = true
    opening = Promise.race([loadOlder(), sleep(PATIENCE)])
    patienceEnds = Date.now() + PATIENCE
  }

  /** The next page, or the one that has failed. */
  async function loadOlder() {
    if (!next || state.value === 'loading')
      return
    const isLatest = newRequest()
    state.value = 'loading'
    const said = records.rows.value
    const page = await next().catch(warn('获取聊天记录失败'))
    if (!isLatest())
      return
    // If the first page loads only at a second try, it also contains what was said meanwhile, except for an answer that is still growing.
    if (isFirstPage && page?.messages.length)
      records.remove(said.filter(({ message }) => !isGrowing(message)))
    if (page)
      take(page)
    state.value = !page ? 'failed' : page.older ? 'more' : 'end'
  }

  function take({ messages, older }: HistoryPage) {
    // What is said while a page loads is in the list already, and shifts the pages of the agent service.
    const shown = new Set(records.messages.value.map(({ id }) => id))
    const isLate = isFirstPage && Date.now() >= patienceEnds
    const fresh = (isLate ? withoutSaid(messages, records.messages.value) : messages).filter(({ id }) => !shown.has(id))
    records.addOlder(isFirstPage ? [AFTER_SALE, ...messages.length ? fresh : [WELCOME]] : fresh)
    isFirstPage = false
    next = older
  }

  const isOpening = () => isFirstPage && state.value === 'loading'

  return { state, startWith, load, loadOlder, isOpening, whenOpened: async () => opening }
}
