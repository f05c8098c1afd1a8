import { CallError, failedCall, reportBug } from '@/config/callError'
import { toast } from '@/platform/dialogs'
import { isLoginOffered } from '@/utils/account/session'

/** Tells why a call failed, long enough to be read. */
export function tellFailure(error: unknown) {
  const { isExpired, desc } = failedCall(error)
  if (!isExpired || !isLoginOffered())
    toast(desc || '操作失败', { duration: 6000 })
}

/** Tells of an ended session, which the request layer tells only once, and passes the failure on. */
export function tellExpired(error: unknown): never {
  if (failedCall(error).isExpired)
    tellFailure(error)
  throw error
}

/** Makes several calls at the same time. One failure doesn't stop the others, and the request layer tells the user. */
export async function loadEach(calls: (() => unknown)[]) {
  await Promise.all(calls.map(async call => call()).map(done => done.catch(reportBug)))
}

/** A failed call that nobody waits for has been told to the user; the browser need not report it too. */
export function installFailureReport() {
  // #ifdef H5
  window.addEventListener('unhandledrejection', event => event.reason instanceof CallError && event.preventDefault())
  // #endif
}
