import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { calculateDaysDifference, chatTime, dealHoursTime, futureDate, getDay, getHMSArr, getOffsetDateOnly, getTime, getWeek, parseTime } from '@/models/common/dates'

beforeAll(() => vi.useFakeTimers({ now: new Date('2025-01-01T00:30:00') }))
afterAll(() => vi.useRealTimers())

const evening = new Date(2024, 11, 31, 21, 5, 9).getTime()

describe('parseTime', () => {
  it.each([
    [evening, undefined, '2024-12-31 21:05:09'],
    [evening / 1000, undefined, '2024-12-31 21:05:09'],
    [String(evening), 'yyyy-mm-dd hh:ii:ss', '2024-12-31 21:05:09'],
    [new Date(evening), 'y年m月d日 h:i', '2024年12月31日 21:05'],
    ['2024-12-31 21:05:09', 'hh:ii:ss', '21:05:09'],
    ['2024/12/31', 'y-m-d h:i 周a', '2024-12-31 00:00 周二'],
    // A date alone is that day here, not midnight in Greenwich.
    ['2024-12-31', undefined, '2024-12-31 00:00:00'],
    [evening, 'ymd', '31'],
    ['later', 'y-m-d', '0-0-0'],
    [0, undefined, ''],
  ])('%s by %s is %s', (time, pattern, text) => expect(parseTime(time, pattern)).toBe(text))
})

it.each([
  [undefined, '刚刚'],
  [Date.parse('2025-01-01T00:01:00'), '00:01'],
  [evening / 1000, '昨天21:05'],
  [Date.parse('2025-02-03T04:05:00'), '02月03日 04:05'],
  [Date.parse('2024-12-30T21:05:00'), '2024年12月30日 21:05'],
])('a chat shows %s as %s', (time, text) => expect(chatTime(time)).toBe(text))

it('counts calendar days', () => {
  expect([getDay(0), getDay(-1), getDay(31)]).toEqual(['2025-01-01', '2024-12-31', '2025-02-01'])
  expect(futureDate(1, 3)).toEqual([
    { year: '2025', month: '01', day: '02', week: 4 },
    { year: '2025', month: '01', day: '03', week: 5 },
  ])
  expect(futureDate(1)).toEqual([])
  expect(calculateDaysDifference('2024-12-30')).toBe(2)
  expect(calculateDaysDifference('2024-12-30 12:00:00', '2024-12-29')).toBe(-2)
})

it.each([
  ['2024-12-31', 1, '2025-01-01'],
  ['2024-3-1', -1, '2024-02-29'],
  ['', 0, '2025-01-01'],
  ['2023-02-29', 0, ''],
  ['2023-13-01', 0, ''],
  ['2023-02', 0, ''],
  ['tomorrow', 1, ''],
])('%s and %i days is %s', (day, days, result) => expect(getOffsetDateOnly(day, days)).toBe(result))

it('splits and joins times of day', () => {
  expect([0, 3600 * 8.5, 86400 + 3600, 86400 * 3].map(getTime)).toEqual(['00:00', '08:30', '次日01:00', '3日后00:00'])
  expect(dealHoursTime('08:30')).toBe(30600)
  expect(dealHoursTime(30600, 'toD')).toBe('08:30')
  expect(dealHoursTime('')).toBe('00:00')
  expect(getHMSArr(86400 + 3600 + 60 + 1.9)).toEqual(['01', '01', '01', '01'])
  expect(getHMSArr(-5)).toEqual([0, 0, 0, 0])
  expect([0, 7, '3', '', 8, null].map(getWeek)).toEqual(['周日', '周日', '周三', '周日', undefined, undefined])
})
