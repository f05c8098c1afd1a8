import type { CheckoutState } from '@/models/checkout/amounts'
import type { OrderChoices } from '@/models/checkout/orderRequest'
import type { Coupon } from '@/models/coupon/coupon'
import { expect, it } from 'vitest'
import { personalRole, Role } from '@/models/account/role'
import { checkoutAmounts, isWorthNothing, payableState, pointsRefusal, readPoints } from '@/models/checkout/amounts'
import { lineTexts, withDiscounts } from '@/models/checkout/draft'
import { orderRequest } from '@/models/checkout/orderRequest'
import { expiryText, merchantCouponGoods, scopeOf } from '@/models/coupon/coupon'
import { firstPayable, firstUsable, keptMerchants, merchantChoice, staysOffered } from '@/models/coupon/couponChoice'
import { PayType } from '@/models/order/payment'

const wareList = [
  { id: 1, productId: 11, productName: '白菜', productFirstType: 1, amount: 3, truePrice: 2000, weightNumber: 5 },
  { id: 2, productId: 12, productName: '米豆腐', productFirstType: 2, amount: 1, truePrice: 4000, productGrade: '普通', weightNumber: '2.5' },
]
const draft = { wareList, wareNum: 4, totalPrice: 10000, realPrice: 10000, reducedPrice: 0 }
const reduced = { ...draft, realPrice: 9000, reducedPrice: 1000, reduced: { id: 7, fullNumber: 9900, subtractNumber: 1000 } }
const coupon = (price: number, more: Partial<Coupon> = {}): Coupon => ({ id: price, couponsName: '券', couponsType: 0, price, ...more })
const vegetables = [{ productTypeId: 1, productTypeName: '蔬菜' }]
const discount = coupon(0, { id: 85, fullType: 2, discount: 85, typeEntityList: vegetables })
const merchants = (...prices: number[]) => merchantChoice([], prices.map(price => coupon(price)))
const points = (totalPoints: number, more = {}) => readPoints({ totalPoints, minUsePoints: 50, status: 1, ...more })
const fee = { deliveryFee: 500, freeFrom: 8800 }
const instant = { deliveryFee: 600, storageCode: 'S1' }
const adjustments = { waitAllAmount: 900, waitList: [{ bookCode: 'B1', productName: '鸡', bookProductAmount: 900 }] }

const choices: OrderChoices = {
  role: { code: Role.Shop, id: 'R1', name: '一号店', warehouseCode: 'W1' },
  slot: { deliveryDate: '2025-03-02', beginTime: 18000, endTime: 32400 },
  stockOut: { id: 1, name: '电话沟通' },
  deliveryNote: 1,
  orderType: 1,
  payType: PayType.Wechat,
  password: '123456',
  byWallet: false,
  message: '',
  system: 'ios',
}

it.each<[string, Partial<CheckoutState>, number]>([
  ['a full reduction', { draft: reduced }, 9000],
  ['a discount on one category', { coupon: discount }, 9100],
  ['the threshold just reached', { ...fee, coupon: coupon(1200) }, 8800],
  ['every discount counts before the threshold', { ...fee, draft: reduced, coupon: coupon(100), merchantCoupons: merchants(100, 1) }, 9299],
  ['adjustments count after it', { ...fee, coupon: coupon(2000), adjustments }, 9400],
  ['a fee without a threshold', { deliveryFee: 500 }, 10500],
  ['instant delivery in place of the fee', { deliveryFee: 500, instant }, 10600],
  ['a member\'s free delivery', { instant, memberDeliveries: 1 }, 10000],
  ['all points', { points: points(1280) }, 8720],
  ['points leave one fen of goods and fee', { points: points(20000), instant }, 1],
  ['too few points', { points: points(49) }, 10000],
  ['a total at the least points', { points: points(100), coupon: coupon(9950) }, 50],
])('%s: shown as ordered', (_, more, payable) => {
  const state = { draft, ...more }
  const { bookPrice, totalPrice, discountAddDto, usePoints = 0 } = orderRequest(state, choices)
  expect(checkoutAmounts(state).payable).toBe(payable)
  expect(bookPrice).toBe(payable)
  expect(discountAddDto.reduce((rest, { discountPrice }) => rest - discountPrice, totalPrice - usePoints)).toBe(payable)
})

it('a fee is unknown until it is told, unless the goods are above the threshold', () => {
  const fees = [{}, { deliveryFee: 0 }, fee, { freeFrom: 8800 }].map(state => checkoutAmounts({ draft, ...state }).fee)
  expect(fees).toEqual([undefined, 0, 0, 0])
})

it.each<[Partial<CheckoutState>, boolean]>([
  [{ coupon: coupon(10000) }, true],
  [{ coupon: coupon(10000), adjustments }, true],
  [{ coupon: coupon(10000), ...fee }, false],
])('an order of nothing: %#', (more, refused) => {
  expect(isWorthNothing(checkoutAmounts({ draft, ...more }))).toBe(refused)
})

it('who can\'t drop a coupon orders without those that leave nothing to pay', () => {
  const states = [{ coupon: coupon(10000), merchantCoupons: merchants(300) }, { merchantCoupons: merchants(10000) }, { coupon: coupon(10000), ...fee }]
  expect(states.map(state => checkoutAmounts(payableState({ draft, ...state })).payable)).toEqual([9700, 10000, 500])
})

it.each([
  [points(30), 50, '抱歉，当前订单金额不满足积分使用条件'],
  [points(30, { minUsePoints: 0 }), 51, '抱歉，积分满50才能使用'],
  [points(50, { status: null }), 51, '抱歉，积分被冻结不能使用积分'],
  [points(50), 51, undefined],
])('points %o on %i', (account, total, refusal) => {
  expect(pointsRefusal(account, total)).toBe(refusal)
})

it('the request parts the lines and names each discount', () => {
  const state = { draft: reduced, coupon: discount, merchantCoupons: merchants(200), adjustments }
  expect(orderRequest(state, choices)).toMatchObject({
    productAddDtoList: [{ shoppingCartId: 1, totalPrice: 6000, totalWeightNumber: 15 }],
    userDefinedProducts: [{ shoppingCartId: 2, totalPrice: 4000, totalWeightNumber: 2.5 }],
    discountAddDto: [{ discountDetailId: 7, discountType: 1 }, { discountDetailId: 85, discountPrice: 900, discountType: 2 }, { discountDetailId: 200, discountType: 2 }],
    waitList: adjustments.waitList,
    bookForm: 3,
    password: undefined,
  })
  expect(discount.price).toBe(0)
})

it.each<[string, Partial<CheckoutState>, Partial<OrderChoices>, object]>([
  ['by bill', {}, { payType: PayType.Bill }, { bookForm: 9, deliveryAddDto: { payTypeName: '账期支付' } }],
  ['by balance', {}, { payType: PayType.Balance, system: 'android' }, { bookForm: 2, password: '123456', deliveryAddDto: { payTypeName: '余额支付' } }],
  ['a member', { instant, memberDeliveries: 2, coupon: coupon(1) }, { role: { ...personalRole(), warehouseCode: 'W1' } }, { equityType: 3, storageCode: 'S1', discountAddDto: [{ discountType: 3 }], deliveryAddDto: { warehouseCode: 'W1' } }],
  ['a member whose delivery is free anyway', { instant: { deliveryFee: 0 }, memberDeliveries: 2 }, { role: personalRole() }, { equityType: undefined }],
  ['a member who waits for the scheduled delivery', { memberDeliveries: 2 }, { role: personalRole() }, { equityType: undefined, storageCode: undefined }],
])('the codes of an order %s', (_, state, chosen, fields) => {
  expect(orderRequest({ draft, ...state }, { ...choices, ...chosen })).toMatchObject(fields)
})

it.each([
  [{ normWeChartVo: { id: 1, noteAmount: 5, priceUnitName: '斤', packgeUnitName: '袋' } }, '5斤/袋 | 12.50元/ 袋 | 10斤/25.00元'],
  [{ supplierId: 4, noteAmount: 12, priceUnitName: '瓶', packgeUnitName: '箱' }, '12瓶/箱 | 12.50元/ 箱 | 2箱/25.00元'],
  [{ supplierId: 4, noteAmount: 3, priceUnitName: '斤', packgeUnitName: '斤' }, '3斤 | 12.50元/ 3斤 | 6斤/25.00元'],
  [{ productGrade: '普通', productNorm: '板' }, '板 | 12.50元/  | 25.00元'],
])('a line of the goods list: %#', (line, texts) => {
  expect(Object.values(lineTexts({ productId: 1, productName: '', amount: 2, truePrice: 1250, ...line })).join(' | ')).toBe(texts)
})

it('the goods list forgets a coupon that was dropped', () => {
  const listed = withDiscounts(reduced, discount, 900)
  expect(listed).toMatchObject({ totalDiscount: 1900, netPrice: listed.totalPrice - 1900, discountsList: [{ discountPrice: 900, type: 1 }, { discountName: '首单满99.00减10.00' }] })
  expect(withDiscounts(listed, undefined, 0)).toMatchObject({ totalDiscount: 1000, discountsList: [{ discountPrice: 1000 }] })
})

it('coupons: which is taken, what is asked, what is said of them', () => {
  const offered = [coupon(1, { platformUse: 3 }), coupon(2, { useFlag: true, platformUse: 2 }), coupon(3, { useFlag: true, platformUse: 1 })]
  expect(firstUsable(offered)?.id).toBe(3)
  const dear = coupon(10000, { useFlag: true, platformUse: 3 })
  expect([[dear, ...offered], [dear]].map(coupons => firstPayable(coupons, draft)?.id)).toEqual([3, undefined])
  expect([undefined, offered[2], offered[1], coupon(4)].map(choice => staysOffered(choice, offered))).toEqual([true, true, false, false])
  const groups = [[5, 6], [7, 8]].map((prices, supplierId) => ({ supplierId, supplierName: '', couponsCount: 2, sendRecordDetailList: prices.map(price => coupon(price)) }))
  expect([undefined, merchants(6), merchants(6, 9), merchants(9)].map(choice => keptMerchants(choice, groups)?.totalDiscountPrice)).toEqual([undefined, 6, 6, 12])

  const lines = [4, 5, 4].map(supplierId => ({ ...wareList[0], supplierId }))
  expect(merchantCouponGoods(lines).supplierCouponsTypes).toEqual([{ supplierId: 4, productFirstType: 1, totalMoney: 12000 }, { supplierId: 5, productFirstType: 1, totalMoney: 6000 }])

  const endTime = '2024-05-31 23:59:59'
  expect([64800, 0].map(useEndTime => expiryText(coupon(1, { endTime, useEndTime })))).toEqual(['到期时间：2024-05-31 18:00', `到期时间：${endTime}`])

  const limited = { typeEntityList: vegetables, productEntityList: [{ productName: '土豆' }], minFullPriceType: 1, minTwoFullPriceTypeEntityList: [{ productTypeId: 2, productTypeName: '调料' }] }
  expect([0, 1, 2].map(couponsType => scopeOf(coupon(1, { ...limited, couponsType })).map(({ name }) => name).join())).toEqual(['调料', '蔬菜,调料', '土豆'])
})
