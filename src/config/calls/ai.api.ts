import { get, post } from '../endpoint'

/** The assistant's agent service. */
export default {
  sendMessage: post('{sockHost}/agent/chat/stream'),
  getHistorySessions: get('{sockHost}/agent/chat/conversations'),
  deleteSession: get('{sockHost}/agent/chat/delete'),
  getChatHistory: get('{sockHost}/agent/chat/conversations/records'),
  sessionInfo: get('{sockHost}/agent/chat/session'),
}
