import type { CartLine } from '@/models/cart/cartLine'
import type { FormLine } from '@/models/chat/cards/afterSale'
import type { OrderLine, OrderRecord } from '@/models/order/order'
import { describe, expect, it } from 'vitest'
import { candidatesOf, claimNames, formLine, formRefusal, isInAfterSaleWindow } from '@/models/chat/cards/afterSale'
import { cardRefusal, cardTotals, draftLines, normText } from '@/models/chat/cards/cart'
import { deliveryTimeText, goodsTotal, orderInAnswer } from '@/models/chat/cards/order'
import { payDataIn } from '@/models/chat/cards/payment'
import { moreOffer, recommendedOffer } from '@/models/chat/cards/products'
import { contactsIn, numberToDial, starsGiven } from '@/models/chat/cards/service'
import { setPriceKey } from '@/models/common/money'
import { SESSION_PRICE_KEY } from '../../../demo/priceKey'
import { jsonWithPrices } from '../../../demo/prices'

const card = (body: string) => `<card content-type="json">${body}</card>`

describe('offers', () => {
  it.each([
    [{ truePrice: 1200, unitPrice: 1200, noteAmount: 10 }, '12.00元/箱'],
    [{ truePrice: 300, unitPrice: 150, noteAmount: 2 }, '1.50元/斤'],
    [{ truePrice: 300, unitPrice: 150, ratio: 2 }, '3.00元/斤'],
    [{ truePrice: 900, unitPrice: 900, noteAmount: 5, supplierId: 1, packgeUnitName: '斤' }, '9.00元5/斤'],
  ])('the unit price of %o is %s', (item, text) => {
    expect(recommendedOffer({ id: 1, priceUnitName: '斤', packgeUnitName: '箱', ...item }).unitText).toBe(text)
  })

  it('each list has its ids elsewhere', () => {
    expect(moreOffer({ id: 7, productNormId: 8 })).toMatchObject({ productId: 7, productNormId: 8 })
    expect(recommendedOffer({ id: 1, productId: 7, skuId: 8 })).toMatchObject({ productId: 7, productNormId: 8 })
  })
})

describe('the cart card', () => {
  const line = (more: Partial<CartLine>) => ({ id: 1, productName: '土豆', amount: 3, truePrice: 300, priceUnitName: '斤', packgeUnitName: '袋', ...more }) as CartLine

  it.each<[Partial<CartLine>[], string | undefined]>([
    [[{ stockSale: 1, stockCount: 2 }, { bookProductSource: 1 }], '商品（土豆剩余库存2斤）库存不足!'],
    [[{ stockSale: 1, stockCount: 3 }], undefined],
    [[{ bookProductSource: 2 }, {}], '普通商品与夜宵商品不能混合购买，请检查！'],
    [[{ bookProductSource: 2 }, { bookProductSource: '2' as any }], undefined],
    [[{ productGrade: 'A', isMakeSure: 1 }, { productGrade: 'A' }], '自定义商品必须搭配普通商品购买！'],
    [[{ productGrade: 'A', isMakeSure: 1 }, {}], undefined],
    [[{ productGrade: 'A' }], undefined],
  ])('%j: %s', (lines, text) => {
    expect(cardRefusal(lines.map(line))?.text).toBe(text)
  })

  it('counts and hands over deciphered prices, and leaves its own lines alone', () => {
    setPriceKey(SESSION_PRICE_KEY)
    const lines: CartLine[] = JSON.parse(jsonWithPrices([line({}), line({ amount: 2, truePrice: 100 })]))
    expect(cardTotals(lines)).toMatchObject({ count: 5, total: 1100, real: 1100 })
    expect(draftLines(lines).map(({ id, truePrice }) => [id, truePrice])).toEqual([[1, 300], [1, 100]])
    expect(lines[0]).toMatchObject({ id: 1, truePrice: expect.any(String) })
  })

  it('an order names only the lines that the cart still has in the same amount, and self-defined goods', () => {
    const lines = [line({}), line({ id: 2 }), line({ id: 3 }), line({ id: 4, productGrade: 'A' })]
    expect(draftLines(lines, [line({}), line({ id: 2, amount: 20 })]).map(({ id }) => id)).toEqual([1, undefined, undefined, 4])
  })

  it.each<[Partial<CartLine>, string]>([
    [{ normAmount: 5, noteAmount: 9 }, '5斤/袋'],
    [{ normAmount: 5, packgeUnitName: '斤' }, '5斤'],
    [{ normAmount: 5, noteAmount: 9, supplierId: 1 }, '9斤/袋'],
  ])('the norm of %o is %s', (more, text) => {
    expect(normText(line(more))).toBe(text)
  })
})

describe('orders', () => {
  it.each([
    [`订单号：1 ${card('{"success":true,"data":{"bookCode":"B7"}}')}`, 'B7'],
    ['| 订单编号 | `20260101000001` |', '20260101000001'],
    ['订单号： 123', '123'],
    ['订单编号是 1234567890', '1234567890'],
    [card('{"bookCode": "B8", broken'), 'B8'],
    ['订单编号是 123', ''],
  ])('%s names the order "%s"', (text, bookCode) => {
    expect(orderInAnswer(text).bookCode).toBe(bookCode)
  })

  it('the goods cost what the order does without its delivery', () => {
    expect([{ totalPrice: 7140, deliveryPrice: 800 }, { totalPrice: 7140 }, {}].map(goodsTotal)).toEqual([6340, 7140, 0])
  })

  it('an order shows its own window where it has one', () => {
    expect(deliveryTimeText({ deliveryDate: '2026-03-01', beginTime: 0, endTime: 7200 })).toBe('2026-03-01 00:00-02:00')
    expect(deliveryTimeText({ deliveryDate: '2026-03-01', beginTime: null })).toBe('2026-03-01 05:00-09:00')
  })

  it.each([
    ['{"data":{"bookCode":123","waitPayPrice":"500","payType":2}}', { bookCode: '123', waitPayPrice: 500, payType: 2 }],
    ['{"bookCode":"123","payPrice":700}', { bookCode: '123', waitPayPrice: 700, payType: 1 }],
    ['"interfaceType":33 "bookCode":"123" "waitPayPrice": 5 "payStyle":2', { bookCode: '123', waitPayPrice: 5, payType: 1 }],
    ['"interfaceType":33 "bookCode":"123" "waitPayPrice": 5', undefined],
    ['{"bookCode":"123",\n"waitPayPrice":5}', undefined],
    ['{"bookCode":"123"}', undefined],
    ['null', undefined],
  ])('what %s asks to be paid', (body, data) => {
    expect(payDataIn(card(body))).toEqual(data)
  })
})

describe('service', () => {
  it.each([
    ['<card content-type="text"> 400 1 </card>', '400 1'],
    ['<card content-type="text">1,2</card>', undefined],
    ['<card content-type="text" auto=\'true\'>1,2</card>', '1'],
    ['<card content-type="text" auto="true"> , </card>', undefined],
  ])('%s dials %s', (text, number) => {
    expect(numberToDial(contactsIn(text))).toBe(number)
  })

  it.each([['102', 2], ['', 0], ['9', 0]])('the rating "%s" has %i stars', (selectedId, stars) => {
    expect(starsGiven({ head: '', tail: '', sessionId: '', selectedId, menu: [{ id: 101, content: '差' }, { id: 102, content: '好' }] })).toBe(stars)
  })
})

describe('after-sales', () => {
  const order: OrderRecord = { id: 1, bookCode: 'B1', state: 10, finishTime: 1000, afterTimeStamp: 500 }
  const claim = (more: Partial<FormLine>): FormLine => ({ ...formLine(order, { productName: '土豆' } as OrderLine), ...more })
  const undelivered = { afterSaleTypeParent: '3', afterSaleTypeChildren: '31', wantHandle: '1', description: '没到' }

  it.each<[Partial<OrderRecord>, number, boolean]>([
    [{}, 1500, true],
    [{}, 1501, false],
    [{ afterTimeStamp: 0 }, 1000, false],
    [{ state: 33 }, 1000, false],
  ])('%o at %i is offered: %s', (more, now, offered) => {
    expect(isInAfterSaleWindow({ ...order, ...more }, now)).toBe(offered)
  })

  it.each<[Partial<FormLine>[], string | undefined]>([
    [[{ productLabelPic: ['a'] }], '请先选择售后商品并填写信息'],
    [[{ description: '坏了' }, { ...undelivered, wantHandle: '' }], '请选择【土豆】的售后类型'],
    [[{ ...undelivered, afterSaleTypeParent: '1', productFullPic: ['a'] }], '请上传【土豆】的商品标签图'],
    [[{ ...undelivered, description: ' ' }], '请填写【土豆】的售后描述'],
    [[{ ...undelivered, uploading: 1 }], '图片上传中...'],
    [[{}, undelivered], undefined],
  ])('%j: %s', (lines, text) => {
    expect(formRefusal(candidatesOf(lines.map(claim)))).toBe(text)
  })

  it('a case is told in words, as far as the dictionaries go', () => {
    const entry = (dictValue: string, dictLabel: string) => ({ dictType: '', dictValue, dictLabel })
    const choices = { types: [{ ...entry('3', '未送达'), children: [entry('31', '缺货')] }], wishes: [entry('1', '退款')] }
    expect(claimNames(choices, { ...undelivered, wantHandle: 1 })).toEqual({ afterSaleTypeName: '未送达-缺货', wantHandleName: '退款' })
    expect(claimNames(choices, { afterSaleTypeParent: 9 })).toEqual({ afterSaleTypeName: '9', wantHandleName: '-' })
  })
})
