import type { ActivityProduct } from '@/models/goods/activity'
import type { PriceForm } from '@/models/supplier/marketing/priceForm'
import { createCipheriv } from 'node:crypto'
import { describe, expect, it } from 'vitest'
import { setPriceKey } from '@/models/common/money'
import { calcSalePriceByUnit, calcScalePrice, fixedPriceToCent } from '@/models/supplier/marketing/activityPrices'
import { batchRefusals, calculateRateActivity, confirmAdjustPrice, priceFormOf, priceModeChange, productOf, PROMOTION_TERMS, SECKILL_TERMS, typeFixedPrice, withBatchChange } from '@/models/supplier/marketing/priceForm'
import { blankPromotion, mergeAndDeduplicate, promotionRefusals } from '@/models/supplier/marketing/promotion'
import { nextMoment, signUpRefusal, withPicked, withUnsent } from '@/models/supplier/marketing/seckill'

const bag = { normId: 1, productId: 1, productName: '青菜', unitPrice: 250, truePrice: 2500, stockCount: 20 }
const lowered: ActivityProduct = { ...bag, adjustType: '2', adjustRate: 15, activityUnitPrice: 213, activitySalePrice: 2125, limitAmount: 3 }
const fixed: ActivityProduct = { ...lowered, priceMode: '2', adjustRate: null, fixedUnitPrice: 200, fixedSalePrice: 2000, activityUnitPrice: 200, activitySalePrice: 2000 }
const formOf = (product: ActivityProduct, typed: Partial<PriceForm>) => ({ ...priceFormOf(product), ...typed })

describe('activity prices', () => {
  it.each([
    [bag, 15, '2', 213, 2125],
    [bag, 10, 1, 275, 2750],
    [bag, 10, null, 250, 2500],
    [{ unitPrice: 250, unitCount: 10 }, 10, '2', 225, 2250],
    [{ unitPrice: '250', noteAmount: 4 }, 10, '2', 225, 900],
  ])('of %j at %d percent, type %s', (norm, rate, type, unit, sale) => {
    expect(calcScalePrice(norm, rate, type)).toEqual({ unit, sale })
  })

  it('multiplies before it divides, and counts units where a price is missing', () => {
    expect(calcSalePriceByUnit({ unitPrice: 300, truePrice: 1000 }, 200)).toBe(667)
    expect(calcSalePriceByUnit({ truePrice: 1000, unitCount: 3 }, 200)).toBe(600)
  })

  it('takes a stored fixed price for fen, enciphered or not, and sends it back unchanged', () => {
    const key = '0123456789abcdef'
    const cipher = createCipheriv('aes-128-ecb', key, null)
    setPriceKey(key)
    for (const fixedUnitPrice of [200, '200', Buffer.concat([cipher.update('200'), cipher.final()]).toString('base64')]) {
      const form = priceFormOf({ ...fixed, fixedUnitPrice })
      expect(form).toMatchObject({ fixedUnitPrice: '2', fixedSalePrice: '20' })
      expect(productOf(confirmAdjustPrice(form, PROMOTION_TERMS).form)).toMatchObject({ fixedUnitPrice: 200, fixedSalePrice: 2000 })
      expect(fixedPriceToCent({ ...fixed, fixedUnitPrice })).toEqual(fixed)
    }
  })
})

describe('the price form', () => {
  it.each([
    ['2.5', undefined, '2.5', 2500],
    ['2.51', '活动售价不能大于原价', '', 0],
    ['2.', undefined, '2.', 2000],
    ['-1', '活动单价不能输入负数', '', 0],
    ['', undefined, '', 0],
  ])('takes the fixed unit price %j', (typed, refusal, fixedUnitPrice, activitySalePrice) => {
    const reaction = typeFixedPrice(formOf(fixed, { fixedUnitPrice: typed }), PROMOTION_TERMS)
    expect([reaction.refusal, reaction.form]).toMatchObject([refusal, { fixedUnitPrice, activitySalePrice }])
  })

  it.each([['10', 2250], ['', 0], ['-1', 0], ['1..', 2125]])('takes the rate %j', (adjustRate, sale) => {
    expect(calculateRateActivity(formOf(lowered, { adjustRate })).form.activitySalePrice).toBe(sale)
  })

  it('drops what belongs to the other mode', () => {
    expect(priceModeChange(formOf(fixed, { priceMode: '1' }), PROMOTION_TERMS).form).toMatchObject({ fixedUnitPrice: '', fixedSalePrice: '', activitySalePrice: '' })
    expect(priceModeChange(formOf(lowered, { priceMode: '2' }), PROMOTION_TERMS).form).toMatchObject({ adjustRate: '', activitySalePrice: 0 })
  })

  const tooLow = '下调比例不能大于等于100，售价将会小于等于0'
  it.each<[Partial<PriceForm>, string?, string?]>([
    [{ adjustRate: '99.99', limitAmount: 20, activityStock: '20' }],
    [{ adjustRate: '100' }, tooLow, tooLow],
    [{ adjustRate: '', limitAmount: 21 }, '请输入调价比例', '请输入调价比例'],
    [{ priceMode: '2' }, '请输入固定活动单价', '请输入固定秒杀单价'],
    [{ priceMode: '2', fixedUnitPrice: '2.' }, '活动单价不能输入负数', '秒杀单价不能输入负数'],
    [{ activityStock: '', limitAmount: 0 }, '请输入限购数量', '请输入秒杀库存'],
    [{ activityStock: '21', limitAmount: 21 }, '限购数量不能大于商品库存', '秒杀库存不能大于商品库存'],
    [{ limitAmount: 10 }, undefined, '限购数量不能大于秒杀库存'],
  ])('confirms %j', (typed, promotion, seckill) => {
    const form = formOf(lowered, { activityStock: '9', ...typed })
    expect([PROMOTION_TERMS, SECKILL_TERMS].map(terms => confirmAdjustPrice(form, terms).refusal)).toEqual([promotion, seckill])
  })

  it('marks only a stored seckill product as modified', () => {
    const flagOf = (id?: number) => confirmAdjustPrice(formOf(lowered, { id, activityStock: '9' }), SECKILL_TERMS).form.modifyFlag
    expect([flagOf(7), flagOf()]).toEqual([1, undefined])
  })
})

describe('a promotion', () => {
  it('leaves fixed prices with a batch change, which takes no negative rate', () => {
    const change = { adjustType: '2', adjustRate: '15', limitAmount: 4 }
    expect(withBatchChange(fixed, change)).toMatchObject({ priceMode: '1', fixedUnitPrice: '', fixedSalePrice: '', activitySalePrice: 2125, limitAmount: 4 })
    expect(batchRefusals({ ...change, adjustRate: '-5' }).find(Boolean)).toBe('下调比例不能输入负数')
  })

  it('keeps the prices of a norm that is picked again', () => {
    expect(mergeAndDeduplicate([lowered], [{ ...bag, normId: 2 }, { ...bag, pkgUnitName: '袋', checked: true }]))
      .toMatchObject([{ ...lowered, checked: false }, { normId: 2, limitAmount: 3, activitySalePrice: '' }])
  })

  it.each([
    [{ productList: [lowered, fixed] }, undefined],
    [{ endTime: '2030-01-01 08:00:00' }, '活动开始时间不能大于等于活动结束时间'],
    [{}, '活动商品不能为空，请添加活动商品'],
    [{ productList: [{ ...fixed, activitySalePrice: 0 }] }, '"青菜"活动商品存在缺失的必填项'],
    [{ productList: [{ ...lowered, adjustRate: '0' }] }, '"青菜"活动商品存在缺失的必填项'],
  ])('is checked before saving: %#', (more, refusal) => {
    expect(promotionRefusals({ ...blankPromotion(), startTime: '2030-01-01 08:00:00', endTime: '2030-01-02 08:00:00', ...more }).find(Boolean)).toBe(refusal)
  })
})

describe('a seckill', () => {
  const slot = (id: number, ...productList: ActivityProduct[]) => ({ id, startTime: '08:00', endTime: '11:00', productList })
  const stored = { ...lowered, id: 7, activityStock: 9 }

  it('keeps unsent products in their slot over a reload, and holds a norm once', () => {
    const working = [slot(1, ...withPicked([stored], [bag, { ...bag, normId: 2 }])), slot(2, lowered)]
    expect(withUnsent([slot(1), slot(2, stored)], working, [slot(1, stored)]).map(({ productList }) => productList)).toMatchObject([[{ normId: 2 }], [stored]])
  })

  it('keeps a new price over a reload, as long as its product is there and can be changed', () => {
    const loaded = [1, 2, 3].map(id => ({ ...stored, id, normId: id, auditStatus: '1' }))
    const working = loaded.map(product => ({ ...product, adjustRate: 20 }))
    const answer = [{ ...loaded[0], auditStatus: '3' }, { ...loaded[1], auditStatus: '2' }]
    const [{ productList }] = withUnsent([slot(1, ...answer)], [slot(1, ...working)], [slot(1, ...loaded)])
    expect(productList).toMatchObject([{ id: 1, adjustRate: 20, auditStatus: '3' }, { id: 2, adjustRate: 15 }])
    expect(productList).toHaveLength(2)
  })

  it('names the product that lacks its stock', () => {
    expect(signUpRefusal([slot(1, stored), slot(2, lowered)])).toBe('时段08:00-11:00的商品【青菜】存在缺少缺失的必填项字段')
  })

  it.each([[2, 99, '开始'], ['2', 100, '结束'], ['2', 200, undefined], ['1', 99, undefined]])('in audit state %j counts down at %d to %s', (auditStatus, now, name) => {
    expect(nextMoment({ id: 1, name: '', type: 5, startTime: 100, endTime: 200, auditStatus }, now)?.name).toBe(name)
  })
})
