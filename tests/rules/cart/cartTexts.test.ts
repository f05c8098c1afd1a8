import type { ChosenRole } from '@/models/account/role'
import type { CartLine } from '@/models/cart/cartLine'
import { expect, it } from 'vitest'
import { cartTotals, typedAmount } from '@/models/cart/cartLine'
import { deliveryGapText, linePrice, orderWindowText, reductionText, specText } from '@/models/cart/cartTexts'

const line = (fields: Partial<CartLine>) => fields as CartLine
const plain = (parts: { text: string }[]) => parts.map(({ text }) => text).join('')

const LIMITED = { stockSale: 1, stockCount: 9, normAmount: 2 }

it.each([
  ['2.6', LIMITED, 3, undefined],
  ['', LIMITED, 1, '最少购买1件'],
  ['8', LIMITED, 4, '当前可购买数量:4'],
  ['3', { ...LIMITED, stockCount: 1 }, 1, '当前可购买数量:0'],
  ['10000', { stockSale: 0, stockCount: 1 }, 10000, undefined],
  ['12000', {}, 10000, '最多只能购买10000件'],
])('a typed amount of "%s" for %o', (text, fields, amount, message) => {
  expect(typedAmount(line(fields), text)).toEqual({ amount, message })
})

const SHOP = { code: 2, id: 'R1' } as ChosenRole
const PERSON = { code: 3, id: '' } as ChosenRole
const PACK = { supplierId: 4, normAmount: 1, noteAmount: 10, priceUnitName: '盒', packgeUnitName: '箱' }

it.each([
  [{ skuValue: '整箱 10盒', ...PACK }, SHOP, '整箱 10盒'],
  [{ normAmount: 20, priceUnitName: '斤', packgeUnitName: '袋', stockSale: 1, stockCount: 8 }, SHOP, '20斤/袋 剩余8斤'],
  [{ normAmount: 1, priceUnitName: '斤', packgeUnitName: '斤', stockSale: 1, stockCount: 11 }, SHOP, '1斤'],
  [PACK, SHOP, '10盒/箱'],
  [PACK, PERSON, '1箱'],
  [{ ...PACK, priceUnitName: '箱' }, SHOP, '10箱'],
])('the norm of %o', (fields, role, text) => {
  expect(specText(line(fields), role)).toBe(text)
})

it.each([
  ['by the unit', { truePrice: 5200, unitPrice: 260, normAmount: 20, noteAmount: 20, priceUnitName: '斤', packgeUnitName: '袋' }, 260, '斤'],
  ['by the pack', { truePrice: 30500, unitPrice: 30500, noteAmount: 10, supplierId: 4, priceUnitName: '盒', packgeUnitName: '箱' }, 30500, '箱'],
  ['by a pack named like its units', { truePrice: 900, unitPrice: 900, noteAmount: 10, supplierId: 4, priceUnitName: '盒', packgeUnitName: '盒' }, 900, '10盒'],
  ['by half a unit', { truePrice: 500, unitPrice: 500, noteAmount: 0.5, supplierId: 4, priceUnitName: '斤', packgeUnitName: '斤' }, 500, '0.5斤'],
  ['a discount is on the whole norm', { truePrice: 4940, unitPrice: 260, ratio: 9.5, normAmount: 20, noteAmount: 20, priceUnitName: '斤', packgeUnitName: '袋' }, 4940, '袋'],
])('a price %s', (_, fields, amount, unit) => {
  expect(linePrice(line(fields))).toEqual({ amount, unit })
})

const tiers = [{ id: 1, fullNumber: 10000, subtractNumber: 1000 }, { id: 2, fullNumber: 20000, subtractNumber: 3000 }]

it.each([
  [0, '首单满100.00减10.00，满200.00减30.00'],
  [8000, '首单满100.00减10.00，还差20.00'],
  [15000, '已享满100.00减10.00，再买50.00元可享200.00减30.00'],
  [20000, '已享满200.00减30.00'],
])('the reduction at %i fen', (truePrice, text) => {
  expect(plain(reductionText(cartTotals([line({ truePrice, amount: 1, select: true })], tiers), tiers))).toBe(text)
})

it.each([
  ['a fee', 4500, 500, false, '实付金额不满50.00元收5.00元运费，还差5.00元'],
  ['no fee', 4500, 0, false, ''],
  ['a minimum', 4500, 500, true, '温馨提示：满50.00元起送，还差5.00元'],
  ['enough', 5000, 500, false, ''],
])('what is missing for the delivery: %s', (_, real, deliverPrice, isMinimum, text) => {
  expect(plain(deliveryGapText(real, { deliverPrice, deliveryFeeBigBookPrice: 5000 }, isMinimum))).toBe(text)
})

it('the hours for orders go on after midnight', () => {
  expect(orderWindowText({ startTime: 8 * 3600, endTime: 25 * 3600 })).toBe('温馨提示：平台下单时间为08:00-25:00')
  expect(orderWindowText({})).toBe('')
})
