/*
 * Pins down the plain functions that turn amounts, codes, quantities and prices into the texts a
 * user reads. Most cases are tables of input and expected text, and the functions work on their
 * arguments alone. The exception is the last test, where setPriceKey has to hand over the key
 * before an enciphered price can be read.
 */
import { Buffer } from 'node:buffer'
import { createCipheriv } from 'node:crypto'
import { describe, expect, it } from 'vitest'
import { integral, orderState, payType } from '@/models/common/codeTexts'
import { setPriceKey } from '@/models/common/money'
import { cutStr, delPhone, enPhone, getUuid, hideRole, isJSON, numberToChines, removeHtmlTags, thousandBitSeparator, typedDecimal } from '@/models/common/texts'
import { getFloorPriceUnit, getNormQuantity, getNormSkuValue, getProductNumber } from '@/models/goods/units'

// Decimals past the second are dropped, not rounded: 2.999 ends in 玖角玖分. A run of zeros inside the
// number is read as a single 零, even where the whole 万 group is empty, as in 500000012. Thirteen
// digits, a leading zero, a bare trailing point or a minus give the text 数据非法 instead of an
// exception.
describe('an amount in capitals', () => {
  it.each([
    [10, '壹拾元整'],
    ['1.5', '壹元伍角'],
    [0.5, '伍角'],
    [0.05, '伍分'],
    [0, '零元整'],
    ['2.999', '贰元玖角玖分'],
    [100.05, '壹佰元零伍分'],
    [10005, '壹万零伍元整'],
    [1000000, '壹佰万元整'],
    [100000000, '壹亿元整'],
    [500000012, '伍亿零壹拾贰元整'],
    [2345678.91, '贰佰叁拾肆万伍仟陆佰柒拾捌元玖角壹分'],
    ['1000000000000', '数据非法'],
    ['01', '数据非法'],
    ['1.', '数据非法'],
    [-1, '数据非法'],
  ])('%s: %s', (yuan, text) => expect(numberToChines(yuan)).toBe(text))
})

// A full-width comma counts as the decimal point, further points go, and a minus survives only in
// front.
it.each([['2..5', '2.5'], ['1.2.', '1.2'], ['2，5斤', '2.5'], ['-3-', '-3'], ['0.05', '0.05'], ['.', '.'], ['abc', '']])('of the decimal %j stays %j', (typed, kept) => expect(typedDecimal(typed)).toBe(kept))

it('shapes names, phones and numbers', () => {
  expect(enPhone('13812345678')).toBe('138****5678')
  expect(delPhone('王芳-13812345678')).toBe('王芳')
  expect(hideRole('运营-BD王芳')).toBe('BD王芳')
  expect(['9876543', '4567.5', '123', '-123456'].map(thousandBitSeparator)).toEqual(['9,876,543', '4,567.5', '123', '-123,456'])
  expect([cutStr('五花肉片', 4), cutStr('五花肉片', 3), cutStr('五花肉片')]).toEqual(['五花肉片', '五花肉...', '五花肉片'])
  expect(removeHtmlTags('<b class="a">五花</b>肉<br/>')).toBe('五花肉')
  // Only texts can be JSON here: '123' passes, the number 123 does not.
  expect(['123', '{"a":1}', '{a}', '', 123].map(isJSON)).toEqual([true, true, false, false, false])
  expect(getUuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
})

it('names codes that arrive as number or text', () => {
  expect([31, '31', 99].map(orderState)).toEqual(['待发货', '待发货', 99])
  expect([11, '12', 4, undefined].map(payType)).toEqual(['微信支付', '支付宝支付', '平台退款', '平台退款'])
  // Unlike the two lookups above, this one tells 1 from '1', and an unknown code gives an empty
  // text.
  expect([1, '1', 11].map(integral)).toEqual(['订单', '', ''])
})

describe('quantities and units', () => {
  // For supplierType 4 with the norm wanted, an amount of 3 is written before the norm, while an
  // amount of 1 or a norm with a slash leaves the norm alone. Otherwise amountTotal goes before
  // amount, and a package unit equal to the price unit is left out.
  const supplied = { supplierId: 5, amount: 3, skuValue: '10斤', weightNumberUnitName: '斤', notePackgeUnitName: '箱' }
  it.each([
    [{ ...supplied, supplierType: 4 }, true, '3x( 10斤 )'],
    [{ ...supplied, supplierType: '4', amount: 1 }, true, '10斤'],
    [{ ...supplied, supplierType: 4, skuValue: '10斤/箱' }, true, '10斤/箱'],
    [{ ...supplied, amountTotal: 30, packageName: '箱', unitPriceName: '斤' }, true, '30箱'],
    [{ ...supplied, amountTotal: 30, packageName: '斤', unitPriceName: '斤' }, false, '30'],
    [supplied, false, '3箱'],
    [{ ...supplied, notePackgeUnitName: '斤' }, false, '3'],
    [{ trueWeightNumber: 2.5, weightNumberUnitName: '斤' }, true, '2.5斤'],
  ])('%o with norm %s is %s', (line, useSku, text) => expect(getProductNumber(line, useSku)).toBe(text))

  // Equal unitPrice and truePrice mean that the price is for the whole pack, hence 箱. In the first
  // case below, floorPrcie '500' has to pick the second norm by its unitPrice, since the first one
  // would give 斤.
  const norm = { id: 1, unitPrice: 500, truePrice: 500, priceUnitName: '斤', packgeUnitName: '箱', noteAmount: 20 }
  const product = { id: 1, productName: '土豆', priceUnitName: '袋' }
  it.each([
    [{ ...product, supplierId: 5, floorPrcie: '500', normWeChartVo: [{ ...norm, unitPrice: 900 }, norm] }, '箱'],
    [{ ...product, supplierId: 5, normWeChartVo: [{ ...norm, packgeUnitName: '斤' }] }, '20斤'],
    [{ ...product, supplierId: 5, normWeChartVo: [{ ...norm, truePrice: 1 }] }, '斤'],
    [{ ...product, normWeChartVo: [{ ...norm, showUnit: '筐' }] }, '筐'],
    [product, '袋'],
  ])('the lowest price of %o is per %s', (record, unit) => expect(getFloorPriceUnit(record)).toBe(unit))

  it.each([
    [norm, '5.00元/斤'],
    [{ ...norm, supplierId: 5 }, '5.00元/箱'],
    [{ ...norm, supplierId: 5, packgeUnitName: '斤', truePrice: 1 }, '5.00元/20斤'],
  ])('%o costs %s', (record, text) => expect(getNormSkuValue(record)).toBe(text))

  it('an enciphered price of the tag counts as one', () => {
    // AES-128 takes a key of sixteen bytes, and ECB has no initialization vector, hence the null.
    const key = '0123456789abcdef'
    const cipher = createCipheriv('aes-128-ecb', key, null)
    setPriceKey(key)
    const tagTruePrice = Buffer.concat([cipher.update('900'), cipher.final()]).toString('base64')
    expect([0, 900, tagTruePrice].map(price => getNormQuantity({ ...norm, supplierId: 5, amount: 2, tagTruePrice: price }))).toEqual(['2箱', '20斤', '20斤'])
  })
})
