import type { Conversation } from './useConversation'
import type { Session } from '@/models/chat/sessions'
import { ref } from 'vue'
import { failedCall, noneYet } from '@/config/callError'
import { conversationIdOf, isSessionOf, pageOf, sessionName } from '@/models/chat/sessions'
import { AGENT_ID } from '@/models/chat/wire/contract'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { aiUtil } from '@/utils/chatStream/aiUtil'
import { useAction } from '../useAction'
import { usePagedList } from '../usePagedList'

export type Sessions = ReturnType<typeof useSessions>

/** The user's past conversations, and their drawer. */
export function useSessions(conversation: Conversation) {
  const menuOpen = ref(false)
  const list = usePagedList(getHistorySessions, { size: 20, key: 'id', loadOn: 'mount' })
  const deleting = useAction()

  async function getHistorySessions(pageNum: number, pageSize: number) {
    const query = { appId: AGENT_ID, openId: store.userInfo?.userCode ?? '', pageNum, pageSize }
    return pageOf(await aiUtil.getHistorySessions(query).catch(noneYet).catch(telling('加载失败')))
  }

  function toggleMenu() {
    menuOpen.value = !menuOpen.value
    if (menuOpen.value)
      list.reload()
  }

  function selectSession(session: Session) {
    conversation.open(conversationIdOf(session))
    menuOpen.value = false
  }

  function createNewSession() {
    conversation.startNew()
    menuOpen.value = false
    list.reload()
  }

  function deleteSession(session: Session) {
    return deleting.run(() => aiUtil.deleteSession(session.id).catch(noneYet).catch(telling('删除失败')), {
      ask: { title: '温馨提示', content: `确定要删除此"${sessionName(session)}"会话吗？` },
      after: () => moveOn(session),
    })
  }

  async function moveOn(deleted: Session) {
    for (const id of [conversationIdOf(deleted), deleted.id])
      ofPhone.chatHistory(id).remove()
    if (isSessionOf(deleted, conversation.chatId.value))
      conversation.forget()
    toast('删除成功', { icon: 'success' })
    await list.reload()
    if (conversation.chatId.value)
      return
    const first = list.records.value.find(({ id }) => id !== deleted.id)
    if (first)
      conversation.open(conversationIdOf(first))
    else
      createNewSession()
  }

  return { menuOpen, list, toggleMenu, selectSession, createNewSession, deleteSession }
}

function telling(text: string) {
  return (error: unknown): never => {
    const failure = failedCall(error)
    toast(text)
    throw failure
  }
}
