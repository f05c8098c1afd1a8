import type { BiddingNorm } from '@/models/supplier/fulfilment/quotation'
import { describe, expect, it } from 'vitest'
import { quotedNormText, quoteRequest, wrongQuote } from '@/models/supplier/fulfilment/quotation'
import { canHandOver, wrongFee } from '@/models/supplier/fulfilment/replenishment'
import { canDecide } from '@/models/supplier/fulfilment/stockOut'

describe('a replenishment order', () => {
  it.each([
    ['', '请输入补采费用'],
    ['0.00', '请输入补采费用'],
    ['12.345', '请输入正确的补采费用,保留两位小数'],
    ['-3', '请输入正确的补采费用,保留两位小数'],
    ['0.01', undefined],
  ])('for the fee %j says %s', (fee, refusal) => {
    expect(wrongFee(fee)).toBe(refusal)
  })

  it.each([['1', 100, true], [1, '100', true], ['1', 2, false], ['3', 100, false]])('in state %j with the courier at %j can be handed over: %s', (supplierCheckStatus, deliveryStatus, can) => {
    expect(canHandOver({ id: 1, productName: '', supplierCheckStatus, deliveryStatus })).toBe(can)
  })
})

describe('a stock-out', () => {
  it.each([[1, 6000, true], ['1', '6000', true], [1, 5999, false], [1, null, false], [3, 9000, false]])('in state %j with the deadline %j can be decided at 5000: %s', (handleState, timeoutValue, can) => {
    expect(canDecide({ id: 1, handleState, timeoutValue }, 5000)).toBe(can)
  })
})

describe('a quote', () => {
  const bag: BiddingNorm = { id: 7, productId: 1, productNormId: 2, skuValue: '10斤/袋', amount: 1, normState: 1, unitPrice: 300, truePrice: 3000, priceUnit: 1, priceUnitName: '斤', packgeUnit: 6, packgeUnitName: '袋', noteAmount: 10 }

  it.each([
    ['by the jin', {}, '1.15', '115', '1150'],
    ['by the package', { unitPrice: 3000 }, '28', '2800', '2800'],
    ['in a unit that is also the package', { priceUnit: 6, priceUnitName: '袋', noteAmount: 2 }, '28', '2800', '5600'],
  ])('%s goes out in fen', (_, norm, lastUnitPrice, biddingUnitPrice, biddingTruePrice) => {
    const lines = [{ norm: { ...bag, ...norm }, lastUnitPrice }]
    expect(wrongQuote(lines)).toBeUndefined()
    expect(quoteRequest(lines)).toEqual({ normList: [{ id: 7, biddingUnitPrice, biddingTruePrice }] })
  })

  it.each([
    ['', 10, '结算单价必须大于0'],
    ['-2', 10, '结算单价必须大于0'],
    ['0.004', 10, '结算单价必须大于0'],
    ['2.5', null, '规格(10斤/袋)无法计算总价，请联系管理员'],
  ])('with a line at %j for %j units is refused', (lastUnitPrice, noteAmount, refusal) => {
    expect(wrongQuote([{ norm: bag, lastUnitPrice: '3' }, { norm: { ...bag, noteAmount }, lastUnitPrice }])).toBe(refusal)
  })

  it.each([[2500, '10斤/袋(2.50元/斤)'], [250, '10斤/袋(2.50元/袋)']])('of %i fen a package reads %s', (biddingTruePrice, text) => {
    expect(quotedNormText({ ...bag, biddingUnitPrice: 250, biddingTruePrice })).toBe(text)
  })
})
