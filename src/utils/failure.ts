import type { Reply } from '@/config/httpRequest'
import { toast } from '@/platform/dialogs'

/** Tells why a call failed that was sent with `noTip`. */
export function tellFailure(reply: unknown) {
  toast((reply as Reply).data?.desc || '操作失败', { duration: 6000 })
}

/** Makes several calls side by side; each fails for itself, the request layer has told the user. */
export function loadEach(calls: (() => unknown)[]) {
  return Promise.allSettled(calls.map(async call => call()))
}
