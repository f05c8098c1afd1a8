/** Returns a function to call at the start of each request; it gives a check whether that request is still the latest one. */
export function requests(): () => () => boolean {
  let latest = 0
  return () => {
    const mine = ++latest
    return () => mine === latest
  }
}
