import type { Code } from '../../common/codes'
import dayjs from 'dayjs'

/** The work for which the platform sets a time of day. */
export enum DeadlineSource {
  MakeUp = 2,
  ReportBack = 3,
}

export interface DayDeadline {
  finishTime?: string | null
}

export const USUAL_DEADLINE = '2:40'

const TODAY_UNTIL_HOUR = 10

/** The delivery that a supplier is working on: today's in the morning, then tomorrow's. */
export function defaultDeliveryDate(now: number): string {
  return dayjs(now).add(dayjs(now).hour() < TODAY_UNTIL_HOUR ? 0 : 1, 'day').format('YYYY-MM-DD')
}

/** Until when a record awaits the supplier's answer, in milliseconds; 0 when it names no time. */
export function timeoutOf({ timeoutValue }: { timeoutValue?: Code | null }): number {
  return Number.isFinite(Number(timeoutValue)) ? Number(timeoutValue) : 0
}
