import type { CartLine } from '@/models/cart/cartLine'
import type { Norm, Product } from '@/models/goods/product'
import { expect, it } from 'vitest'
import { cartTotals, readCartLine } from '@/models/cart/cartLine'
import { addCartRecord, shortageText, Step, stepAmount } from '@/models/cart/cartStep'
import { deliveryText, parseDeliveryText } from '@/models/order/deliveryText'

const line = (fields: Partial<CartLine>) => readCartLine({ id: 1, productId: 1, productNormId: 1, productName: '土豆', amount: 1, truePrice: 0, select: true, ...fields })

const tiers = [{ id: 1, fullNumber: 10000, subtractNumber: 1000 }, { id: 2, fullNumber: 20000, subtractNumber: 3000 }]

it.each([
  ['nothing selected', [line({ truePrice: 15000, select: false })], { count: 0, total: 0, reduction: 0, real: 0, gap: 10000 }],
  ['below the first tier', [line({ truePrice: 4000, amount: 2 })], { total: 8000, reduction: 0, gap: 2000 }],
  ['a threshold that is met exactly counts', [line({ truePrice: 10000 })], { reduction: 1000, real: 9000, gap: 10000 }],
  ['the last tier', [line({ truePrice: '5000', amount: 3 }), line({ truePrice: 5000 })], { count: 4, total: 20000, reduction: 3000, real: 17000, next: undefined, gap: 0 }],
  ['member-equity goods are free', [line({ truePrice: 9900, equityType: 1 })], { count: 1, total: 0 }],
])('totals: %s', (_, lines, expected) => {
  expect(cartTotals(lines, tiers)).toMatchObject(expected)
})

it('totals without tiers are the goods total', () => {
  expect(cartTotals([line({ truePrice: 333, amount: 3 })])).toMatchObject({ total: 999, real: 999, reached: undefined, next: undefined })
})

const norm: Norm = { id: 7, amount: 0.5, normShoppingCartCount: 2 }
const product: Product = { id: 3, productName: '土豆', stockSale: 1, stockCount: 1, stock: 5, shoppingCartCount: 4, normWeChartVo: [norm, { id: 8, amount: 1, fullPrice: 9 }] }

it.each([
  ['half units are rounded down', product, Step.NormUp, undefined],
  ['one more than the stock', { ...product, stockCount: 0 }, Step.NormUp, '当前可购买数量:0'],
  ['of whole products only the chosen norm counts', { ...product, stock: 2 }, Step.ProductUp, undefined],
  ['one whole product more than the stock', { ...product, stock: 1 }, Step.ProductUp, '库存不足啦！'],
  ['down is never refused', { ...product, stockCount: 0 }, Step.NormDown, undefined],
  ['unlimited stock', { ...product, stockSale: 0, stockCount: 0 }, Step.NormUp, undefined],
])('stock of a step: %s', (_, goods, step, text) => {
  expect(shortageText(goods, norm, step)).toBe(text)
})

it('sends the change of a norm, the new count of a whole product', () => {
  expect([Step.NormDown, Step.NormUp, Step.ProductDown, Step.ProductUp].map(step => stepAmount(product, step))).toEqual([-1, 1, 3, 5])
})

it('takes the full price from the first norm and leaves out what is not set, markup too', () => {
  const goods = { ...product, productName: '<span style="color:red">土</span>豆', normWeChartVo: [{ id: 7, fullPrice: 5000 }, { id: 8 }], storageCode: '', isWholesale: 1 }
  expect(addCartRecord(goods, { id: 8 }, 1, { code: 3, id: '', name: '个人用户' })).toEqual({
    relationCode: '',
    roleCode: 3,
    productId: 3,
    productNormId: 8,
    productName: '土豆',
    productPic: undefined,
    bookProductSource: 2,
    amount: 1,
    isSelfExtract: 2,
    isWholesale: 1,
    fullPrice: 5000,
    newVersion: 1,
  })
})

it('reads back the delivery text that it writes', () => {
  const window = { today: true, start: '14:00', end: '18:00' }
  expect(deliveryText(window)).toBe('预计今日14:00-18:00可送达')
  expect(parseDeliveryText(deliveryText(window))).toEqual(window)
  expect(parseDeliveryText('预计次日05:00-25:00可送达')).toEqual({ today: false, start: '05:00', end: '25:00' })
  expect(parseDeliveryText('')).toBeUndefined()
})
