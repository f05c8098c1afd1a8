/** The runtime and this folder fail with "operation:fail reason": the user has cancelled, or the device can't. */
function isDeclined(error: unknown): boolean {
  const { errMsg, message } = (error ?? {}) as { errMsg?: string, message?: string }
  return /:fail/.test(errMsg ?? message ?? '')
}

/** `orElse` for what the device is asked: `choosePictures(3).catch(ifDeclined([]))`. Anything else is a bug and is thrown on. */
export function ifDeclined<T>(fallback: T) {
  return (error: unknown): T => {
    if (!isDeclined(error))
      throw error
    return fallback
  }
}
