import type { StocktakingRecord } from '@/models/warehouse/stocktaking'
import { expect, it } from 'vitest'
import { blankReport, canWithdraw, lacksHandlingType, photosOf, reportBody, reportTag } from '@/models/warehouse/breakage'
import { consignedAmount } from '@/models/warehouse/consignment'
import { offeredCandidates, orderTypeTag } from '@/models/warehouse/outletOrders'
import { boxDecimals, countTag, quantity } from '@/models/warehouse/stock'
import { nodeTitle, startingCounts } from '@/models/warehouse/stocktaking'

it.each([
  ['below both limits', { stockCount: 8, maxNum: 5 }, 3, 3, false],
  ['beyond what may be consigned', { stockCount: 8, maxNum: 5 }, 7, 5, false],
  ['exactly the stock', { stockCount: 8, maxNum: 0 }, 8, 8, true],
  ['allowed, but beyond the stock', { stockCount: 8, maxNum: 20 }, 12, 8, true],
  ['none of what is sold out', { stockCount: 0 }, 0, 0, false],
])('a consigned amount %s', (_, goods, wanted, amount, isAllStock) => {
  expect(consignedAmount(goods, wanted)).toEqual({ amount, isAllStock })
})

it('a rack starts at its own count, 0 included, and without one at its book stock', () => {
  const batchVoList = [{ stocktakingNum: 2.5, rackBookInventory: 9 }, { stocktakingNum: 0, rackBookInventory: 9 }, { stocktakingNum: null, rackBookInventory: 9 }, {}]
  expect(startingCounts({ stocktakingNum: 40, batchVoList } as StocktakingRecord)).toEqual([2.5, 0, 9, 0])
})

it.each([[[1, 40], '袋', 0], [[1, 40], '斤', 2], [[2.5, 0], '箱', 2], [[1, 1.125], '斤', 3], [[0.1 + 0.2, 0], null, 2]])('a box for %o %s takes %i decimals', (figures, unit, decimals) => {
  expect(boxDecimals(figures, unit)).toBe(decimals)
})

it.each([[0.1 + 0.2, '0.3斤'], [0, '0斤'], [null, '斤']])('a quantity of %s 斤 reads "%s"', (amount, text) => {
  expect(quantity(amount, '斤')).toBe(text)
})

it.each([['2026-03-10 00:30:00', '今天'], ['2026-03-09 09:00:00', '1天前'], [null, '']])('a count of %s is titled "%s"', (operateTime, title) => {
  expect(nodeTitle({ operateTime }, '2026-03-10 08:00:00')).toBe(title)
})

it.each([[0, '待盘点'], ['1', '待盘定'], [7, '已盘点'], [null, undefined]])('the counting state %s is tagged %s', (pdStatus, label) => {
  expect(countTag({ pdStatus })?.label).toBe(label)
})

it.each([
  [{ state: 0, takeState: 0, handleWay: 1 }, true, undefined],
  [{ state: 1, takeState: 1, handleWay: 1 }, false, '已取货'],
  [{ state: 3, takeState: 1, handleWay: 1 }, false, '已撤回'],
  [{ state: 3, takeState: 0, handleWay: 1 }, false, '已撤回'],
  [{ state: 0, takeState: 0, handleWay: 2 }, false, undefined],
])('the report %o can be withdrawn: %s', (report, withdrawable, tag) => {
  expect([canWithdraw({ id: 1, ...report }), reportTag({ id: 1, ...report })?.label]).toEqual([withdrawable, tag])
})

it.each([['["a.jpg"]', ['a.jpg']], ['a.jpg', []], ['{"a":1}', []], ['', []], [null, []]])('the picture text %s holds %o', (imgUrl, photos) => {
  expect(photosOf({ imgUrl })).toEqual(photos)
})

it('a handling type is asked for and sent only when the driver takes the goods', () => {
  const offered = [{ value: '1', label: '退回供应商' }]
  const destroyed = { ...blankReport(), handleWay: 2 }
  expect([lacksHandlingType(blankReport(), offered), lacksHandlingType(blankReport(), []), lacksHandlingType(destroyed, offered)]).toEqual([true, false, false])
  expect(reportBody({ productId: 1, storageCode: 'W' }, { ...destroyed, productRemoval: '1' })).not.toHaveProperty('productRemoval')
})

it.each([[11, 11], [12, 10]])('of %i orders found %i are offered', (length, offered) => {
  expect(offeredCandidates(Array.from({ length }))).toHaveLength(offered)
})

it.each([[3, 'W', '即刻自提'], [3, null, '网点自提'], [1, 'W', undefined]])('an order of kind %i at %s is tagged %s', (onlineFlag, storageCode, tag) => {
  expect(orderTypeTag({ id: 1, bookCode: 'DD1', state: 31, onlineFlag, storageCode })).toBe(tag)
})
