import type { ChosenRole } from '@/models/account/role'
import type { CartLine } from '@/models/cart/cartLine'
import type { Kind, Selection } from '@/models/cart/cartSelection'
import { expect, it } from 'vitest'
import { canSelectAll, isAllSelected, restoreSelection, toggleAll, toggleLine } from '@/models/cart/cartSelection'

const SNACK = 1
const ORDINARY = 2
const shop = { code: 2, id: 'R1' } as ChosenRole
const unit = { code: 1, id: 101 } as ChosenRole
const person = { code: 3, id: '' } as ChosenRole

/** Lines by their goods kinds, with ids from 1; the selected ones by id. */
function cart(kinds: number[], selected: number[] = []): CartLine[] {
  return kinds.map((bookProductSource, i) => ({ id: i + 1, bookProductSource, select: selected.includes(i + 1) } as CartLine))
}

const chosen = (result: Selection | string) => typeof result === 'string' ? result : [result.lines.filter(({ select }) => select).map(({ id }) => id), result.kind]

const MIXED = [ORDINARY, SNACK, ORDINARY]

it.each([
  ['a shop is held to the kind of its first line', shop, [], '', 1, [[1], ORDINARY]],
  ['and refused the other one', shop, [1], ORDINARY, 2, '夜宵商品与普通商品不能混合下单！'],
  ['until nothing is selected', shop, [1], ORDINARY, 1, [[], '']],
  ['a unit may mix', unit, [1], '', 2, [[1, 2], '']],
  ['so may a person', person, [1], '', 2, [[1, 2], '']],
])('a tap on a line: %s', (_, role, selected, kind, id, expected) => {
  const lines = cart(MIXED, selected)
  expect(chosen(toggleLine({ lines, kind: kind as Kind }, lines[id - 1], role))).toEqual(expected)
})

it.each([
  ['a shop with both kinds has to start with a line', shop, MIXED, [], '', '请先选择一个商品'],
  ['then it gets all of that kind', shop, MIXED, [1], ORDINARY, [[1, 3], ORDINARY]],
  ['and loses them again', shop, MIXED, [1, 3], ORDINARY, [[], '']],
  ['a cart of one kind needs no start', shop, [SNACK, SNACK], [], SNACK, [[1, 2], SNACK]],
  ['a unit gets both kinds', unit, MIXED, [], '', [[1, 2, 3], '']],
])('a tap on all: %s', (_, role, kinds, selected, kind, expected) => {
  expect(chosen(toggleAll({ lines: cart(kinds, selected), kind: kind as Kind }, role))).toEqual(expected)
})

it.each([
  [{ isMakeSure: 0, truePrice: 680 }, '请先确认商品价格'],
  [{ isMakeSure: 0, truePrice: 0 }, '请先等待平台审核商品'],
])('self-defined goods without a confirmed price stay out: %o', (fields, text) => {
  const lines = [{ ...cart([ORDINARY])[0], ...fields }]
  expect(toggleLine({ lines, kind: '' }, lines[0], unit)).toBe(text)
  expect(toggleAll({ lines, kind: '' }, unit)).toBe(text)
})

it.each([
  ['a shop starts with nothing', shop, [], '', [[], '']],
  ['a person with everything', person, [], '', [[1, 2, 3], '']],
  ['what was left out stays out', person, [{ id: 2, select: false }], '', [[1, 3], '']],
  ['new goods of the shop\'s kind come selected', shop, [{ id: 1, select: true, bookProductSource: ORDINARY }], '', [[1, 3], ORDINARY]],
  ['new goods of an emptied cart come selected', shop, [{ id: 9, select: false, bookProductSource: SNACK }], SNACK, [[2], SNACK]],
  ['the kind of an order from elsewhere selects nothing', shop, [], SNACK, [[], '']],
  ['a unit keeps its mix', unit, [{ id: 1, select: true, bookProductSource: ORDINARY }, { id: 2, select: true, bookProductSource: SNACK }], '', [[1, 2, 3], '']],
  ['goods that another unit has described select nothing', unit, [{ id: 9, select: true, productGrade: '普通', bookProductSource: ORDINARY }], '', [[], '']],
])('after a load: %s', (_, role, saved, kind, expected) => {
  expect(chosen(restoreSelection(cart(MIXED), saved, kind as Kind, role))).toEqual(expected)
})

it('self-defined goods come unselected, and share no selection with a line of the same id', () => {
  const [ordinary] = cart([ORDINARY])
  const own = { ...ordinary, productGrade: '普通' }
  expect(restoreSelection([ordinary, own], [], '', person).lines.map(({ select }) => select)).toEqual([true, false])
  const saved = [{ ...ordinary, select: false }, { ...own, select: true }]
  expect(restoreSelection([ordinary, own], saved, '', unit).lines.map(({ select }) => select)).toEqual([false, true])
})

it('what was selected in another buyer\'s cart counts for nothing', () => {
  const lines = cart([ORDINARY, ORDINARY]).map(line => ({ ...line, roleCode: 2, relationCode: 'R1' }))
  expect(chosen(restoreSelection(lines, [{ ...lines[0], id: 9, select: true, relationCode: 'R2' }], ORDINARY, shop))).toEqual([[], ORDINARY])
  expect(chosen(restoreSelection(lines, [{ ...lines[0], select: false }], ORDINARY, shop))).toEqual([[2], ORDINARY])
})

it('an empty cart has nothing selected, and all of a kind counts as all', () => {
  expect(isAllSelected({ lines: [], kind: '' })).toBe(false)
  expect(isAllSelected({ lines: cart(MIXED, [1, 3]), kind: ORDINARY })).toBe(true)
  expect(canSelectAll({ lines: [], kind: '' }, shop)).toBe(true)
})
