import type { Answer } from './useAnswer'
import type { Records } from './useRecords'
import { ref } from 'vue'
import { requests } from '@/models/common/latest'
import { store } from '@/store'
import { close } from '@/utils/chatStream'
import { AFTER_SALE, useHistory, WELCOME } from './useHistory'
import { legacyChatId, pendingChatId, storedChatId } from './userStorage'

export type Conversation = ReturnType<typeof useConversation>

/** Which conversation is shown. It outlives the screen and the app. */
export function useConversation(records: Records, answer: Answer) {
  const chatId = ref('')
  const history = useHistory(records)
  /** Conversations that were left before their answer had come; it must not call the user back. */
  const abandoned = new Set<string>()
  const newVisit = requests()
  let isThisVisit = newVisit()

  const newId = () => `${store.userInfo?.userCode ?? ''}_${Date.now()}`

  /** The conversation goes on under this id. */
  function adopt(id: string) {
    chatId.value = id
    abandoned.delete(id)
    storedChatId.write(id)
  }

  /** No piece of one conversation lands in another. */
  function leave() {
    if (answer.isRunning())
      abandoned.add(chatId.value)
    isThisVisit = newVisit()
    close()
    answer.release()
    answer.isLoading.value = false
    history.startWith([])
  }

  function open(id: string) {
    leave()
    adopt(id)
    history.load(id)
  }

  /** For a message that has just come: it will be the first one shown. */
  function follow(id: string) {
    leave()
    adopt(id)
  }

  function startNew(records = [WELCOME]) {
    follow(newId())
    history.startWith(records)
  }

  function forget() {
    leave()
    chatId.value = ''
    storedChatId.remove()
  }

  /** For a send that finds no conversation. */
  function ensureId() {
    if (!chatId.value)
      adopt(`${newId()}_${Math.random().toString(36).slice(2, 8)}`)
  }

  function initChatId() {
    const id = storedChatId.read() || legacyChatId()
    if (id)
      open(id)
    else
      startNew([AFTER_SALE, WELCOME])
  }

  /** At each show. A switch of the shop removes the stored id. */
  function resume(): 'otherShop' | undefined {
    const pending = pendingChatId.read()
    pendingChatId.remove()
    if (chatId.value && !storedChatId.read()) {
      initChatId()
      return 'otherShop'
    }
    if (pending && pending !== chatId.value)
      open(pending)
  }

  initChatId()

  /** What is returned tells whether the user is still in the conversation of this moment. */
  const stay = () => isThisVisit

  return { chatId, history, abandoned, adopt, open, follow, startNew, forget, ensureId, resume, stay }
}
