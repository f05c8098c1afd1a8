import type { PurchaseListLine } from '@/models/bigB/purchaseList'
import { describe, expect, it } from 'vitest'
import { ownQuantity, priceUnit, typedQuantity } from '@/models/bigB/assortment'
import { dayWithin, deliveryBounds } from '@/models/bigB/orders'
import { allowedAmount, listTotals, tickedLines } from '@/models/bigB/purchaseList'
import { getDay } from '@/models/common/dates'

function line(more: Partial<PurchaseListLine>): PurchaseListLine {
  return { id: 1, productId: 1, productNormId: 10, productName: '土豆', amount: 1, truePrice: 1250, stockCount: 7, fixedAmount: 3, ...more }
}

describe('a line', () => {
  it.each([['0012.345', '12.34'], ['1..5', '1.5'], ['1.2.3', '1.2'], ['1.', '1.'], ['0.5', '0.5'], ['.5', '.5'], ['斤', '']])('keeps of the typed %j: %j', (typed, kept) => {
    expect(typedQuantity(typed)).toBe(kept)
  })

  it.each([
    [{}, 0, 1, false],
    [{}, Number.NaN, 1, false],
    [{}, 2, 2, false],
    [{}, 3, 2, true],
    [{ fixedAmount: 0 }, 8, 7, true],
  ])('%j takes for %d packs %d', (more, wanted, amount, isCut) => {
    expect(allowedAmount(line(more), wanted)).toEqual({ amount, isCut })
  })

  it.each([
    [{ isShowMoney: '2' }, '公斤'],
    [{ unitPrice: '1250' }, '袋'],
    [{ unitPrice: 1250, noteAmount: 1 }, '斤'],
    [{ unitPrice: 250 }, '斤'],
  ])('%j is priced by the %s', (more, unit) => {
    expect(priceUnit(line({ noteAmount: 5, notePackgeUnitName: '公斤', packgeUnitName: '袋', priceUnitName: '斤', ...more }))).toBe(unit)
  })

  it('is edited by its noted amount only where both units are the same', () => {
    expect([1, 2].map(notePackgeUnit => ownQuantity(line({ noteUnit: 1, notePackgeUnit, noteAmount: 2.5, amount: 4 })))).toEqual(['2.5', '4'])
  })
})

it('ticks keep their order, and count for lines of the list that have stock', () => {
  const whole = [line({ id: 1, amount: 0.1, totalTruePrice: 125 }), line({ id: 2, stockCount: 2 }), line({ id: 3, amount: 0.2, totalTruePrice: '250' })]
  const ticked = tickedLines([3, 9, 2, 1], whole)
  expect(ticked.map(({ id }) => id)).toEqual([3, 1])
  expect(listTotals(ticked)).toMatchObject({ count: 0.3, total: 375, real: 375 })
})

it.each([[3, 3], [0, 0], [null, 2]])('with %j advance days a shop orders from day %d to day 15', (days, first) => {
  expect(deliveryBounds(days)).toEqual({ minDate: getDay(first), maxDate: getDay(15) })
})

it.each([[2, ''], [3, getDay(3)], [15, getDay(15)], [16, '']])('a shop that orders 3 days ahead keeps day %d as %j', (ahead, kept) => {
  expect(dayWithin(deliveryBounds(3), getDay(ahead))).toBe(kept)
})
