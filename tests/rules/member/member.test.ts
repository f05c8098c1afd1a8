import { expect, it } from 'vitest'
import { canSign } from '@/models/member/memberPoints'
import { benefitsOf, memberPrices } from '@/models/member/membership'

it.each([
  [3, 0, 3, true],
  [3, 1, 3, false],
  [4, 0, 3, false],
  [0, 0, 0, true],
  [7, 0, 0, true],
  ['7', '0', 0, true],
])('weekday %j with isSign %j can be signed on day %i: %s', (weekDay, isSign, today, can) => {
  expect(canSign({ weekDay, isSign, points: 0.5 }, today)).toBe(can)
})

it('takes the first benefit of each type, and no free deliveries without theirs', () => {
  expect(benefitsOf([{ id: 5, equityType: '2' }, { id: 6, equityType: 2 }])).toEqual({ disFoodTypeId: 5, curFreeDeliverCount: 0 })
})

it.each([
  [{ showPrice: 80, memberPrice: 90, showUnit: '斤' }, 80, '斤'],
  [{ showPrice: null, memberPrice: 90 }, 90, '袋'],
  [{}, 100, '袋'],
])('the member price of %j is %i a %s', (norm, price, unit) => {
  expect(memberPrices({ normWeChartVo: [{ id: 1, truePrice: 100, packgeUnitName: '袋', ...norm }] })).toEqual({ price, former: 100, unit })
})
