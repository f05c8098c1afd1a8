import { describe, expect, it } from 'vitest'
import { checkPriceFluctuation, estimatedIncome, savedPrices, WRONG_PRICE, wrongPrice } from '@/models/supplier/goods/prices'
import { ChangeType, noChanges, quantityRequest, risksOverselling, wrongQuantity } from '@/models/supplier/goods/quantity'

describe('prices', () => {
  it.each([
    ['10.00', undefined, 1000, 850, '8.50'],
    ['10', 0, 1000, 850, '8.50'],
    ['12.00', 18, 1200, 984, '9.84'],
    ['19.99', 8, 1999, 1839, '18.39'],
    ['19.99', null, 1999, 1699, '16.99'],
    ['10.00', 12.5, 1000, 880, '8.75'],
  ])('%s yuan at the rate %s', (yuan, rate, truePrice, estimateTruePrice, shown) => {
    expect(savedPrices('1.15', yuan, rate)).toEqual({ unitPrice: 115, truePrice, estimateTruePrice })
    expect(estimatedIncome(yuan, rate)).toBe(shown)
  })

  it.each([
    ['0.5', '12.50', undefined],
    ['12.345', '0', WRONG_PRICE.unitPrice],
    ['0.00', '1', WRONG_PRICE.unitPrice],
    ['1', '12.345', WRONG_PRICE.truePrice],
    ['1', '', WRONG_PRICE.truePrice],
    ['1', '1e2', WRONG_PRICE.truePrice],
  ])('typed as %j and %j', (unitPrice, salePrice, wrong) => {
    expect(wrongPrice(unitPrice, salePrice)).toBe(wrong)
  })

  it.each([
    [1000, 1200, undefined],
    [1000, 800, undefined],
    [1000, 1201, 'ascend'],
    [1000, 799, 'descend'],
    [15, 12, undefined],
    [0, 1, 'ascend'],
  ])('from %i to %i fen, behind a new norm that is never flagged', (origionPrice, newPrice, priceType) => {
    const flagged = checkPriceFluctuation([{ truePrice: 99999 }, { normId: 7, truePrice: newPrice }], [{ normId: '7', truePrice: origionPrice }])
    expect(flagged).toEqual(priceType ? [{ priceType, priceIndex: 2, origionPrice, newPrice }] : [])
  })
})

describe('quantities', () => {
  const norms = [{ normId: 1, skuValue: 'A', stockCount: 10, amount: 2 }, { normId: 2, skuValue: 'B', stockCount: 5, amount: 1 }]
  const product = { productId: 9, productName: '菜', isSelfAndDeposit: 1, estimateStockNum: 29, norms: norms.map(norm => ({ ...norm, productId: 9, normState: 1 })) }

  it.each([
    [ChangeType.Increase, '2', { stockCount: 2, risky: false }],
    [ChangeType.Increase, '3.9', { stockCount: 3, risky: true }],
    [ChangeType.Decrease, '', { stockCount: 0, risky: false }],
    [ChangeType.Decrease, '10', { stockCount: 10, risky: false }],
    [ChangeType.Decrease, '11', { stockCount: 11, risky: false, wrong: '请输入正确库存量,规格(A)' }],
  ])('type %i by %j', (type, stockCountInput, expected) => {
    const [first, second] = noChanges(product)
    const changes = [{ ...first, type, stockCountInput }, second]
    const [sent, untouched] = quantityRequest(product, changes).normList
    expect({ stockCount: sent.stockCount, risky: risksOverselling(product, changes), wrong: wrongQuantity(changes) }).toEqual(expected)
    expect(untouched).toEqual({ normId: 2, productId: 9, type: 1, stockCount: 0 })
    expect(risksOverselling({ ...product, isSelfAndDeposit: 0 }, changes)).toBe(false)
  })
})
