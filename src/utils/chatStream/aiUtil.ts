import type { CallName } from '@/config/callTable'
import type { ChatRequest } from '@/models/chat/wire/contract'
import { api } from '@/config/http.api'
import { streamBody } from '@/models/chat/wire/contract'
import { readAgentEvent } from '@/models/chat/wire/eventStream'
import { recordOf, textOf } from '@/models/common/json'
import { $storeAccess, store } from '@/store'
import { streamAnswer } from './agentStream'
import { Pending } from './pending'

export interface ToolCall {
  name: string
  status: string
  result: unknown
  timestamp: number
}

let inFlight: { pending: Pending, abort: () => void } | undefined

/** The agent service's log-in, model list and new conversation have no address yet. */
async function callByName(name: string, params?: object): Promise<unknown> {
  if (!(name in api))
    throw new Error(`接口 ${name} 未配置`)
  return api[name as CallName](params)
}

/** The agent service's calls that don't go through the chat's transports. */
export const aiUtil = {
  getToken: () => store.aiToken,

  async login(params: object) {
    const reply = await callByName('authLogin', params)
    const token = textOf(recordOf(reply).token)
    if (token)
      $storeAccess('aiToken', token)
    return reply
  },

  getModelList: () => callByName('modelList'),
  createSession: (params: object) => callByName('newSession', params),
  getHistorySessions: (params: object = {}) => api.getHistorySessions(params),
  getSessionInfo: (id: number | string) => api.sessionInfo({ id }),
  deleteSession: (id: number | string) => api.deleteSession({ id }),
  getChatHistory: (params: object) => api.getChatHistory(params),

  /** A streamed question without a time limit, whose answer may tell of the tools that the agent calls. */
  sendMessage(request: ChatRequest & { onToolCall?: (call: ToolCall) => void }) {
    const pending = new Pending(request)
    const body = streamBody(request)
    const abort = streamAnswer(pending, {
      body: { ...body, sessionId: request.sessionId, enableThinking: request.enableThinking, images: body.pictures },
      contentType: 'application/json;charset=UTF-8',
      read: readAgentEvent,
      lenient: true,
      onToolCall: ({ name, status, result = null }) => request.onToolCall?.({
        name: textOf(name, 'Unknown Tool'),
        status: textOf(status, 'pending'),
        result,
        timestamp: Date.now(),
      }),
    })
    inFlight = { pending, abort }
    return pending.result
  },

  cancel: () => inFlight?.abort(),
  getIsStreaming: () => inFlight?.pending.live ?? false,
}
