import type { Product } from '@/models/goods/product'
import { describe, expect, it } from 'vitest'
import { roleToTake } from '@/models/account/homeRole'
import { getAllUrlParams } from '@/models/common/route'
import { readHomeLink } from '@/models/goods/shareLink'
import { cleanAmount, wantedRefusal } from '@/models/goods/wantedGoods'
import { activityIdOf, advertTarget } from '@/models/home/adverts'
import { exclusiveTarget, priceLine, regionPlace, saleCountdown } from '@/models/home/showcase'
import { comesFromStore, isTrustedPackage } from '@/models/home/upgrade'
import { welcomeTexts } from '@/models/home/welcome'

describe('where the blocks lead', () => {
  it.each([
    [{ adverType: '2', productId: 7, isPreSale: 1, isNewUserProduct: null }, '/pages/goodsModule/goodsInfo?id=7&isPreSale=1&isNewUserProduct='],
    [{ adverType: 3, adverLink: 'www.example.com/?a=1&b=2' }, 'https://www.example.com/?a=1&b=2'],
    [{ adverType: 3, adverLink: null }, undefined],
    [{ adverType: 4, parentIds: '1', parentName: 'A&B', roleCode: 2 }, '/pages/activity/categoryProduct?id=1&name=A%26B&roleCode=2'],
    [{ adverType: 5, specialtyId: 3, roleCode: 3 }, '/pages/activity/specialty?id=3&roleCode=3'],
    [{ adverType: 1, adverLink: '/pages/cart/cart' }, undefined],
  ])('advert %j', (advert, target) => expect(advertTarget({ id: 1, ...advert })).toBe(target))

  it.each([[129999, '12'], ['99995', '5'], [11001, undefined]])('menu entry %s', (typeId, id) => expect(activityIdOf({ typeId })).toBe(id))

  it.each([
    [1, 3, 'exclusiveGoods', { type: '1' }],
    [1, 2, 'midnightSnack', { exclusiveId: '4', bgImg: 'a.png?x=1&y=2', bgColor: '#fff' }],
    [2, 3, 'popularGoods', { exclusiveId: '4', bgImg: 'a.png?x=1&y=2', bgColor: '#fff' }],
  ] as const)('exclusive module of type %i for role %i', (indexType, code, page, params) => {
    const target = exclusiveTarget({ id: 4, indexType, backgroundUrl: 'a.png?x=1&y=2', backgroundColor: '#fff' }, { code, id: '', name: '' })
    expect(target).toContain(`/${page}?`)
    expect(getAllUrlParams(target)).toEqual(params)
  })

  it.each([
    [{ scene: 'U8' }, { goods: undefined, inviter: 'U8' }],
    [{ scene: '5-U8-0-0-9', role: '2' }, { goods: { id: '5', role: '2' }, inviter: 'U8' }],
    [{ id: '5', timeInfo: '{"isActivity":1,"instanceId":3}' }, { goods: { id: '5', timeInfo: { isActivity: 1, instanceId: 3 } } }],
    [{ id: '5', timeInfo: '{cut', recommentUserCode: 'U9' }, { goods: { id: '5', timeInfo: {} }, inviter: 'U9' }],
  ])('link %j', (query, read) => expect(readHomeLink(query)).toMatchObject(read))
})

describe('what the blocks show', () => {
  const norm = { id: 1, unitPrice: 300, priceUnitName: '斤' }
  const product: Product = { id: 1, productName: '', floorPrcie: 300, memberPrice: 250, priceUnitName: '袋', normWeChartVo: [norm, norm] }

  it.each([
    [{ normWeChartVo: [{ ...norm, showPrice: 900, showUnit: '箱' }, norm] }, true, { amount: 900, from: false, unit: '箱' }],
    [{}, true, { amount: 250, from: true, unit: '袋' }],
    [{}, false, { amount: 300, from: true, unit: '斤' }],
    [{ normWeChartVo: null }, false, { amount: 300, from: false, unit: '袋' }],
  ])('price of %j, for members: %s', (change, members, line) => expect(priceLine({ ...product, ...change }, { members })).toEqual(line))

  it.each([
    [5, 9, { label: '距结束：', deadline: 5000 }],
    [-1, 9, { label: '距开始：', deadline: 9000 }],
    [0, null, undefined],
  ])('flash sale ending in %s, next in %s', (countdownSeconds, nextStartCountdownSeconds, shown) => {
    expect(saleCountdown({ id: 1, countdownSeconds, nextStartCountdownSeconds }, 0)).toEqual(shown)
  })

  it.each([
    [{ fullType: 1, price: 500, fullPrice: 5900 }, '￥5.00', '满59.00减5.00'],
    [{ fullType: 2, price: 0, discount: 85, fullPrice: 9900 }, '8.5折', '满99.00打8.5折'],
    [{ fullType: 2, price: 0, discount: 85 }, '8.5折', '无门槛'],
    [{ fullType: 7, price: 500 }, '', ''],
  ])('welcome coupon %j', (coupon, worth, condition) => expect(welcomeTexts(coupon)).toEqual({ worth, condition }))

  it('takes a region without a parent for its own province', () => {
    expect(regionPlace({ regionName: '重庆市', parentRegionName: null })).toEqual({ province: '重庆市', city: '重庆市' })
  })

  it.each([[true, 'shop'], [false, 'personal']])('looks a shop up only for local buyers: %s', (islocalModel, source) => {
    expect(roleToTake({ userInfo: { userCode: 'U1', roleCode: 2 } as never, loginRole: 2, islocalModel })).toBe(source)
  })
})

describe('an upgrade', () => {
  it.each([
    ['https://cdn.example.com/a.apk', true],
    ['http://shop.example.com/a.apk', true],
    ['http://shop.example.com.evil.example/a.apk', false],
    ['http://shop.example.com@evil.example/a.apk', false],
    ['file:///sdcard/a.apk', false],
  ])('trusts %s: %s', (address, trusted) => expect(isTrustedPackage(address, 'http://shop.example.com/api')).toBe(trusted))

  it.each([['ios', 'a.wgt', false], ['ios', 'a.ipa', true], ['android', 'a.apk', false]])('on %s, %s comes from the store: %s', (system, downloadUrl, store) => {
    expect(comesFromStore({ downloadUrl }, system)).toBe(store)
  })
})

describe('wanted goods', () => {
  it.each([['007', '7'], ['0.5', '0.5'], ['1..5斤', '1.5'], ['abc', '']])('cleans %s', (typed, clean) => expect(cleanAmount(typed)).toBe(clean))

  it.each([
    [' ', '0', '', '商品2名称不能为空'],
    ['笋', '1.2.3', '', '商品2数量必须大于0'],
    ['笋', '0.5', '', '商品2规格不能为空'],
    ['笋', '0.5', '斤', undefined],
  ])('checks %j %j %j', (productName, productAmount, productNorm, refusal) => {
    expect(wantedRefusal({ productName, productAmount, productNorm }, 1)).toBe(refusal)
  })
})
