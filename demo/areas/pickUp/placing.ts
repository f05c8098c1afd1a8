/*
 * Turns a pick-up request into a placed order. Lines and user-defined products are priced through
 * the checkout's helpers and discounts are granted on that sum; the totals sent by the app are
 * only compared with the outcome. The order is placed after both totals match, then what it used
 * up is settled and the bought lines leave the cart at that point.
 */
import type { PickUpRequest } from '../../../src/models/pickUp/order'
import type { Ask } from '../../answer'
import type { Order } from '../order/world'
import { sum } from '../../../src/models/common/lists'
import { OrderKind } from '../../../src/models/order/order'
import { need, Refusal } from '../../answer'
import { dayOf, HOUR } from '../../clock'
import { shelfOf } from '../cart/world'
import { grantedDiscounts, pricedLine, quotedWish, useUp } from '../checkout/placing'
import { amountsOf, placeOrder } from '../order/world'
import { pointOf } from './world'

/**
 * HOUR counts milliseconds, so these are seconds: 28800 and 79200.
 */
const OPEN = { beginTime: 8 * HOUR / 1000, endTime: 22 * HOUR / 1000 }

/** Calculates the order anew. Once it is paid, it waits at the pick-up point. */
export function createPickUpOrder(ask: Ask) {
  const { world, buyer, user } = ask
  need(ask.data, 'bookPrice', 'totalPrice', 'payType', 'storageCode', 'productAddDtoList', 'receiveGoodAddDto')
  const request = ask.data as PickUpRequest
  need(request.receiveGoodAddDto, 'receiveTel', 'receiveAdress')
  const { storageCode } = pointOf(request.storageCode)

  const lines = request.productAddDtoList.map(line => pricedLine(ask, {}, line))
  const definedProducts = request.userDefinedProducts.map(({ id }) => quotedWish(ask, id))
  const goodsPrice = sum([...lines.map(({ price, amount }) => price * amount), ...definedProducts.map(({ truePrice }) => truePrice)])
  const { discounts, coupons } = grantedDiscounts(ask, request, goodsPrice)
  // With goods for 100 and discounts of 15, the app must send a `totalPrice` of 100 and a
  // `bookPrice` of 85. The comparison is strict, so a price sent as text is refused too.
  if (request.totalPrice !== goodsPrice || request.bookPrice !== goodsPrice - sum(discounts.map(({ discountPrice }) => discountPrice)))
    throw new Refusal('订单金额有误，请返回购物车重新结算')

  const order = placeOrder(world, {
    buyer,
    userCode: user.info.userCode,
    onlineFlag: OrderKind.PickUp,
    storageCode,
    lines,
    definedProducts,
    discounts,
    payType: request.payType,
    address: request.receiveGoodAddDto as Order['address'],
    deliveryDate: dayOf(world.now()),
    ...OPEN,
    buyMessage: request.buyMessage || undefined,
  })
  // Needs the placed order, so it can't move above `placeOrder`.
  useUp(ask, request, order, coupons)
  const cart = shelfOf(world, buyer, storageCode)
  // Lines that the request doesn't name by `shoppingCartId` stay in the cart.
  cart.lines = cart.lines.filter(({ id }) => !request.productAddDtoList.some(({ shoppingCartId }) => shoppingCartId === id))
  return { bookCode: order.bookCode, bookPrice: amountsOf(order).bookPrice }
}
