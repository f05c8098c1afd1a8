/** Each call starts a new question; what it returns tells whether that is still the latest one. */
export function questions(): () => () => boolean {
  let latest = 0
  return () => {
    const mine = ++latest
    return () => mine === latest
  }
}
