import { expect, it } from 'vitest'
import { deliveryDays, firstSlot, freeDeliveryFrom, instantSlot, openWindows, slotOfText } from '@/models/checkout/delivery'

const at = (time: string) => new Date(`2025-03-01T${time}`).getTime()
const now = at('09:40:59')
const windows = [36000, 36600, 36660].map(endTime => ({ startTime: 18000, endTime }))

it.each([
  [4, false, false, '01 02 03 04', '02'],
  [4, true, false, '02 03 04', '02'],
  [2, true, true, '03', '03'],
  [4, false, true, '03 04', '03'],
  [1, false, false, '01', undefined],
])('%i days, personal %s, next-day goods %s', (dayNum, personal, nextDayGoods, offered, chosen) => {
  const days = deliveryDays(dayNum, { personal, nextDayGoods }, now)
  expect(days.map(day => day.slice(8)).join(' ')).toBe(offered)
  expect(firstSlot(days, windows, now)?.deliveryDate.slice(8)).toBe(chosen)
})

it('a window of today is open while more than half an hour is left, counted in minutes', () => {
  expect(openWindows(windows, '2025-03-01', now)).toEqual([windows[2]])
  expect(openWindows(windows, '2025-03-02', now)).toEqual(windows)
})

it.each([
  ['预计今日14:30-18:00可送达', { deliveryDate: '2025-03-01', beginTime: 50400, endTime: 64800 }],
  ['预计次日05:00-09:00可送达', { deliveryDate: '2025-03-02', beginTime: 18000, endTime: 32400 }],
  ['2025-03-04 05:00-09:00', { deliveryDate: '2025-03-04', beginTime: 18000, endTime: 32400 }],
  ['预计次日undefined-undefined可送达', undefined],
])('reads "%s"', (text, slot) => {
  expect(slotOfText(text, now)).toEqual(slot)
})

it('an instant delivery may arrive on the next day', () => {
  expect(instantSlot({ deliveryTime: 30 }, at('23:50:00'))).toEqual({ deliveryDate: '2025-03-02', beginTime: 85800, endTime: 1200 })
})

it('delivery is free from another amount outside the home area', () => {
  const set = { defaultAreaCode: '52', deliveryFeeBigBookPrice: 8800, cqdeliveryFeeFeeBigBookPrice: 20000 }
  expect(['52', '50'].map(areaCode => freeDeliveryFrom({ ...set, areaCode }))).toEqual([8800, 20000])
})
