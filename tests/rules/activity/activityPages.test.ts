import type { Norm, Product } from '@/models/goods/product'
import { expect, it } from 'vitest'
import { cardPrice, cheapestNormIndex } from '@/models/activity/activityGoods'
import { detailsAfterMove } from '@/models/activity/dishSwipe'
import { categorySearch, readColour, readPicture } from '@/models/activity/links'
import { goodsOfType, periodToShow } from '@/models/activity/seckill'
import { nextTurn, slotState, soldShare } from '@/models/activity/timedSale'

const norm: Norm = { id: 1, showPrice: 250, showUnit: '份', truePrice: 900, unitPrice: 300, priceUnitName: '斤', packgeUnitName: '箱', noteAmount: 3 }
function product(more: Partial<Product>, ...norms: Partial<Norm>[]): Product {
  return { id: 1, productName: '土豆', floorPrcie: 200, normWeChartVo: norms.map(each => ({ ...norm, ...each })), ...more }
}
const supplied = { supplierId: 4 }

it.each([
  ['own goods', product({}, {}), false, { amount: 250, from: false, unit: '份' }],
  ['a supplier\'s by the unit', product(supplied, {}), false, { amount: 250, from: false, unit: '斤' }],
  ['a supplier\'s by the package', product(supplied, { unitPrice: 900 }), false, { amount: 900, from: false, unit: '箱' }],
  ['a package named like the unit', product(supplied, { unitPrice: 900, packgeUnitName: '斤' }), false, { amount: 900, from: false, unit: '3斤' }],
  ['a supplier\'s among the hot goods', product(supplied, { unitPrice: 900 }), true, { amount: 200, from: false, unit: '箱' }],
  ['own hot goods', product({}, {}), true, { amount: 250, from: false, unit: '份' }],
  ['no shown price', product({ floorPrcie: null, floorPrice: 180 }, { showPrice: null }, {}), false, { amount: 180, from: true, unit: '份' }],
  ['no norms', product({}), false, undefined],
])('prices the card of %s', (_, goods, hot, line) => {
  expect(cardPrice(goods, { hot })).toEqual(line)
})

it('takes the norm named as the cheapest, else the first', () => {
  expect([7, 9].map(minNormId => cheapestNormIndex(product({ minNormId }, {}, { id: 7 })))).toEqual([1, 0])
})

it('matches a category by its whole id, and shows all without one', () => {
  const goods = [{ firstTypeId: 1 }, { firstTypeId: 12 }, { firstTypeId: 21 }, {}]
  expect(['1', 'all', undefined].map(id => goodsOfType(goods, id).length)).toEqual([1, 4, 4])
})

it.each([
  ['the running period', '231', undefined, 1],
  ['none before the first one', '211', undefined, undefined],
  ['the chosen one', '231', 2, 2],
  ['the running one after the chosen one has ended', '231', 0, 1],
  ['the chosen one after all have ended', '222', 1, 1],
])('shows %s', (_, states, chosenId, shownId) => {
  const periods = [...states].map((status, id) => ({ id, status, startTime: '', endTime: '' }))
  expect(periodToShow(periods, chosenId)?.id).toBe(shownId)
})

const at = (seconds: number) => new Date(2025, 4, 6, 0, 0, seconds).getTime()

it.each([[99, 'upcoming', at(100)], [100, 'running', at(200)], [199, 'running', at(200)], [200, 'ended', undefined]])('at second %i a slot is %s', (second, state, turn) => {
  const slot = { id: 1, startt: 100, endt: 200 }
  expect([slotState(slot, at(second)), nextTurn([slot], at(second))]).toEqual([state, turn])
})

it.each([[0, 0, 100], [71, 100, 29], [1, 3, 66], [5, 0, 0]])('%i left of %i is %i percent sold', (stock, initStock, share) => {
  expect(soldShare({ stock, initStock })).toBe(share)
})

it.each([[false, 15, -100, true], [false, 25, -100, false], [false, 0, -80, false], [true, 0, 180, true], [true, -19, 181, false]])(
  'details open: %s, after a move of %i and %i: %s',
  (open, across, down, after) => expect(detailsAfterMove(open, across, down)).toBe(after),
)

it('takes from a link only what a value should be', () => {
  expect(['#fff1ec', 'rgba(0, 0, 0, .5)', 'red;position:fixed', 'url(//a.b)'].map(text => !!readColour(text))).toEqual([true, true, false, false])
  expect(['https://a.b/c.png', 'upload/c.png', 'javascript:http', 'a"><b'].map(text => !!readPicture(text))).toEqual([true, true, false, false])
  expect(['12,34,56', '12,34', undefined].map(categorySearch)).toEqual([{ parentIds: '12,34', typeId: '56' }, { parentIds: '12,34', typeId: '' }, { parentIds: '', typeId: '' }])
})
