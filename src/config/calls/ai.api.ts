/** The assistant's agent service. */
export default {
  sendMessage: 'POST {sockHost}/agent/chat/stream',
  getHistorySessions: 'GET {sockHost}/agent/chat/conversations',
  deleteSession: 'GET {sockHost}/agent/chat/delete',
  getChatHistory: 'GET {sockHost}/agent/chat/conversations/records',
  sessionInfo: 'GET {sockHost}/agent/chat/session',
} as const
