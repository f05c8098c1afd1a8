/** The runtime tells a reason in `errMsg`, an error in `message`. */
export function reasonOf(error: unknown): string {
  const { errMsg, message } = (error ?? {}) as { errMsg?: string, message?: string }
  return errMsg ?? message ?? ''
}

/** The user has changed their mind. */
export function isCancelled(error: unknown): boolean {
  return /cancel|取消/i.test(reasonOf(error))
}

/** The runtime and this folder fail with "operation:fail reason": the user has cancelled, or the device can't. */
function isDeclined(error: unknown): boolean {
  return /:fail/.test(reasonOf(error))
}

/** Like `orElse`, for requests to the device: `choosePictures(3).catch(ifDeclined([]))`. Anything else is a bug and is thrown on. */
export function ifDeclined<T>(fallback: T) {
  return (error: unknown): T => {
    if (!isDeclined(error))
      throw error
    return fallback
  }
}
