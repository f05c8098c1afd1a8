import type { ChatCompletion, ChatPiece, ChatRequest } from '@/models/chat/wire/contract'

/** A request that waits for its answer. It ends once; after that no callback is called. */
export class Pending {
  live = true
  readonly result: Promise<ChatCompletion | undefined>
  private resolve!: (completion?: ChatCompletion) => void
  private reject!: (error: Error) => void

  constructor(readonly request: ChatRequest) {
    this.result = new Promise((resolve, reject) => Object.assign(this, { resolve, reject }))
  }

  deliver(pieces: ChatPiece[] = []) {
    pieces.forEach(piece => this.live && this.request.onMessage?.(piece))
  }

  /** Without a completion, the request ends without an answer and no callback is called. */
  complete(completion?: ChatCompletion) {
    if (!this.abandon())
      return
    this.resolve(completion)
    if (completion)
      this.request.onComplete?.(completion)
  }

  fail(reason: unknown) {
    if (!this.abandon())
      return
    const error = reason instanceof Error ? reason : new Error(String(reason))
    this.reject(error)
    this.request.onError?.(error)
  }

  /** Ends the request silently; returns whether it was still live. */
  abandon(): boolean {
    const wasLive = this.live
    this.live = false
    return wasLive
  }
}
