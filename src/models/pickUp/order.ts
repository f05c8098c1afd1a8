import type { ReceiveAddress } from '../account/address'
import type { ChosenRole } from '../account/role'
import type { CheckoutState } from '../checkout/amounts'
import type { DraftLine } from '../checkout/draft'
import type { AppPayType } from '../order/payment'
import type { PickUpPoint } from './point'
import { isGovernment } from '../account/role'
import { isSelfDefined } from '../cart/cartLine'
import { checkoutAmounts } from '../checkout/amounts'
import { bookForm, discountEntries, orderedLine, OrderType } from '../checkout/orderRequest'
import { calcPrice, price } from '../common/money'
import { OrderKind } from '../order/order'

/** A pick-up order has no fees, points or merchant coupons. */
export type PickUpState = Pick<CheckoutState, 'draft' | 'coupon'>

export interface PickUpChoices {
  role: ChosenRole
  point: PickUpPoint
  /** Who collects the goods. */
  person: ReceiveAddress
  payType: AppPayType
  message: string
  system: string
}

export type PickUpRequest = ReturnType<typeof pickUpRequest>

/** A coupon may be worth more than the goods; nothing is paid out. */
export function pickUpAmounts(state: PickUpState) {
  const { goods, coupon, payable } = checkoutAmounts(state)
  return { goods, coupon, payable: Math.max(payable, 0) }
}

/** The order's address is the collecting person's own for an enterprise, and the pick-up point's for all others. */
export function pickUpRequest(state: PickUpState, { role, point, person, payType, message, system }: PickUpChoices) {
  const { goods, coupon, payable } = pickUpAmounts(state)
  const { receiveName, receiveTel, regionCode, regionName, lat, lng } = person
  const receiveAdress = isGovernment(role) ? person.receiveAdress : point.storageAddress
  const lines = state.draft.wareList.map(orderedLine)
  return {
    buyMessage: message,
    relationCode: role.id,
    roleCode: role.code,
    relationName: role.name,
    totalPrice: goods,
    bookPrice: payable,
    storageCode: point.storageCode,
    payType,
    productAddDtoList: lines.filter(line => !isSelfDefined(line)),
    userDefinedProducts: lines.filter(isSelfDefined),
    isNormal: OrderType.Normal,
    onlineFlag: OrderKind.PickUp,
    bookForm: bookForm(system),
    receiveGoodAddDto: { receiveName, receiveTel, receiveAdress, regionCode, regionName, lat, lng },
    discountAddDto: discountEntries(state, coupon, role),
    isWallet: 0,
    ...!isGovernment(role) && { deliveryAddDto: { trustDelivery: 1, payType: 1 } },
  }
}

/** What the goods list says of a line: its norm, the price of one, and how much it comes to. */
export function pickUpLineTexts(line: DraftLine) {
  const unitPrice = `${price(line.truePrice)}元`
  const total = `${calcPrice(line.truePrice, line.amount)}元`
  if (isSelfDefined(line))
    return { norm: line.productNorm ?? '', unitPrice, total }

  const unit = line.priceUnitName ?? ''
  const units = Number(((line.normAmount ?? 1) * line.amount).toFixed(3))
  return { norm: `${line.normAmount ?? ''}${unit}/${line.packgeUnitName ?? ''}`, unitPrice, total: `${units}${unit}/${total}` }
}
