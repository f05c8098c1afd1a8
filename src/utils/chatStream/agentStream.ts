import type { Pending } from './pending'
import type { Reading, StreamEvent } from '@/models/chat/wire/eventStream'
import type { Json } from '@/models/common/json'
import { config } from '@/config'
import { completion } from '@/models/chat/wire/contract'
import { eventSplitter, unstreamedPieces } from '@/models/chat/wire/eventStream'
import { streamedPost } from '@/platform/streamedPost'
import { store } from '@/store'

interface Options {
  body: object
  contentType: string
  read: (event: StreamEvent) => Reading
  /** The last event counts even without the empty line that should end it. */
  lenient?: boolean
  onArrival?: () => void
  onToolCall?: (call: Json) => void
}

/** Posts a question to the agent service and hands its event stream to the request. Returns the function that aborts it. */
export function streamAnswer(pending: Pending, { body, contentType, read, lenient, onArrival, onToolCall }: Options): () => void {
  const split = eventSplitter()
  const header = { 'Content-Type': contentType, ...store.aiToken && { Authorization: `Bearer ${store.aiToken}`, Clientid: store.aiClientid ?? '' } }

  function feed(text: string) {
    for (const { pieces, end, toolCall } of split(text).map(read)) {
      pending.deliver(pieces)
      if (toolCall && pending.live)
        onToolCall?.(toolCall)
      if (end)
        pending.complete(completion())
    }
  }

  const abort = streamedPost(`${config.sockHost}/agent/chat/stream`, header, body, {
    onText(text, status) {
      if (status >= 400)
        return
      onArrival?.()
      feed(text)
    },
    onEnd({ status, statusText, text }) {
      if (status >= 400)
        return pending.fail(`HTTP ${status}: ${statusText}`)
      if (lenient)
        feed('\n\n')
      pending.deliver(unstreamedPieces(text))
      pending.complete(completion())
    },
    onNetworkError: () => pending.fail('网络请求失败'),
  })
  pending.result.then(abort, abort)
  return () => {
    pending.abandon()
    abort()
  }
}
