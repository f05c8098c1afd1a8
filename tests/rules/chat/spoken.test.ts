import type { ChatMessage } from '@/models/chat/message'
import { describe, expect, it } from 'vitest'
import { documentType } from '@/models/chat/attachments'
import { liveAnswer } from '@/models/chat/reply/detectors'
import { getMessageText } from '@/models/chat/speech/copyText'
import { estimateSpeakDuration, speechPlatform } from '@/models/chat/speech/reading'
import { spokenPrice } from '@/models/chat/speech/spokenRecords'
import { getSpeakText } from '@/models/chat/speech/spokenText'
import { setPriceKey } from '@/models/common/money'
import { SESSION_PRICE_KEY } from '../../../demo/priceKey'
import { jsonWithPrices } from '../../../demo/prices'

setPriceKey(SESSION_PRICE_KEY)

/** Prices that divide by three come enciphered. */
const card = (type: string, data: unknown) => `<card content-type="json">${jsonWithPrices({ type, data })}</card>`
const answer = (text: string): ChatMessage => liveAnswer(text, false)
const order = { bookCode: '77', deliveryDate: '2026-03-02 00:00:00', productList: [{ productName: '葱', amount: 2, totalPrice: 500 }], deliveryPrice: 0, bookPrice: 500, receiveName: '王' }

describe('what is read aloud', () => {
  it.each([[1250, '12.5'], ['1250', '12.5'], [12.5, '12.5'], [12.345678, '12.35'], [0, '0'], ['面议', '面议'], [null, '']])('the price %s', (price, words) => {
    expect(spokenPrice(price)).toBe(words)
  })

  it.each([
    ['markdown', '## 菜单\n- **土豆** 500g*20袋*2', '菜单\n土豆 500g*20袋*2'],
    ['a found product', `有：${card('productList', [{ productName: '葱', minNormVo: { skuValue: '5斤', unit: '¥3.00/斤', unitPrice: 300 } }])}`, '有：；1、商品名称：葱，规格：5斤，单价：3元/斤'],
    ['five of seven', card('recommend', [...'ABCDEFG'].map(productName => ({ productName }))), '1、商品名称：A；2、商品名称：B；3、商品名称：C；4、商品名称：D；5、商品名称：E'],
    ['a cart with a weighed line', card('cartList', [{ name: '葱', truePrice: 999, amount: 1.5 }, { truePrice: 500 }]), '商品清单：1、商品名称：葱，售价：9.99元/份，数量：1.5；2、售价：5元/份。合计：14.98元'],
    ['a sack of 20斤', card('productMoreList', [{ productName: '葱', unitPrice: 121, truePrice: 2420, priceUnitName: '斤', packgeUnitName: '袋' }]), '1、商品名称：葱，单价：1.21元/斤，售价：24.2元/袋'],
    ['orders', card('orderList', [{ bookCode: '77', bookPrice: 1200, amount: 3, bookTime: '2026-03-01 08:30:00' }]), '1、订单编号：77，金额：12元，商品数量：3，下单时间：2026-03-01 08:30'],
    ['an order', card('orderDetail', order), '订单号：77，配送时间：2026-03-02 05:00-09:00。商品清单：1、商品名称：葱，数量：2，小计：5元。运费：0元，实付金额：5元。收货人：王'],
    ['no card of a single record', `请选择${card('afterSaleGuide', order)}`, '请选择'],
    ['the texts of JSON', '{"title":"T","answer":"好"}', '好，T'],
    ['a JSON list', '["甲",{"title":"乙"}]', '甲，乙'],
    ['JSON without texts', '{"count":1}', '信息已为您展示'],
  ])('%s', (_, text, words) => expect(getSpeakText(answer(text))).toBe(words))

  it.each([
    [{ platform: 'ios' }, 'ios'],
    [{ vendor: 'HUAWEI', system: 'HarmonyOS 4' }, 'harmony'],
    [{ vendor: 'HUAWEI', system: 'Android 10' }, 'android'],
    [{ brand: 'ZTE' }, 'harmony'],
  ])('by the engine of %o', (device, engine) => expect(speechPlatform(device)).toBe(engine))

  it('takes its time', () => {
    expect(['', `${'菜'.repeat(10)} ab`, '菜'.repeat(400)].map(estimateSpeakDuration)).toEqual([1500, 2000, 60_000])
  })
})

it.each([
  [`有：${card('productList', [{ productName: '葱', price: 3 }, { name: '姜' }])}`, '有：\n1. 葱 ¥3\n2. 姜'],
  [card('productList', [{ productName: '葱', minNormVo: { truePrice: 300 } }]), '1. 葱 ¥3'],
  [card('cartList', [{ name: '葱', num: 2 }, { name: '姜', truePrice: 500, amount: 12 }]), '1. 葱 x2\n2. 姜 x12 ¥5'],
  [card('orderList', [{ bookCode: '77', areaName: '城东', amount: 9, bookPrice: 1250 }]), '1. 订单77 城东 ¥12.5'],
  [`请选择${card('afterSaleGuide', order)}`, '请选择'],
])('copies %s', (text, copied) => expect(getMessageText(answer(text))).toBe(copied))

it('knows a document by its ending', () => {
  expect(['a.b.XLSX', '合同.doc', 'pdf', 'a.zip'].map(documentType)).toEqual(['excel', 'word', 'file', 'file'])
})
