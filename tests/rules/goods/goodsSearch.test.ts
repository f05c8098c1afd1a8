import { expect, it } from 'vitest'
import { chosenOf, toggleValue } from '@/models/goods/goodsSearch'

const groups = ['规格', '等级'].map(keyName => ({ keyType: keyName, keyName, valueName: ['a', 'b'] }))

it('values keep the order in which they were chosen, and groups that arrive again keep their values', () => {
  const values = ['b', 'c', 'a', 'c'].reduce(toggleValue, [])
  expect(values).toEqual(['b', 'a'])
  expect(chosenOf(groups, { 等级: values, 产地: ['c'] })).toEqual({ 规格: [], 等级: ['b', 'a'] })
})
