import { expect, it } from 'vitest'
import { getUnitName } from '@/models/supplier/priceUnits'
import { businessChange } from '@/models/supplier/supplier'
import { servedWaves } from '@/models/supplier/waves'

it.each([
  ['3, 1', {}, [1, 3], 1],
  ['2,3', {}, [2, 3], 2],
  ['', {}, [1, 2, 3], 1],
  [null, { unnamed: 'none' }, [1, 2, 3], undefined],
  ['4', { unnamed: 'none' }, [1, 2, 3], 1],
  ['4', { unknown: 'none' }, [], undefined],
  ['早,晚', { unknown: 'none' }, [1, 2, 3], 1],
] as const)('the waves %j under %j are %j, beginning with %j', (named, rules, offered, first) => {
  const { waves, chosen } = servedWaves(named, rules)
  expect([waves.map(({ value }) => value), chosen]).toEqual([offered, first])
})

it.each([[undefined, '斤'], ['4', '千克'], [20, '毫升'], [43, '双'], [0, null], [44, null]])('the unit %j is %j', (code, name) => {
  expect(getUnitName(code)).toBe(name)
})

it.each([[1, 0, 'close'], [3, null, 'open'], [1, 1, 'pending'], [3, 1, 'pending'], [0, 1, undefined], [2, 0, undefined]])('in state %j, examined %j, the business can %j', (state, examineState, change) => {
  expect(businessChange({ id: 1, state, examineState })).toBe(change)
})
