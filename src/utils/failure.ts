import type { App } from 'vue'
import { CallError, failedCall, reportBug } from '@/config/callError'
import { toast } from '@/platform/dialogs'

/** Tells why a call failed that was sent with `noTip`. */
export function tellFailure(error: unknown) {
  toast(failedCall(error).desc || '操作失败', { duration: 6000 })
}

/** Makes several calls side by side; each fails for itself, the request layer has told the user. */
export async function loadEach(calls: (() => unknown)[]) {
  await Promise.all(calls.map(async call => call()).map(done => done.catch(reportBug)))
}

/** A handler may let a failed call end it: the user has been told. Only bugs are reported. */
export function installFailureReport(app: App) {
  app.config.errorHandler = reportBug
  // #ifdef H5
  window.addEventListener('unhandledrejection', event => event.reason instanceof CallError && event.preventDefault())
  // #endif
}
