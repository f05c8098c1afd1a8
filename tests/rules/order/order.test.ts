import type { OrderLine, OrderRecord } from '@/models/order/order'
import { describe, expect, it } from 'vitest'
import { driverPoint, progress } from '@/models/order/delivery'
import * as rules from '@/models/order/order'
import { adjustedAmounts, linePrices, quantityRefusal } from '@/models/order/orderTexts'

const NOW = 1_800_000_000_000

function order(more: Partial<OrderRecord>): OrderRecord {
  return { id: 1, bookCode: 'DD1', state: 31, onlineFlag: 1, ...more }
}

describe('what an order offers', () => {
  const { canPay, canCancel, canCancelPickUp, hasSalesSheet, canBuyAgain, canConfirmReceipt, canPayMakeUp, awaitsPickUp, wasPickedUp, canApplyAfterSale, hasAfterSales, canTrack, reviewEntry } = rules
  const offers = { canPay, canCancel, canCancelPickUp, hasSalesSheet, canBuyAgain, canConfirmReceipt, canPayMakeUp, awaitsPickUp, wasPickedUp, canApplyAfterSale, hasAfterSales, canTrack, reviewEntry }
  const finished = { state: 10, afterTimeStamp: 5000, isAfterSale: 0 }

  it.each<[Partial<OrderRecord>, string]>([
    [{ state: 40 }, 'canBuyAgain'],
    [{ state: 40, onlineFlag: 2 }, ''],
    [{ state: 1, cancelDate: NOW + 1000 }, 'canPay canCancel'],
    [{ state: 1, cancelDate: NOW + 1000, groupPurcahseId: 7 }, 'canPay'],
    [{ cancelDate: NOW + 1000 }, 'canCancel canBuyAgain'],
    [{ cancelDate: NOW }, 'canBuyAgain'],
    [{ state: 1, onlineFlag: 3, cancelDate: 1 }, 'canPay canCancelPickUp'],
    [{ onlineFlag: 3, cancelDate: NOW + 1000 }, ''],
    [{ state: 32, onlineFlag: 3, checkState: 0 }, 'awaitsPickUp'],
    [{ state: 10, onlineFlag: 3, checkState: 1 }, 'wasPickedUp'],
    [{ state: 32, trustDelivery: 1, deliveryName: '罗' }, 'hasSalesSheet canBuyAgain canConfirmReceipt canTrack'],
    [{ state: 32, trustDelivery: 0 }, 'hasSalesSheet canBuyAgain'],
    [{ state: 33, callBackType: 1, callBackState: 3 }, 'hasSalesSheet canBuyAgain canPayMakeUp'],
    [{ state: 33, callBackType: 1, callBackState: 2, deliveryName: '罗' }, 'hasSalesSheet canBuyAgain'],
    [{ state: 33, callBackType: 2, callBackState: 1 }, 'hasSalesSheet canBuyAgain'],
    [{ ...finished, finishTime: NOW - 5000 }, 'hasSalesSheet canBuyAgain canApplyAfterSale'],
    [{ ...finished, finishTime: NOW - 5001, reviewStatus: '2' }, 'hasSalesSheet canBuyAgain reviewEntry'],
    [{ ...finished, finishTime: NOW, isAfterSale: 1, reviewStatus: '2', roleCode: 3 }, 'hasSalesSheet canBuyAgain hasAfterSales'],
    [{ ...finished, reviewStatus: 2 as never }, 'hasSalesSheet canBuyAgain'],
  ])('%j: %s', (more, expected) => {
    const listed = rules.listedOrder(order(more), NOW)
    expect(Object.entries(offers).filter(([, holds]) => holds(listed, NOW)).map(([name]) => name).join(' ')).toBe(expected)
  })
})

describe('an order in full', () => {
  const line: OrderLine = { id: 1, bookCode: 'DD1', productId: 1, productNormId: 1, productName: '鸡', skuValue: '整箱 6瓶', amount: 3, totalPrice: 1000, truePrice: 1100, unitPrice: 350, callBackType: 0 }
  const weights = { trueWeightNumber: 6.6, totalWeightNumber: 6, weightNumberUnitName: '斤', confirmNorm: 0 }

  it.each<[Partial<OrderLine>, number, object | undefined]>([
    [{ ...weights, callBackType: 1, normWeChartVo: { packgeUnitName: '袋' } }, 1, { unit: '3.33元/袋', mark: '实', total: '6.6斤/11.00元', former: '6斤/10.00元' }],
    [weights, 1, { unit: '3.33元/', mark: '订', total: '6.6斤/11.00元' }],
    [{ supplierId: 5, normWeChartVo: { packgeUnitName: '箱', priceUnitName: '瓶', noteAmount: 6 } }, 1, { unit: '3.33元/箱', total: '3箱/11.00元' }],
    [{ supplierId: 5, normWeChartVo: { packgeUnitName: '斤', priceUnitName: '斤', noteAmount: 1.1 } }, 1, { unit: '3.33元/1.1斤', total: '3.3斤/11.00元' }],
    [{ ...weights, supplierId: 5, callBackType: 1, normWeChartVo: { packgeUnitName: '袋', priceUnitName: '斤', noteAmount: 2 } }, 1, { unit: '3.33元/袋', mark: '实', total: '6.6斤/11.00元', former: '6斤/10.00元' }],
    [{ supplierId: 5 }, 2, { unit: '3.50元/瓶', total: '11.00元' }],
    [{ supplierId: 5, skuValue: '散装 1千克' }, 2, { unit: '3.50元/千克', total: '11.00元' }],
    [{ supplierId: 5, skuValue: '散装 1kg' }, 2, { unit: '3.50元/kg', total: '11.00元' }],
    [{ supplierId: 5 }, 1, undefined],
  ])('prices of the line %j', (more, isShowMoney, expected) => {
    expect(linePrices({ ...line, ...more }, order({ isShowMoney }))).toEqual(expected)
  })

  it('tells the adjustments that are due while it is unpaid, then those that were settled', () => {
    const adjusted = { totalPrice: '1000', linkBookProductAdjustedInfo: { xuBu: 1, xuTui: 2, yiBu: 3, yiTui: 4 } }
    expect(adjustedAmounts(order({ ...adjusted, state: 1 }))).toEqual({ makeUp: 1, refund: 2, paid: 1001 })
    expect(adjustedAmounts(order(adjusted))).toEqual({ makeUp: 3, refund: 4, paid: 1003 })
    const discounted = order({ ...adjusted, discountPrice: '200', usePoints: 30 })
    expect([rules.netPrice(discounted), adjustedAmounts(discounted)?.paid]).toEqual([770, 773])
    expect(adjustedAmounts(order({ linkBookProductAdjustedInfo: {} }))).toBeUndefined()
  })

  it.each([['', '大于0'], ['0', '大于0'], ['1.2.3', '大于0'], ['10000', '小于10000'], ['9999', ''], ['0.5', '']])('the quantity "%s"', (typed, bound) => {
    expect(quantityRefusal(typed) ?? '').toBe(bound && `请输入${bound}的下单数量!`)
  })
})

describe('tracking', () => {
  it.each([
    [4, '26.6', ['司机已送达', '司机已发车', '用户下单成功']],
    [2, '26.6', ['司机待发车', '司机已发车', '用户下单成功']],
    [3, null, ['司机已发车', '用户下单成功']],
  ])('delivery state %i, driver at %s', (state, trackLat, messages) => {
    expect(progress({ orderDelivery: { state, startTime: '06:00' } }, { trackLat }).map(({ message }) => message)).toEqual(messages)
  })

  it('has a driver only where there is a latitude', () => {
    expect(driverPoint({ trackLat: '26.5' })).toEqual({ latitude: 26.5, longitude: 106.647345 })
    expect(driverPoint({ trackLng: 106 })).toBeUndefined()
  })
})
