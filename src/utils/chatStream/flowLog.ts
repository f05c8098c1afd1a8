import type { ChatCompletion, ChatPiece, RequestParams } from '@/models/chat/wire/contract'
import { AGENT_ID } from '@/models/chat/wire/contract'
import { store } from '@/store'
import { logData } from '../tracking/diagnostics'

export function chatFlowLog(chatId: string, event: string, fields: object = {}) {
  const now = new Date()
  logData(`chat会话流程日志-${event}`, {
    ts: now.getTime(),
    time: now.toISOString(),
    chatId,
    userCode: store.userInfo?.userCode,
    agentId: AGENT_ID,
    event,
    ...fields,
  })
}

/** The diagnostic trail of one send. */
export class SendTrail {
  msgChunkCount = 0
  private readonly sendStartTime = Date.now()
  private firstChunkTime = 0

  constructor(private readonly chatId: () => string) {}

  note(event: string, fields: object = {}) {
    chatFlowLog(this.chatId(), event, { sendStartTime: this.sendStartTime, ...fields })
  }

  sent(request: RequestParams, skipStreamWait: boolean) {
    this.note('request_sent', {
      requestSentTime: Date.now(),
      preprocessDuration: this.duration(),
      requestParams: { ...request, token: '[REDACTED]' },
      skipStreamWait,
    })
  }

  piece({ type, content }: ChatPiece) {
    if (this.msgChunkCount++)
      return
    this.firstChunkTime = Date.now()
    this.note('first_chunk', {
      responseTime: this.duration(),
      firstChunkTime: this.firstChunkTime,
      chunkType: type,
      chunkContentPreview: content.slice(0, 500),
    })
  }

  completed(rawCompleteData: ChatCompletion, deskSessionId: string, { text, reasoning }: { text: string, reasoning: string }) {
    const { firstChunkTime } = this
    const responseDuration = firstChunkTime && Date.now() - firstChunkTime
    this.note('complete', {
      ...this.totals(),
      firstChunkTime,
      completeTime: Date.now(),
      responseDuration,
      deskSessionId,
      rawCompleteData,
      accumulatedFullContentPreview: text.slice(0, 500),
    })
    this.note('complete_with_content', {
      ...this.totals(),
      finalTextLength: text.length,
      finalTextContent: text,
      hasReasoning: Boolean(reasoning),
      reasoningLength: reasoning.length,
    })
  }

  resolved() {
    this.note('request_await_resolved', { ...this.totals(), resolvedTime: Date.now() })
  }

  failed({ message, stack }: Error) {
    this.note('error', { durationSinceSend: this.duration(), msgChunkCount: this.msgChunkCount, errorMessage: message, errorStack: stack })
  }

  private totals() {
    return { totalDuration: this.duration(), msgChunkCount: this.msgChunkCount }
  }

  private duration() {
    return Date.now() - this.sendStartTime
  }
}
