/** Each call starts a new request; what it returns tells whether that is still the latest one. */
export function requests(): () => () => boolean {
  let latest = 0
  return () => {
    const mine = ++latest
    return () => mine === latest
  }
}
