/*
 * Tells a buyer who delivers an order, how far the delivery is and where the driver is now.
 * Nothing is stored for this: state and position are worked out at each request from the order's
 * driver, its times and the clock. The position is found by the driver's phone number, among the
 * user's orders under way.
 */
import type { OrderDelivery } from '../../../src/models/order/delivery'
import type { Answers } from '../../answer'
import type { Order } from './world'
import { parseTime } from '../../../src/models/common/dates'
import { DeliveryState } from '../../../src/models/order/delivery'
import { OrderState } from '../../../src/models/order/order'
import { need } from '../../answer'
import { MINUTE } from '../../clock'
import { ordersOfUser, ownOrder } from './access'

const { Unpaid, Finished, Cancelled, ToShip, Shipped, Received } = OrderState
/**
 * Translates our order states into the different numbers that `queryOrderDetail` replies with.
 */
const MARKETING_STATES: Record<number, number> = { [Unpaid]: 0, [Finished]: 2, [Cancelled]: 3, [ToShip]: 4, [Shipped]: 5, [Received]: 6 }

/**
 * Every drive starts here, and the driver stays here while no order is under way.
 */
const DEPOT = { lat: 26.68801, lng: 106.67135 }
/**
 * The time for the whole way, at an even pace.
 */
const DRIVE = 15 * MINUTE

export const deliveryAnswers: Answers = {
  findDetailByBookCode(ask) {
    const { driver } = ownOrder(ask, ask.data.bookCode)
    // An order that has no driver yet gives null, not an error.
    return driver ? { giveUserName: driver.name, mobile: driver.mobile } : null
  },
  queryOrderDetail(ask) {
    const order = ownOrder(ask, ask.data.orderId)
    return { code: 200, data: { state: MARKETING_STATES[order.state], orderTime: parseTime(order.bookTime), orderDelivery: deliveryOf(order) } }
  },
  /** The driver's position moves towards the buyer's address, but doesn't reach it before the order is handed over. */
  getDriverPositioning({ world, user, data }) {
    need(data, 'driverTel')
    const order = ordersOfUser(world, user).find(({ state, driver }) => state === Shipped && driver?.mobile === data.driverTel)
    // Without a matching order, start and goal are the same point, so the share of the way below
    // makes no difference.
    const goal = order?.address ?? DEPOT
    // Six minutes after shipping the share is 6 / 15 = 0.4. From ten and a half minutes on it
    // stays at 0.7.
    const done = Math.min((world.now() - (order?.shipTime ?? 0)) / DRIVE, 0.7)
    // A point on the straight line between both places, as text with six decimals.
    const between = (from: number, to: number) => (from + (to - from) * done).toFixed(6)
    return { code: 200, data: { trackLat: between(DEPOT.lat, goal.lat), trackLng: between(DEPOT.lng, goal.lng), trackTime: parseTime(order?.shipTime ?? world.now()) } }
  },
}

/** While an order is under way it has no `startTime`: the app gets that with the driver's position. */
function deliveryOf({ driver, deliveryDate, shipTime, arriveTime }: Order): OrderDelivery | undefined {
  // `arriveTime` alone decides between under way and back; without a driver there is no delivery
  // to show.
  return driver && {
    state: arriveTime ? DeliveryState.Back : DeliveryState.UnderWay,
    deliveryDate,
    giveUserName: driver.name,
    mobile: driver.mobile,
    startTime: arriveTime ? parseTime(shipTime) : undefined,
    finishedTime: parseTime(arriveTime) || undefined,
    rejectReceiveReason: undefined,
    imageUrl: arriveTime ? 'pictures/package.svg,pictures/convenience-store.svg' : undefined,
  }
}
