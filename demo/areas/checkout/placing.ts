import type { OrderRequest } from '../../../src/models/checkout/orderRequest'
import type { Ask } from '../../answer'
import type { HeldCoupon } from '../coupon/world'
import type { Order } from '../order/world'
import type { Account } from '../payment/accounts'
import dayjs from 'dayjs'
import { Role } from '../../../src/models/account/role'
import { DiscountType, MEMBER_DELIVERY, OrderType } from '../../../src/models/checkout/orderRequest'
import { sum } from '../../../src/models/common/lists'
import { lineTotal } from '../../../src/models/common/money'
import { CouponChannel, CouponState, isDiscount } from '../../../src/models/coupon/coupon'
import { isAppPayment, PayType } from '../../../src/models/order/payment'
import { found, need, Refusal } from '../../answer'
import { REDUCTIONS, shelfOf } from '../cart/world'
import { couponFits, couponsOf, coveredBy, heldBy, issue, reaches, spendingOn, usableBy } from '../coupon/world'
import { groupStages } from '../goods/activity'
import { benefitPrices, onSale } from '../goods/world'
import { amountsOf, payOrder, placeOrder, shareOut } from '../order/world'
import { balanceOf, checkBalance, MIN_POINTS, move, pointsOf, walletOf } from '../payment/accounts'
import { deliveryFee, FREE_DELIVERY_FROM, INSTANT, memberDeliveriesOf, paysOnAccount, pendingMakeUps, shopOf } from './terms'

/** An order of this much earns a coupon. */
const REWARDED_FROM = 20000

/** What orders for delivery and for pick-up have in common. */
type AnyOrder = Pick<OrderRequest, 'productAddDtoList' | 'userDefinedProducts' | 'discountAddDto' | 'payType' | 'bookPrice' | 'isWallet'> & { equityType?: number }
type SentLine = Pick<OrderRequest['productAddDtoList'][number], 'productNormId' | 'productName' | 'amount'>

/** Calculates the order anew, refuses it when the app's amounts differ, and takes away what it uses up. */
export function createOrder(ask: Ask) {
  const { world, buyer, user } = ask
  need(ask.data, 'bookPrice', 'totalPrice', 'deliveryPrice', 'payType', 'productAddDtoList', 'deliveryAddDto', 'receiveGoodAddDto')
  const request = ask.data as OrderRequest
  const { deliveryDate, beginTime, endTime, lackGoodName, isDeliverySaleNote, warehouseCode, warehouseName } = request.deliveryAddDto
  need(request.deliveryAddDto, 'deliveryDate', 'beginTime', 'endTime')
  need(request.receiveGoodAddDto, 'receiveTel', 'receiveAdress')
  if (dayjs(deliveryDate).isBefore(world.now(), 'day'))
    throw new Refusal('送达时间已过，请重新选择')

  const lines = request.productAddDtoList.map(line => pricedLine(ask, request, line))
  const definedProducts = request.userDefinedProducts.map(({ id }) => quotedWish(ask, id))
  const goodsPrice = sum([...lines.map(({ price, amount }) => lineTotal(price, amount)), ...definedProducts.map(({ truePrice }) => truePrice)])
  const { discounts, coupons } = grantedDiscounts(ask, request, goodsPrice)
  const discounted = goodsPrice - sum(discounts.map(({ discountPrice }) => discountPrice))
  const deliveryPrice = feeOf(ask, request, goodsPrice, discounted)
  const settles = request.waitList?.length ? pendingMakeUps(world, buyer).map(({ adjustment }) => adjustment) : []
  const extra = deliveryPrice + sum(settles.map(({ amount }) => amount))
  const usePoints = grantedPoints(ask, request)
  if (request.deliveryPrice !== deliveryPrice || request.totalPrice !== goodsPrice + extra || request.bookPrice !== discounted + extra - usePoints || request.bookPrice <= 0)
    throw new Refusal('订单金额有误，请返回购物车重新结算')
  checkPayType(ask, request)

  const order = placeOrder(world, {
    buyer,
    userCode: user.info.userCode,
    lines,
    definedProducts,
    deliveryPrice,
    discounts,
    usePoints,
    settles,
    payType: request.payType,
    address: { ...request.receiveGoodAddDto, warehouseCode, warehouseName } as Order['address'],
    deliveryDate,
    beginTime,
    endTime,
    lackGoodName,
    isDeliverySaleNote,
    buyMessage: request.buyMessage || undefined,
    groupPurcahseId: Number(request.purchaseId) || undefined,
    isStocking: request.isNormal === OrderType.Stocking,
  })
  useUp(ask, request, order, coupons)
  if (order.isStocking || !isAppPayment(request.payType))
    settleOrder(ask, order)
  return { bookCode: order.bookCode, bookPrice: amountsOf(order).bookPrice }
}

/** Marks the order as paid; a large one earns its buyer a coupon. */
export function settleOrder({ world }: Pick<Ask, 'world'>, order: Order, payType?: number) {
  payOrder(world, order, payType)
  const held = heldBy(world, order.buyer)
  if (amountsOf(order).bookPrice >= REWARDED_FROM && held.length)
    held.push({ ...issue(world, couponsOf(world).offers.find(({ id }) => id === held[0].couponsId)!), earnedBy: order.bookCode })
}

/** Refuses goods that are gone or that another buyer has taken meanwhile. */
export function availableLine({ world }: Ask, { productNormId, productName, amount }: SentLine) {
  const goods = found(onSale(world).find(each => each.normWeChartVo.some(({ id }) => id === productNormId)), `${productName}已下架`)
  const pack = goods.normWeChartVo.find(({ id }) => id === productNormId)!
  if (goods.stockSale && amount * pack.amount > goods.stockCount)
    throw new Refusal(`${productName}库存不足，请修改数量`)
  return { goods, pack, amount }
}

export function pricedLine(ask: Ask, { purchaseId }: Partial<OrderRequest>, sent: OrderRequest['productAddDtoList'][number]) {
  const line = availableLine(ask, sent)
  const { truePrice, formerTruePrice, limitAmount } = line.pack
  const listed = line.amount > (limitAmount ?? Infinity) ? formerTruePrice : truePrice
  const prices = purchaseId ? groupStages(ask.world, Number(purchaseId)).map(({ stagePrice }) => stagePrice) : [Number(sent.equityType) === 1 ? 0 : benefitPrices(line.pack, sent.equityType)?.truePrice ?? listed]
  if (!prices.includes(Number(sent.truePrice)))
    throw new Refusal(`${sent.productName}的价格已变化，请重新结算`)
  return { ...line, price: Number(sent.truePrice), remark: (sent as { remarks?: string }).remarks ?? undefined }
}

export function quotedWish({ world, buyer }: Ask, id?: number) {
  const { productName, productNorm, truePrice } = found(shelfOf(world, buyer).wishes.find(wish => wish.id === id), '自定义商品不存在')
  return { productName, productNorm, truePrice: found(truePrice, '该商品还没有报价') }
}

export function grantedDiscounts({ world, buyer }: Ask, request: AnyOrder, goodsPrice: number) {
  const spent = request.productAddDtoList.map(line => spendingOn(world, line.productId, line.totalPrice))
  const couponType = buyer.roleCode === Role.Personal ? DiscountType.PersonalCoupon : DiscountType.Coupon
  const coupons: HeldCoupon[] = []
  const discounts = request.discountAddDto.map(({ discountType, discountDetailId }) => {
    if (discountType === DiscountType.Reduction) {
      const tier = found(REDUCTIONS.find(({ id, fullNumber }) => id === discountDetailId && goodsPrice >= fullNumber), '未达到满减条件')
      return { id: world.nextId(), discountName: '首单满减', discountPrice: tier.subtractNumber }
    }
    const coupon = usableBy(world, buyer).find(({ id }) => id === discountDetailId)
    const isSecond = coupons.some(({ supplierId }) => supplierId === coupon?.supplierId)
    if (!coupon || isSecond || discountType !== couponType || request.payType === PayType.Bill || coupon.platformUse === CouponChannel.MiniProgram || !reaches(coupon, spent))
      throw new Refusal('优惠券不可用，请重新选择')
    coupons.push(coupon)
    const discountPrice = isDiscount(coupon) ? Math.floor(coveredBy(coupon, spent) * (100 - coupon.discount!) / 100) : coupon.price
    return { id: world.nextId(), discountName: coupon.couponsName, discountPrice }
  })
  return { discounts, coupons }
}

function feeOf({ world, buyer }: Ask, { storageCode, equityType, deliveryPrice }: OrderRequest, goodsPrice: number, discounted: number): number {
  if (equityType === MEMBER_DELIVERY && !memberDeliveriesOf(world).get(buyer.relationCode))
    throw new Refusal('会员免配送次数已用完')
  if (buyer.roleCode !== Role.Personal)
    return discounted >= FREE_DELIVERY_FROM ? 0 : deliveryFee(world, buyer)
  if (!storageCode || equityType === MEMBER_DELIVERY)
    return 0
  // The app may have asked for the fee before or after a coupon was chosen.
  const mayBeFree = goodsPrice >= INSTANT.freeFrom && deliveryPrice === 0
  return mayBeFree ? 0 : INSTANT.fee
}

function grantedPoints({ world, user }: Ask, { usePoints = 0 }: OrderRequest): number {
  const { balance } = pointsOf(world, user.info.userCode)
  if (usePoints && (balance < MIN_POINTS || balance < usePoints))
    throw new Refusal('积分不足')
  return usePoints
}

function checkPayType({ world, buyer }: Ask, { payType, password, bookPrice }: OrderRequest) {
  if (payType === PayType.Balance)
    checkBalance(balanceOf(world, buyer.relationCode), password, bookPrice)
  if ((payType === PayType.OnAccount && !paysOnAccount(buyer)) || (payType === PayType.Bill && shopOf(world, buyer)?.settlementMode !== 2))
    throw new Refusal('您没有账期支付的权限')
}

/** Takes away what the order uses up: cart lines, coupons, points and money. Cancelling gives all but the cart lines back. */
export function useUp({ world, buyer, user }: Ask, request: AnyOrder, order: Order, coupons: HeldCoupon[]) {
  const { bookCode } = order
  const shelf = shelfOf(world, buyer)
  shelf.lines = shelf.lines.filter(({ id }) => !request.productAddDtoList.some(({ shoppingCartId }) => shoppingCartId === id))
  shelf.wishes = shelf.wishes.filter(wish => !request.userDefinedProducts.some(({ id }) => id === wish.id))
  coupons.forEach(coupon => Object.assign(coupon, { sendState: CouponState.Used, bookCode }))
  for (const coupon of coupons.filter(({ supplierId }) => supplierId))
    shareOut(coupon.price, order.lines.filter(({ goods }) => couponFits(coupon, spendingOn(world, goods.id))))
  if (request.equityType === MEMBER_DELIVERY)
    memberDeliveriesOf(world).set(buyer.relationCode, memberDeliveriesOf(world).get(buyer.relationCode)! - 1)

  const wallet = walletOf(world, user.info.userCode)
  // What the wallet doesn't cover, a fen at least, is paid in the chosen way.
  const fromWallet = request.isWallet ? Math.min(wallet.balance, request.bookPrice - 1) : 0
  if (fromWallet)
    order.discounts.push({ id: world.nextId(), discountName: '钱包支付', discountPrice: fromWallet })
  const payments: [Account, number][] = [
    [pointsOf(world, user.info.userCode), order.usePoints],
    [wallet, fromWallet],
    [balanceOf(world, buyer.relationCode), request.payType === PayType.Balance ? request.bookPrice - fromWallet : 0],
  ]
  const book = (kind: string, sign: number) => payments.forEach(([account, amount]) => amount && move(world, account, { kind, amount: sign * amount, bookCode }))
  book('消费', -1)
  order.onCancel = () => {
    book('退款', 1)
    coupons.forEach(coupon => Object.assign(coupon, { sendState: CouponState.Usable, bookCode: undefined }))
  }
}
