/** The runtime and this folder report "operation:fail reason" when the user has cancelled or the device can't do it. */
function reasonOf(error: unknown): string | undefined {
  const { errMsg, message } = (error ?? {}) as { errMsg?: string, message?: string }
  return /:fail(.*)/.exec(errMsg ?? message ?? '')?.[1]
}

export function isCancelled(error: unknown): boolean {
  return /cancel/i.test(reasonOf(error) ?? '')
}

/** Like `orElse`, for requests to the device: `choosePictures(3).catch(ifDeclined([]))`. Anything else is a bug and is thrown on. */
export function ifDeclined<T>(fallback: T) {
  return (error: unknown): T => {
    if (reasonOf(error) === undefined)
      throw error
    return fallback
  }
}
