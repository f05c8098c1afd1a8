import type { Dayjs } from 'dayjs'
import dayjs from 'dayjs'

/** Unix seconds (10 digits) or milliseconds, a date text in local time, or a date. */
export type Time = number | string | Date | null | undefined

const DAY = 'YYYY-MM-DD'
const MINUTE = 'HH:mm'
const FIELDS: Record<string, string> = { y: 'YYYY', m: 'MM', d: 'DD', h: 'HH', i: 'mm', s: 'ss' }
const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六', '周日']

/** Each run of the letters y, m, d, h, i, s, a (weekday) in the pattern becomes one field, that of its last letter. */
export function parseTime(time: Time, pattern = 'y-m-d h:i:s'): string {
  if (!time)
    return ''
  const date = dateOf(time)
  return pattern.replace(/[ymdhisa]+/g, (run) => {
    if (!date.isValid())
      return '0'
    const field = run.slice(-1)
    return field === 'a' ? WEEKDAYS[date.day()][1] : date.format(FIELDS[field])
  })
}

/** As chats write a time: only hours and minutes for today, more of the date the further back it lies. */
export function chatTime(time: Time): string {
  if (!time)
    return '刚刚'
  const date = dateOf(time)
  const now = dayjs()
  if (date.isSame(now, 'day'))
    return date.format(MINUTE)
  if (date.isSame(now.subtract(1, 'day'), 'day'))
    return date.format(`昨天${MINUTE}`)
  return date.format(`${date.isSame(now, 'year') ? '' : 'YYYY年'}MM月DD日 ${MINUTE}`)
}

/** The date `days` days after today. */
export function getDay(days: number): string {
  return dayjs().add(days, 'day').format(DAY)
}

export const monthOf = (day: string) => day.slice(0, 7)

/** The date `days` days after `day`, or after today; empty for a text that is no calendar date. */
export function getOffsetDateOnly(day = '', days = 0): string {
  const date = day ? dayjs(day) : dayjs()
  // An impossible day rolls over into the next month.
  return !day || date.format('YYYY-M-D') === day.replace(/-0/g, '-') ? date.add(days, 'day').format(DAY) : ''
}

/** The days from today + `first` up to, not including, today + `end`. */
export function futureDate(first: number, end = 0) {
  return Array.from({ length: Math.max(end - first, 0) }, (_, i) => {
    const date = dayjs().add(first + i, 'day')
    return { year: date.format('YYYY'), month: date.format('MM'), day: date.format('DD'), week: date.day() }
  })
}

/** Whole days from one date to another, or to now. */
export function calculateDaysDifference(from: string, to?: string): number {
  return Math.floor(dayjs(to).diff(dayjs(from), 'day', true))
}

/** What is left of a count-down: days, hours, minutes, seconds. */
export function getHMSArr(seconds?: number): (string | number)[] {
  if (!seconds || seconds < 0)
    return [0, 0, 0, 0]
  return [seconds / 86400, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60].map(twoDigits)
}

/** Seconds after midnight as "HH:MM"; a time on a later day begins with "次日" or "2日后". */
export function getTime(seconds?: number | string | null): string {
  const time = Number(seconds) || 0
  const days = Math.floor(time / 86400)
  return (['', '次日'][days] ?? `${days}日后`) + clock(time % 86400)
}

/** "HH:MM" to seconds after midnight, or back with "toD"; "00:00" for no value. */
export function dealHoursTime(value: number | string | null | undefined, mode: 'toD'): string
export function dealHoursTime(value: string | null | undefined, mode?: 'toS'): number | '00:00'
export function dealHoursTime(value?: number | string | null, mode = 'toS') {
  if (!value)
    return '00:00'
  if (mode === 'toD')
    return clock(Number(value))
  const [hours, minutes] = String(value).split(':').map(Number)
  return hours * 3600 + minutes * 60
}

/** 0 and 7 are both Sunday. */
export function getWeek(day?: number | string | null): string | undefined {
  return day === undefined || day === null ? undefined : WEEKDAYS[Number(day)]
}

export function dateOf(time: Time): Dayjs {
  if (typeof time === 'string' && !/^\d+$/.test(time))
    return dayjs(time)
  const number = Number(time)
  return dayjs(/^\d{10}$/.test(String(time)) ? number * 1000 : number)
}

function clock(seconds: number): string {
  return `${twoDigits(seconds / 3600)}:${twoDigits(seconds / 60 % 60)}`
}

function twoDigits(count: number): string {
  return String(Math.floor(count)).padStart(2, '0')
}
