import type { Answer } from './useAnswer'
import type { Records } from './useRecords'
import { onScopeDispose, ref } from 'vue'
import { isGrowing } from '@/models/chat/message'
import { requests } from '@/models/common/latest'
import { store } from '@/store'
import { leave as leaveStream } from '@/utils/chatStream'
import { AFTER_SALE, useHistory, WELCOME } from './useHistory'
import { legacyChatId, pendingChatId, storedChatId } from './userStorage'

export type Conversation = ReturnType<typeof useConversation>

/** Conversations that the user left while an answer was awaited or growing: the rest of it must not bring the user back. */
const abandoned = new Set<string>()

/** Which conversation is shown. It outlives the screen and the app. */
export function useConversation(records: Records, answer: Answer) {
  const chatId = ref('')
  const history = useHistory(records)
  const newVisit = requests()
  let isThisVisit = newVisit()

  const newId = () => `${store.userInfo?.userCode ?? ''}_${Date.now()}`

  /** Gives the conversation the id under which it goes on. */
  function adopt(id: string) {
    chatId.value = id
    abandoned.delete(id)
    storedChatId.write(id)
  }

  /** Ends what is under way, so that no piece of one conversation lands in another. */
  function leave() {
    if (records.messages.value.some(isGrowing))
      abandoned.add(chatId.value)
    isThisVisit = newVisit()
    leaveStream()
    answer.release()
    answer.isLoading.value = false
    history.startWith([])
  }

  function open(id: string) {
    leave()
    adopt(id)
    history.load(id)
  }

  function startNew(greeting = [WELCOME]) {
    leave()
    adopt(newId())
    history.startWith(greeting)
  }

  function forget() {
    leave()
    chatId.value = ''
    storedChatId.remove()
  }

  /** Begins a conversation when a message is sent without one. */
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

  /** Runs whenever the screen shows. A switch of the shop has removed the stored id. */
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
  onScopeDispose(newVisit)

  /** The returned function tells whether the user is still in the conversation that is open now. */
  const stay = () => isThisVisit

  return { chatId, history, abandoned, adopt, open, startNew, forget, ensureId, resume, stay }
}
