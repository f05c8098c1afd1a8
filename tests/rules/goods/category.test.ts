/*
 * Replays taps on the sort menu and checks the scroll offset of the category strip. tapSort
 * returns the new entries and choice, or undefined when a tap changes nothing, so tapAll keeps the
 * last state and feeds it to the next tap.
 */
import type { SortChoice } from '@/models/goods/sort'
import { expect, it } from 'vitest'
import { stripOffset } from '@/models/goods/category'
import { firstSort, goodsSorts, tapSort } from '@/models/goods/sort'

/** What each tap on the menu leads to. */
function tapAll(menu: typeof goodsSorts, taps: number[]) {
  let state: { entries: typeof goodsSorts, choice: SortChoice } = { entries: menu, choice: firstSort }
  return taps.map((index) => {
    const changed = tapSort(state.entries, state.choice, index)
    state = changed ?? state
    return changed && [changed.choice.id, changed.choice.value]
  })
}

it('each sort keeps its direction, a second tap turns it round, and the overall sort is chosen once', () => {
  // The fifth tap returns to sort 2 and finds direction 2 as it was left, since each entry keeps
  // its own value.
  expect(tapAll(goodsSorts, [0, 1, 1, 2, 1, 0, 0])).toEqual([undefined, [2, 1], [2, 2], [3, 1], [2, 2], [1, undefined], undefined])
})

it('a menu that begins with a directed sort turns it round at the first tap', () => {
  const menu = [{ id: 2, sortName: '价格', hasType: true, value: 1 }, { id: 3, sortName: '销量', value: 2 }]
  // Sort 3 has no hasType, so its second tap repeats value 2 instead of turning it.
  expect(tapAll(menu, [0, 1, 1])).toEqual([[2, 2], [3, 2], [3, 2]])
})

it.each([[-1, 0], [3, 0], [4, 153], [5, 285]])('the strip of categories shows the neighbour of number %i', (position, offset) => {
  expect(stripOffset(position)).toBe(offset)
})
