import type { World } from '../../world'
import type { Buyer } from '../account/world'
import type { Draft } from './draft'
import type { Adjustment, BookLine, Order } from './records'
import { OrderKind, OrderState } from '../../../src/models/order/order'
import { found, Refusal } from '../../answer'
import { DAY, HOUR, MINUTE } from '../../clock'
import { part } from '../../part'
import { putAway } from '../warehouse/world'
import { newOrder } from './draft'
import { drivers } from './records'
import { seedOrders } from './seed'

export type { Draft } from './draft'
export * from './records'

export const PAY_WITHIN = 30 * MINUTE
export const CANCEL_WITHIN = 2 * HOUR
export const AFTER_SALE_WITHIN = 3 * DAY
/** How long a paid order stays in each state when nobody moves it on: short enough to watch it in the demo. */
export const STEP = 10 * MINUTE

const stored = part(seedOrders)

/** All orders, the latest first, as the clock has left them. */
export function ordersOf(world: World): Order[] {
  const orders = stored(world)
  for (const order of orders)
    catchUp(order, world)
  return orders
}

export function ordersOfBuyer(world: World, { roleCode, relationCode }: Buyer): Order[] {
  return ordersOf(world).filter(({ buyer }) => buyer.roleCode === roleCode && buyer.relationCode === relationCode)
}

export function orderByCode(world: World, bookCode: unknown): Order {
  return found(ordersOf(world).find(order => order.bookCode === bookCode), '订单不存在')
}

/** The lines of a supplier's goods, in orders of every state. */
export function linesOfSupplier(world: World, supplierId: unknown): { order: Order, line: BookLine }[] {
  return ordersOf(world).flatMap(order => order.lines.filter(({ goods }) => goods.supplierId === Number(supplierId)).map(line => ({ order, line })))
}

export function adjustmentsOf(orders: Order[]): { order: Order, line: BookLine, adjustment: Adjustment }[] {
  return orders.flatMap(order => order.lines.flatMap(line => line.adjustment ? [{ order, line, adjustment: line.adjustment }] : []))
}

/** Takes the goods from the stock; the order waits for its payment. */
export function placeOrder(world: World, draft: Draft): Order {
  const short = draft.lines.find(({ goods, pack, amount }) => goods.stockSale && amount * pack.amount > goods.stockCount)
  if (short)
    throw new Refusal(`${short.goods.productName}库存不足`)
  const order = newOrder(world, { travels: true, ...draft }, world.nextId)
  changeStock(order, -1)
  stored(world).unshift(order)
  return order
}

export function payOrder(world: World, order: Order, payType = order.payType) {
  move(order, [OrderState.Unpaid], { state: OrderState.ToShip, payType, payTime: world.now() })
  for (const adjustment of order.settles)
    settle(world, adjustment)
}

/** The make-up amounts of the order's own lines. */
export function payMakeUp(world: World, order: Order) {
  for (const { adjustment } of adjustmentsOf([order])) {
    if (adjustment.type === '1')
      settle(world, adjustment)
  }
}

/** What the order had paid besides its goods is owed again. */
export function cancelOrder(world: World, order: Order) {
  move(order, [OrderState.Unpaid, OrderState.ToShip], { state: OrderState.Cancelled, cancelTime: world.now() })
  for (const adjustment of order.payTime ? order.settles : [])
    Object.assign(adjustment, { status: 1, payTime: undefined })
  if (order.travels)
    changeStock(order, 1)
  order.onCancel?.()
}

/** The order has left the warehouse; a pick-up order now waits at its pick-up point. */
export function shipOrder(world: World, order: Order, shipTime = world.now()) {
  const driver = order.onlineFlag === OrderKind.PickUp ? undefined : drivers[order.id % drivers.length]
  move(order, [OrderState.ToShip], { state: OrderState.Shipped, shipTime, driver })
}

/** The driver has handed the order over. */
export function deliverOrder(world: World, order: Order, arriveTime = world.now()) {
  move(order, [OrderState.Shipped], { state: OrderState.Received, arriveTime })
}

/** The buyer has confirmed the receipt, or picked the goods up. */
export function finishOrder(world: World, order: Order, finishTime = world.now()) {
  move(order, [OrderState.Shipped, OrderState.Received], { state: OrderState.Finished, arriveTime: order.arriveTime ?? finishTime, finishTime })
}

/** A stocking order waits until the staff confirm it; its goods are then the warehouse's. */
export function receiveStockingOrder(world: World, order: Order) {
  move(order, [OrderState.ToShip], { state: OrderState.Finished, finishTime: world.now() })
  for (const { goods, pack, amount } of order.lines)
    putAway(world, goods, amount * pack.amount)
}

function catchUp(order: Order, world: World) {
  const due = (state: number, since = 0, wait = STEP) => order.state === state && world.now() >= since + wait
  if (due(OrderState.Unpaid, order.bookTime, PAY_WITHIN))
    cancelOrder(world, order)
  if (!order.travels || order.isStocking)
    return
  if (due(OrderState.ToShip, order.payTime))
    shipOrder(world, order, order.payTime! + STEP)
  if (order.driver && due(OrderState.Shipped, order.shipTime))
    deliverOrder(world, order, order.shipTime! + STEP)
  if (due(OrderState.Received, order.arriveTime))
    finishOrder(world, order, order.arriveTime! + STEP)
}

function move(order: Order, from: number[], change: Partial<Order>) {
  if (!from.includes(order.state))
    throw new Refusal('订单状态已变化，请刷新后再试')
  Object.assign(order, change)
}

function settle(world: World, adjustment: Adjustment) {
  adjustment.status = 2
  adjustment.payTime ??= world.now()
}

function changeStock({ lines }: Order, sign: 1 | -1) {
  for (const { goods, pack, amount } of lines) {
    if (goods.stockSale)
      goods.stockCount += sign * amount * pack.amount
  }
}
