import type { ChosenRole } from '../account/role'
import type { PayTypeCode } from '../order/payment'
import type { CheckoutState } from './amounts'
import type { DeliverySlot } from './delivery'
import type { DraftLine } from './draft'
import { isPersonal } from '../account/role'
import { isSelfDefined } from '../cart/cartLine'
import { isSet } from '../common/codes'
import { lineTotal } from '../common/money'
import { PayType, payTypeName } from '../order/payment'
import { checkoutAmounts, usesMemberDelivery } from './amounts'

export const OrderType = { Normal: 1, Stocking: 2 } as const
export const DeliveryNote = { Wanted: 1, None: 2 } as const
export const DiscountType = { Reduction: 1, Coupon: 2, PersonalCoupon: 3 } as const
export const MEMBER_DELIVERY = 3
const BILL_FORM = 9

/** What is to be done when goods run out. */
export interface StockOutOption {
  id: number
  name: string
  /** 1: the platform's advice. */
  recommend?: number | null
  /** Rich text. */
  extend?: string | null
}

/** The buyer's choices that don't change the amounts. */
export interface OrderChoices {
  role: ChosenRole
  slot: DeliverySlot
  /** None where the backend offers none. */
  stockOut?: StockOutOption
  deliveryNote: number
  orderType: number
  payType: PayTypeCode
  password?: string
  byWallet: boolean
  message: string
  /** "android", "ios" … */
  system: string
}

export interface PlacedOrder {
  bookCode: string
  /** To be paid, in fen. */
  bookPrice: number
}

/** The stock of a product at an outlet, for a stocking order. */
export interface OutletProduct {
  productId: number
  productName: string
  productPic?: string | null
  stock?: number | null
  storageCode: string
  storageName: string
}

export type OrderRequest = ReturnType<typeof orderRequest>

export function orderRequest(state: CheckoutState, choices: OrderChoices) {
  const { draft, instant } = state
  const { role, payType } = choices
  const { goods, coupon, fee = 0, adjustments, points, payable } = checkoutAmounts(state)
  const lines = draft.wareList.map(orderedLine)
  return {
    buyMessage: choices.message,
    relationCode: role.id,
    roleCode: role.code,
    relationName: role.name,
    totalPrice: goods + fee + adjustments,
    bookPrice: payable,
    deliveryPrice: fee,
    storageCode: instant?.storageCode,
    payType,
    productAddDtoList: lines.filter(line => !isSelfDefined(line)),
    userDefinedProducts: lines.filter(isSelfDefined),
    isNormal: choices.orderType,
    onlineFlag: 1,
    bookForm: payType === PayType.Bill ? BILL_FORM : bookForm(choices.system),
    deliveryAddDto: deliveryRecord(choices),
    receiveGoodAddDto: receiverRecord(role),
    discountAddDto: discountEntries(state, coupon, role),
    waitList: adjustments ? state.adjustments?.waitList : undefined,
    isNewGroupPurchase: draft.isNewGroupPurchase,
    purchaseId: draft.purchaseId,
    isWallet: choices.byWallet ? 1 : 0,
    usePoints: points || undefined,
    password: payType === PayType.Balance ? choices.password : undefined,
    equityType: isPersonal(role) && usesMemberDelivery(state) ? MEMBER_DELIVERY : undefined,
  }
}

export function orderedLine(line: DraftLine) {
  const { id, amount, weightNumber, truePrice } = line
  return {
    ...line,
    totalWeightNumber: isSet(weightNumber) ? amount * Number(weightNumber) : null,
    totalPrice: lineTotal(truePrice, amount),
    shoppingCartId: id,
  }
}

/** The code for the kind of device that an order comes from. */
export function bookForm(system: string): number {
  return { android: 2, ios: 3 }[system] ?? 1
}

export function discountEntries({ draft: { reduced }, coupon, merchantCoupons }: CheckoutState, couponPrice: number, role: ChosenRole) {
  const discountType = isPersonal(role) ? DiscountType.PersonalCoupon : DiscountType.Coupon
  const coupons = [...coupon ? [{ id: coupon.id, price: couponPrice }] : [], ...merchantCoupons?.selectedCoupons ?? []]
  return [
    ...reduced ? [{ discountPrice: reduced.subtractNumber, discountDetailId: reduced.id, discountType: DiscountType.Reduction }] : [],
    ...coupons.map(({ id, price }) => ({ discountPrice: price, discountDetailId: id, discountType })),
  ]
}

function deliveryRecord({ role, slot, stockOut, deliveryNote, payType }: OrderChoices) {
  return {
    isDeliverySaleNote: deliveryNote,
    payType,
    payTypeName: payTypeName(payType),
    deliveryName: '电子配送单',
    deliveryId: 1,
    ...slot,
    lackGoodStyle: stockOut?.id,
    lackGoodName: stockOut?.name,
    ...isPersonal(role) && { warehouseCode: role.warehouseCode, warehouseName: role.warehouseName },
  }
}

function receiverRecord({ receiver, receiveTel, receiveAdress, regionCode, regionName, lat, lng }: ChosenRole) {
  return { receiveName: receiver, receiveTel, receiveAdress, regionCode, regionName, lat, lng }
}
