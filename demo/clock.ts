export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** The backend's time: it runs like the machine's, from wherever a test has set it. */
export function createClock() {
  let lead = 0
  return {
    now: () => Date.now() + lead,
    setClock(time: number) {
      lead = time - Date.now()
    },
  }
}
