import type { ChatClient, ChatRequest } from '@/models/chat/wire/contract'
import { completion, streamBody } from '@/models/chat/wire/contract'
import { readChatEvent } from '@/models/chat/wire/eventStream'
import { streamAnswer } from './agentStream'
import { Pending } from './pending'

/** How long the agent may be silent. */
const PATIENCE = 30_000

/** One streamed POST for each question, one at a time. */
export class SSEChatClient implements ChatClient {
  readonly carries = { audio: false, fileList: true }
  private abort?: () => void

  sendMessage(request: ChatRequest) {
    this.close()
    const pending = new Pending(request)
    let timer = setTimeout(() => pending.fail('请求超时'), PATIENCE)
    const stopTimer = () => clearTimeout(timer)
    const abort = streamAnswer(pending, {
      body: streamBody(request),
      contentType: 'application/json',
      read: readChatEvent,
      onArrival() {
        stopTimer()
        timer = setTimeout(() => pending.complete(completion()), PATIENCE)
      },
    })
    pending.result.then(stopTimer, stopTimer)
    this.abort = () => {
      stopTimer()
      abort()
    }
    return pending.result
  }

  close() {
    this.abort?.()
    this.abort = undefined
  }

  disconnect() {
    this.close()
  }
}
