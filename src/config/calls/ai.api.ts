import type { HistoryRow } from '@/models/chat/history'
import type { AgentPage, Session } from '@/models/chat/sessions'
import { get, post } from '../endpoint'

/** The assistant's agent service. */
export default {
  sendMessage: post('{sockHost}/agent/chat/stream'),
  getHistorySessions: get<AgentPage<Session>>('{sockHost}/agent/chat/conversations', {}),
  deleteSession: get('{sockHost}/agent/chat/delete'),
  getChatHistory: get<AgentPage<HistoryRow>>('{sockHost}/agent/chat/conversations/records', {}),
  sessionInfo: get<{ code: number, data: Session }>('{sockHost}/agent/chat/session'),
}
