import process from 'node:process'
import dayjs from 'dayjs'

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

const ZONE_SCRIPT = `<script>document.cookie = 'zone=' + Intl.DateTimeFormat().resolvedOptions().timeZone</script>`

/** Makes the page send its time zone with every call. */
export const withZone = (html: string) => html.replace('<head>', `<head>${ZONE_SCRIPT}`)

/** Takes over the browser's time zone, so that the backend has the same dates. */
export function adoptZone(cookies = '') {
  const zone = /\bzone=(\w[\w/+-]*)/.exec(cookies)?.[1]
  if (zone && zone !== process.env.TZ)
    process.env.TZ = zone
}

export const dayOf = (time: number) => dayjs(time).format('YYYY-MM-DD')
export const timeText = (time: number) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

/** Whether a time lies between two days or times of a filter, both included; an empty one is no limit. */
export function isWithin(time: number, from?: string, to?: string): boolean {
  return (!from || timeText(time) >= from) && (!to || timeText(time).slice(0, to.length) <= to)
}
