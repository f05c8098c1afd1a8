import type { ChatMessage } from '@/models/chat/message'
import { noneYet } from '@/config/callError'
import { imMessages, rowMessage } from '@/models/chat/history'
import { pageOf } from '@/models/chat/sessions'
import { isLastPage } from '@/models/common/paging'
import { waitImReady } from '../im/imGlobal'
import { timUtil, warn } from '../im/timUtil'
import { aiUtil } from './aiUtil'
import { getTransportType, TRANSPORT_IM } from './transportType'

/** A part of a conversation, the newest message first; `older` loads the next part, if there is one. */
export interface HistoryPage {
  messages: ChatMessage[]
  older?: () => Promise<HistoryPage>
}

const PAGE_SIZE = 20

/** The newest messages: from IM, when that is the transport and has any, else from the agent service. */
export async function queryChatHistory(chatId: string): Promise<HistoryPage> {
  const usesIm = getTransportType() === TRANSPORT_IM && await waitImReady()
  const page = usesIm && await imPage(chatId).catch(warn('漫游消息查询失败'))
  return page && page.messages.length ? page : agentPage(chatId)
}

/** IM keeps one history for all conversations: it is read on until this one's messages are found. */
async function imPage(chatId: string, cursor = ''): Promise<HistoryPage> {
  const { messageList = [], nextReqMessageID: next, isCompleted } = await timUtil.getHistoryMessages(cursor)
  const messages = imMessages(messageList, chatId)
  const older = next && next !== cursor && !isCompleted ? () => imPage(chatId, next) : undefined
  return !messages.length && older ? older() : { messages, older }
}

async function agentPage(conversationId: string, pageNum = 1): Promise<HistoryPage> {
  const page = pageOf(await aiUtil.getChatHistory({ conversationId, pageNum, pageSize: PAGE_SIZE }).catch(noneYet))
  const rows = page.records ?? []
  const isLast = isLastPage(page, { current: pageNum, size: PAGE_SIZE, received: (pageNum - 1) * PAGE_SIZE + rows.length })
  return { messages: rows.map(rowMessage), older: isLast ? undefined : () => agentPage(conversationId, pageNum + 1) }
}
