/*
 * Answers what a buyer does with orders: finding them, cancelling, confirming receipt, buying
 * again and changing lines. Single orders are looked up through `ownOrder` or `ordersOfUser`,
 * which keeps users to their own; only `checkDestroy` searches all orders and compares storage
 * codes instead. State changes such as cancelling and finishing are left to the functions of
 * `./world`, while lines are changed here directly. Prices aren't stored with an order, so they
 * follow from its lines at the next reading.
 */
import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import type { Order } from './world'
import dayjs from 'dayjs'
import { Role } from '../../../src/models/account/role'
import { sum } from '../../../src/models/common/lists'
import { OrderState } from '../../../src/models/order/order'
import { found, need, paged, Refusal } from '../../answer'
import { newLine, putIn, shelfOf } from '../cart/world'
import { ordersOfUser, ownOrder } from './access'
import { orderInFull, orderRecord } from './replies'
import { amountsOf, CANCEL_WITHIN, cancelOrder, finishOrder, ordersOf, ordersOfBuyer, receiveStockingOrder } from './world'

/**
 * In fen, so 100 yuan.
 */
const FREE_DELIVERY_FROM = 10_000

export const answers: Answers = {
  findWeChartPageList({ world, buyer, data }) {
    const { state, startBookTime, endBookTime, deliveryDate, deliveryMonth } = data.search ?? {}
    // Month and day are compared as beginnings of `deliveryDate`, and an absent one fits every
    // order. The time limits are inclusive, and an empty text counts as no limit.
    const fitting = ordersOfBuyer(world, buyer)
      .filter(order => !order.isStocking && (!state || order.state === Number(state)))
      .filter(order => order.deliveryDate.startsWith(deliveryMonth ?? '') && order.deliveryDate.startsWith(deliveryDate ?? ''))
      .filter(({ bookTime }) => !dayjs(startBookTime || 0).isAfter(bookTime) && !dayjs(endBookTime || bookTime).isBefore(bookTime))
    const page = paged(fitting, data)
    // Records are built after paging, so only for the orders on the page.
    return { ...page, records: page.records.map(order => orderRecord(world, order)) }
  },
  findWeChartById: ask => orderInFull(ask.world, named(ask)),
  findWeChartByBookCode: ask => orderInFull(ask.world, ownOrder(ask, ask.data.bookCode)),
  findListByBookCode: ask => ownOrder(ask, ask.data.bookCode).discounts,
  restaurant_findSubRestaurantList({ user, data }) {
    const shops = user.shops.filter(shop => shop.auditState === 8)
    // Branches are listed only for a shop of the user's own that is of level 1 and passed the
    // filter above; for any other code the list is empty.
    const isMain = shops.some(shop => shop.restaurantCode === data.restaurantCode && shop.restaurantLevel === 1)
    return shops.filter(shop => isMain && shop.restaurantLevel === 2).map(({ restaurantCode, restaurantName }) => ({ restaurantCode, restaurantName }))
  },
  listByOrderId(ask) {
    const { lines } = ownOrder(ask, ask.data.orderCode)
    return lines.map(({ goods }) => ({ qualificationsUrl: 'pictures/page-with-curl.svg', qualificationsType: `${goods.productName} 质量检测报告` }))
  },

  checkCancelBook(ask) {
    const bookCodeList = linkedOrders(ask.world, ownOrder(ask, ask.data.bookCode)).map(({ bookCode }) => bookCode)
    // `isFirstBook` is 1 exactly when cancelling would take other orders along, and these are the
    // ones listed.
    return { isFirstBook: bookCodeList.length ? 1 : 0, bookCodeList }
  },
  cancelBook(ask) {
    const order = named(ask)
    // Cancelling at the very end of the period is still allowed.
    if (ask.world.now() > order.bookTime + CANCEL_WITHIN)
      throw new Refusal('下单已超过两小时，不能取消')
    // The list is complete before the first order is cancelled. It has to be, because
    // `linkedOrders` returns nothing for an order that is no longer waiting to be shipped.
    for (const each of [order, ...linkedOrders(ask.world, order)])
      cancelOrder(ask.world, each)
    return true
  },
  bookDelivery(ask) {
    const order = named(ask)
    // An order that fills an outlet's stock is received in its own way, every other one is
    // finished.
    const receive = order.isStocking ? receiveStockingOrder : finishOrder
    receive(ask.world, order)
    return true
  },
  buyAgain(ask) {
    const { buyer, lines } = named(ask)
    const shelf = shelfOf(ask.world, buyer)
    for (const { goods, pack, amount } of lines) {
      // What is already on the shelf counts too. With 3 packs ordered, 2 on the shelf and 5 units
      // to a pack, 25 units are needed; if stock is limited to 24, the line is left out without an
      // error.
      const wanted = amount + sum(shelf.lines, line => line.pack === pack ? line.amount : 0)
      if (!goods.withdrawn && !(goods.stockSale && wanted * pack.amount > goods.stockCount))
        putIn(shelf, newLine(ask.world, goods, pack, { amount, userCode: ask.user.info.userCode }))
    }
    return true
  },
  checkDestroy({ world, data, user }) {
    const order = ordersOf(world).find(({ bookCode, storageCode }) => bookCode === data.bookCode && storageCode === data.storageCode)
    // An order that isn't found, isn't under way or belongs to another storage gives false, not a
    // refusal.
    if (order?.state !== OrderState.Shipped || data.storageCode !== user.storageCode)
      return false
    finishOrder(world, order)
    return true
  },

  changeSkuValueById(ask) {
    need(ask.data, 'noteAmount')
    // Only the amount changes; the price for one pack stays as it was ordered.
    changeableLine(ask).line.amount = Number(ask.data.noteAmount)
    return true
  },
  book_product_deleteInfoById(ask) {
    const { order, line } = changeableLine(ask)
    if (order.lines.length === 1)
      throw new Refusal('订单至少保留一件商品')
    // The line is taken out by identity, and `lines` becomes a new array.
    order.lines = order.lines.filter(each => each !== line)
    return true
  },
}

function named(ask: Ask): Order {
  // The first path segment holds the order's id or number.
  return ownOrder(ask, ask.segments[0])
}

/** The day's other orders, when they are delivered free only thanks to this one. */
function linkedOrders(world: World, order: Order): Order[] {
  // Only an order still waiting to be shipped can have linked ones, and personal buyers never do.
  if (order.state !== OrderState.ToShip || order.buyer.roleCode === Role.Personal)
    return []
  const others = ordersOfBuyer(world, order.buyer).filter(each => each !== order && each.state === OrderState.ToShip && each.deliveryDate === order.deliveryDate)
  // If the others come to 6,000 fen, they miss the limit without this order, so those that pay no
  // delivery are linked. If they come to 12,000, they stand on their own and none is.
  return sum(others, each => amountsOf(each).bookPrice) < FREE_DELIVERY_FROM ? others.filter(each => !each.deliveryPrice) : []
}

function changeableLine({ world, user, data }: Ask) {
  const lines = ordersOfUser(world, user).flatMap(order => order.lines.map(line => ({ order, line })))
  const match = found(lines.find(({ line }) => line.id === Number(data.id)), '订单商品不存在')
  // The check is on times and not on the state, so a line stays changeable until its order is
  // shipped or cancelled.
  if (match.order.shipTime || match.order.cancelTime)
    throw new Refusal('订单已发货或已取消，不能修改')
  return match
}
