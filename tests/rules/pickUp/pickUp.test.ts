import type { CartLine } from '@/models/cart/cartLine'
import type { Coupon } from '@/models/coupon/coupon'
import { expect, it } from 'vitest'
import { Role } from '@/models/account/role'
import { cartTotals } from '@/models/cart/cartLine'
import { draftOf } from '@/models/checkout/draft'
import { overview } from '@/models/common/mapFrame'
import { areAllSelected, rememberedSelection, withAllToggled } from '@/models/pickUp/cart'
import { pickUpAmounts, pickUpRequest } from '@/models/pickUp/order'

function line(id: number, more: Partial<CartLine> = {}): CartLine {
  return { id, productId: id, productNormId: id, productName: '土豆', amount: 1, truePrice: 100, select: true, ...more }
}

const selection = (lines: CartLine[]) => lines.map(({ select }) => select)
const wareList = [line(1, { productFirstType: 2, truePrice: 3000 }), line(2, { productFirstType: 1, truePrice: 5005 })]
const draft = draftOf(wareList, cartTotals(wareList, [{ id: 7, fullNumber: 8000, subtractNumber: 1000 }]))
const coupon = (more: Partial<Coupon>): Coupon => ({ id: 5, couponsName: '券', couponsType: 0, price: 0, ...more })

it('lines come selected unless they were left out, and select-all skips unconfirmed prices', () => {
  const loaded = [line(1), line(2), line(3, { productGrade: '普通', isMakeSure: 1 }), line(4, { productGrade: '普通', isMakeSure: 0 })]
  const lines = rememberedSelection(loaded, [{ id: 1, select: false }])
  expect(selection(lines)).toEqual([false, true, false, false])
  const all = withAllToggled(lines)
  expect([selection(all), areAllSelected(all)]).toEqual([[true, true, true, false], true])
  expect(selection(withAllToggled(all))).not.toContain(true)
})

it.each([
  ['none', undefined, 7005],
  ['a percentage of its category, cut to whole fen', coupon({ fullType: 2, discount: 90, typeEntityList: [{ productTypeId: 1, productTypeName: '蔬菜' }] }), 6505],
  ['more than the goods', coupon({ price: 9000 }), 0],
])('with a coupon of %s', (_, coupon, payable) => {
  expect(pickUpAmounts({ draft, coupon }).payable).toBe(payable)
})

it.each([
  [Role.Personal, '自提点路1号', 3, { trustDelivery: 1, payType: 1 }],
  [Role.Shop, '自提点路1号', 2, { trustDelivery: 1, payType: 1 }],
  [Role.Government, '机关路2号', 2, undefined],
])('role %d orders to %s', (code, address, discountType, delivery) => {
  const request = pickUpRequest({ draft, coupon: coupon({ price: 500 }) }, {
    role: { code, id: '1', name: '买家' },
    point: { id: 1, storageCode: 'Z1', storageName: '自提点', storageAddress: '自提点路1号' },
    person: { id: 1, receiveTel: '13800000000', receiveAdress: '机关路2号' },
    payType: 2,
    message: '',
    system: 'ios',
  })
  expect(request).toMatchObject({ totalPrice: 8005, bookPrice: 6505, onlineFlag: 3, receiveGoodAddDto: { receiveAdress: address }, discountAddDto: [{ discountType: 1 }, { discountType }] })
  expect(request.deliveryAddDto).toEqual(delivery)
})

it('a phone\'s map shows a single point with the streets around it', () => {
  const point = { latitude: 26.58, longitude: 106.71 }
  expect(overview([point])).toEqual({ ...point, scale: 16 })
})
