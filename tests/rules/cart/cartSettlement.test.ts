import type { ChosenRole } from '@/models/account/role'
import type { CartLine } from '@/models/cart/cartLine'
import { expect, it } from 'vitest'
import { deliveryOf, missingLines, readDeliverySet, refusalOf } from '@/models/cart/settlement'

const line = (fields: Partial<CartLine> = {}): CartLine => ({ id: 1, productId: 1, productNormId: 1, productName: '土豆', amount: 2, truePrice: 100, bookProductSource: 2, ...fields })

const shop = { code: 2, id: 'R1' } as ChosenRole
const person = { code: 3, id: '' } as ChosenRole
const window = { deliveryStartTime: '14:00', deliveryEndTime: '18:00' }
const sameDay = readDeliverySet({ restGroupDeliveryType: 1, isToday: 1, ...window }, { latest: '' })
const both = readDeliverySet({ restGroupDeliveryType: 2, isToday: 2, deliveryStartTime: '05:00', deliveryEndTime: '09:00' }, sameDay)

const TODAY = '预计今日14:00-18:00可送达'
const TOMORROW = '预计次日05:00-09:00可送达'
const TODAYS_HOURS_TOMORROW = '预计次日14:00-18:00可送达'
const fixed = (sendDate: string) => ({ sendDate, isSelectDate: false })

const today = line({ deliveryType: 1 })
const nextDay = line({ deliveryType: 2 })
const snack = line({ bookProductSource: 1, deliveryType: 1 })

it.each([
  ['same-day goods in the morning', 11, shop, [today], both, fixed(TODAY)],
  ['next-day goods', 11, shop, [nextDay], both, fixed(TOMORROW)],
  ['next-day goods where only today\'s hours are set', 11, shop, [nextDay], sameDay, fixed(TODAYS_HOURS_TOMORROW)],
  ['both: the buyer chooses', 11, shop, [today, nextDay], both, undefined],
  ['goods for either day: the buyer sets the date later', 11, shop, [line()], both, { sendDate: TOMORROW, isSelectDate: true }],
  ['snacks in the morning', 11, shop, [snack], both, fixed(TODAY)],
  ['from noon on everything comes tomorrow', 12, shop, [today, nextDay], both, fixed(TOMORROW)],
  ['snacks too, at their hours', 13, shop, [snack], both, fixed(TODAYS_HOURS_TOMORROW)],
  ['a person has days of their own', 11, person, [today, nextDay], both, { sendDate: TOMORROW }],
])('delivery of %s', (_, hour, role, lines, texts, expected) => {
  expect(deliveryOf(lines, role, texts, new Date(2026, 0, 5, hour))).toEqual(expected)
})

const LIMITED = { stockSale: 1, stockCount: 1, priceUnitName: '斤' }
const own = { productGrade: '普通', isMakeSure: 1, productNormId: undefined as any }

it.each([
  ['nothing selected', [], '请选择商品'],
  ['a norm that is in the cart twice, before its stock', [line(LIMITED), line({ id: 2 })], /^商品（土豆在购物车中存在多条记录/],
  ['more than the stock, before mixed kinds', [line(LIMITED), line({ id: 2, productNormId: 2, bookProductSource: 1 })], '商品（土豆剩余库存1斤）库存不足!'],
  ['unlimited goods never run out', [line({ stockSale: 0, stockCount: 0 })], undefined],
  ['mixed kinds, before mixed buyers', [line({ govEnterId: 5 }), line({ id: 2, productNormId: 2, bookProductSource: 1 })], '普通商品与夜宵商品不能混合购买，请检查！'],
  ['lines for one shop and lines for none', [line({ govEnterId: 5 }), line({ id: 2, productNormId: 2 })], '不能混合店铺购买！'],
  ['a line whose price is withheld', [line({ truePrice: null })], '商品（土豆）暂无价格，请刷新后重试'],
  ['a gift costs nothing', [line({ truePrice: 0 })], undefined],
  ['a line without an amount', [line({ amount: 0 })], '土豆'],
  ['self-defined goods alone', [line(own)], '自定义商品必须搭配普通商品购买！'],
  ['with others', [line(own), line({ id: 2 })], undefined],
])('refuses %s', (_, lines, text) => {
  const refusal = refusalOf(lines, lines)?.text
  if (text instanceof RegExp)
    expect(refusal).toMatch(text)
  else
    expect(refusal).toBe(text)
})

it('finds what can no longer be had; self-defined goods are never missing', () => {
  const selected = [line(), line({ id: 2 }), line({ id: 3 }), line({ id: 4, productGrade: '普通' })]
  const current = [line({ stockSale: 1, stockCount: 1 }), line({ id: 2, stockSale: 0, stockCount: 0 })]
  expect(missingLines(selected, current).map(({ id, stateType }) => [id, stateType])).toEqual([[1, 1], [3, 2]])
})
