import { describe, expect, it } from 'vitest'
import { templateBody, templateErrors, templateFormOf, templateQuestion, validityText } from '@/models/supplier/marketing/couponTemplate'
import { giftBody, giftErrors, giftFormOf, giftRefusals } from '@/models/supplier/marketing/fullGift'
import { canCancel, maximumRefusal } from '@/models/supplier/marketing/platformProduct'

describe('a full-gift activity', () => {
  const gift = { normId: 1, productNormId: 1, productId: 2, productName: '青菜' }
  const stored = { id: 1, activeName: '满额送', startTime: '2030-01-01', endTime: '2030-01-02', relationType: 1, limitGiftAmount: 1, isEnable: 2, examineState: 2, fullGiftProductNormList: [gift] }

  it.each([[1250, '12.50'], [1200, '12'], [1999, '19.99']])('loads %d fen as %s and sends them back', (fullPrice, text) => {
    const form = giftFormOf({ ...stored, fullPrice })
    expect(giftBody(form)).toMatchObject({ fullPrice, fullPriceTemp: text })
  })

  it.each([
    [{}, undefined],
    [{ fullPriceTemp: '12.5' }, '输入金额正数保留两位小数'],
    [{ fullPriceTemp: '0.00' }, '活动满赠金额需大于0'],
    [{ limitGiftAmount: '0' }, '活动满赠限制份数需大于0'],
    [{ activeName: '满赠' }, '活动名称字数在3-50字以内'],
    [{ relationType: '2' }, '活动商品不能为空，请添加活动商品'],
    [{ fullGiftProductNormList: [] }, '赠品商品不能为空，请添加赠品商品'],
  ])('is checked with %j', (typed, refusal) => {
    const form = { ...giftFormOf({ ...stored, fullPrice: 1250 }), ...typed }
    expect([...Object.values(giftErrors(form)), ...giftRefusals(form)].find(Boolean)).toBe(refusal)
  })
})

describe('a coupon template', () => {
  const couponsTypes = [{ productTypeId: 1, productTypeName: '蔬菜' }]
  const stored = { id: 1, couponsName: '券', fullPrice: 1999, price: 29, validDay: 1, useStartTime: 0, useEndTime: 34200, couponsType: 0, publishState: 1, couponsTypes, couponsProducts: '3,4' }

  it.each([[0, undefined, undefined], [1, couponsTypes, undefined], [2, undefined, '3,4']])('of scope %d sends only its own list', (couponsType, types, products) => {
    const body = templateBody(templateFormOf({ ...stored, couponsType }))
    expect(body).toMatchObject({ id: 1, fullPrice: 1999, price: 29, useStartTime: 0, useEndTime: 34200 })
    expect([body.couponsTypes, body.couponsProducts]).toEqual([types, products])
  })

  it.each([
    [{}, undefined],
    [{ fullPrice: '' }, '请输入满减金额'],
    [{ price: '1.005' }, '请输入正确的金额，最多两位小数'],
    [{ couponsName: ' ' }, '请输入优惠券名称'],
    [{ couponsType: 1, couponsTypes: [] }, '请选择适用商品'],
    [{ couponsType: '2', productIds: [] }, '请选择适用商品'],
    [{ couponsTypes: [], productIds: [] }, undefined],
  ])('is checked with %j', (typed, refusal) => {
    const form = { ...templateFormOf({ ...stored, restaurantTypeName: '全部客户' }), ...typed }
    expect(Object.values(templateErrors(form)).find(Boolean)).toBe(refusal)
  })

  it.each([['5', '30', true], ['5.5', '5.51', true], ['10', '9', false], ['30', '30', false], ['0', '8', false]])('of %s less %s is doubtful: %s', (fullPrice, price, isDoubtful) => {
    expect(templateQuestion({ ...templateFormOf(stored), fullPrice, price })).toEqual(isDoubtful ? expect.stringContaining(`满${fullPrice}元减${price}元`) : undefined)
  })

  it.each([[{}, '1天 00:00-09:30'], [{ useEndTime: 0 }, '1天'], [{ validDay: null }, '00:00-09:30']])('tells its validity with %j', (more, text) => {
    expect(validityText({ ...stored, ...more })).toBe(`有效期： ${text}`)
  })
})

describe('a product in an activity of the platform', () => {
  it.each([
    ['', '请输入允许最大调价比例！'],
    ['20.', '请输入调价比例(0-100)保留两位小数'],
    ['100.5', '允许最大调价比例不能大于100'],
    ['12.49', '允许最大调价比例需大于当前活动调价比例'],
    ['12.5', undefined],
    ['100.00', undefined],
  ])('at 12.5 percent takes the maximum %j', (typed, refusal) => {
    expect(maximumRefusal(typed, 12.5)).toBe(refusal)
  })

  it.each([[1, 0, true], [1, 1, false], [1, null, false], [2, 0, false]])('in state %d with the flag %s can be cancelled: %s', (supplierConfirmState, isCanCancel, can) => {
    expect(canCancel({ id: 1, activityType: 1, productName: '', supplierConfirmState, isCanCancel })).toBe(can)
  })
})
