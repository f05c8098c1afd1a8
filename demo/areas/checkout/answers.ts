import type { Answers, Ask } from '../../answer'
import type { Order } from '../order/world'
import { Role } from '../../../src/models/account/role'
import { sum } from '../../../src/models/common/lists'
import { OrderKind, OrderState } from '../../../src/models/order/order'
import { found, need, Refusal } from '../../answer'
import { adjustmentsOf, amountsOf, orderByCode, payMakeUp } from '../order/world'
import { prepay } from '../payment/cashier'
import { createPickUpOrder } from '../pickUp/placing'
import { findHolding, OUTLET, putAway } from '../warehouse/world'
import { availableLine, createOrder, settleOrder } from './placing'
import { deliveryFee, FREE_DELIVERY_FROM, INSTANT, memberDeliveriesOf, paysOnAccount, pendingMakeUps, STOCK_OUT_OPTIONS, WINDOWS } from './terms'

const PRE_SALE = '大闸蟹'

export const answers: Answers = {
  set_stockout: () => STOCK_OUT_OPTIONS,
  set_send_time({ data }) {
    need(data, 'roleCode')
    return { dayNum: 4, timeList: WINDOWS }
  },
  findDeliveryFee({ world, buyer }) {
    const deliverPrice = deliveryFee(world, buyer)
    return { deliverPrice, deliveryFeeBigBookPrice: deliverPrice && FREE_DELIVERY_FROM }
  },
  findBigBookPriceAndAreaCode: () => ({ defaultAreaCode: '520100', areaCode: '520100', deliveryFeeBigBookPrice: FREE_DELIVERY_FROM, cqdeliveryFeeFeeBigBookPrice: 2 * FREE_DELIVERY_FROM }),
  storageCalLogisticsFee({ data }) {
    need(data, 'receiveTel', 'lng', 'lat', 'bookPrice')
    const { storageCode, fee, freeFrom, minutes } = INSTANT
    return { isHaveFee: 'yes', storageCode, deliveryTime: minutes, storageFullMoney: freeFrom, deliveryFee: data.bookPrice >= freeFrom ? 0 : fee }
  },
  member_equity_findListByParam: ({ world, user }) => memberDeliveriesOf(world).get(user.info.userCode) ?? 0,
  accountPayWay: ({ data }) => ({ userFlag: paysOnAccount({ roleCode: Role.Government, relationCode: String(data.relationCode) }) }),
  getWaitBookProductAdjustedList({ world, data, user, buyer }) {
    need(data, 'relationCode')
    const roleCode = user.teams.some(({ id }) => String(id) === buyer.relationCode) ? Role.Government : Role.Shop
    const waitList = pendingMakeUps(world, { ...buyer, roleCode })
      .map(({ order, line, adjustment }) => ({ bookCode: order.bookCode, productName: line.goods.productName, bookProductAmount: adjustment.amount }))
    return { waitList, waitAllAmount: sum(waitList.map(({ bookProductAmount }) => bookProductAmount)) }
  },

  checkHasPreSaleProdudct({ world, list }) {
    const early = world.goods.filter(({ productName, normWeChartVo }) => productName.startsWith(PRE_SALE) && normWeChartVo.some(({ id }) => list.includes(id)))
    return { saleProductDesc: early.length ? `${early.map(({ productName }) => productName).join('、')}为预售商品，到货后安排配送，是否继续下单？` : undefined }
  },
  validAddOrder(ask) {
    need(ask.data, 'productAddDtoList')
    for (const line of ask.data.productAddDtoList)
      availableLine(ask, line)
    return true
  },
  addOrder: ask => orderAs(ask, Role.Shop, Role.Personal),
  booking: ask => ask.data.onlineFlag === OrderKind.PickUp ? createPickUpOrder(ask) : orderAs(ask, Role.Government),

  payBook({ world, data }) {
    const order = orderToPay(world, data)
    if (order.state !== OrderState.Unpaid)
      throw new Refusal('订单已支付或已取消')
    const onPaid = () => order.state === OrderState.Unpaid && settleOrder({ world }, order, Number(data.payStyle))
    return prepay(world, data, { amount: amountsOf(order).bookPrice, subject: order.bookCode, onPaid })
  },
  /** The app names the order's price; what is charged is what the order still owes. */
  callBackBook({ world, data }) {
    const order = orderToPay(world, data)
    const amount = sum(adjustmentsOf([order]).map(({ adjustment }) => adjustment.type === '1' && adjustment.status === 1 ? adjustment.amount : 0))
    if (!amount)
      throw new Refusal('该订单无需补款')
    return prepay(world, data, { amount, subject: order.bookCode, onPaid: () => payMakeUp(world, order) })
  },
  getFindBookInfoState: ({ world, data }) => orderByCode(world, data.bookCode).payTime !== undefined,
  findBookDetailsAnother({ world, data }) {
    const { address, bookTime, lines } = orderByCode(world, data.bookCode)
    const productList = lines.map(({ goods, pack, amount, price }) => ({ productName: goods.productName, productPic: goods.picUrl, amount, packgeTypeName: pack.packgeUnitName, truePrice: price }))
    return { receiveName: address.receiveName, bookTime, productList }
  },

  getThisProducts({ world, data }) {
    need(data, 'mobile', 'productCodeList')
    return world.goods
      .filter(({ id }) => data.productCodeList.includes(id))
      .map(({ id, productName, picUrl }) => ({ productId: id, productName, productPic: picUrl, stock: findHolding(world, id)?.available ?? 0, ...OUTLET }))
  },
  abnormalEnter: ({ world, data }) => countStock(world, [data]),
  enterProductStock: ({ world, list }) => countStock(world, list),
}

function orderAs(ask: Ask, ...roles: number[]) {
  if (!roles.includes(ask.buyer.roleCode))
    throw new Refusal('当前角色不能这样下单')
  return createOrder(ask)
}

function orderToPay(world: Ask['world'], data: Ask['data']): Order {
  need(data, 'bookCode', 'waitPayPrice')
  const order = orderByCode(world, data.bookCode)
  if (Number(data.waitPayPrice) !== amountsOf(order).bookPrice)
    throw new Refusal('支付金额与订单不符')
  return order
}

function countStock(world: Ask['world'], products: Ask['data'][]) {
  for (const product of products) {
    need(product, 'productId', 'enterStock', 'storageCode')
    const goods = found(world.goods.find(({ id }) => id === product.productId))
    putAway(world, goods, product.enterStock - (findHolding(world, goods.id)?.available ?? 0))
  }
  return true
}
