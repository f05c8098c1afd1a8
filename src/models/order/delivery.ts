import { sameCode } from '../common/codes'

/** Who brings an order, as the shop backend knows it. */
export interface Deliverer {
  giveUserName?: string | null
  mobile?: string | null
}

export const DeliveryState = { ToFetch: 1, ToLeave: 2, UnderWay: 3, Back: 4 } as const

export interface OrderDelivery extends Deliverer {
  state?: number | null
  deliveryDate?: string | null
  startTime?: string | null
  finishedTime?: string | null
  rejectReceiveReason?: string | null
  /** Pictures of the delivered goods, with commas between. */
  imageUrl?: string | null
}

/** An order as the marketing service knows it, which numbers the states in its own way. */
export interface TrackedOrder {
  state?: number | null
  orderTime?: string | null
  orderDelivery?: OrderDelivery | null
}

export interface DriverPosition {
  trackLat?: number | string | null
  trackLng?: number | string | null
  trackTime?: string | null
}

const TRACKED_STATES: Record<string, string> = { 0: '待付款', 2: '已完成', 3: '已取消', 4: '待发货', 5: '待收货', 6: '已收货' }
const DELIVERY_STATES: Record<string, string> = { 1: '待取货', 2: '待发车', 3: '已发车', 4: '已回库' }

/** Stands in for a coordinate that the driver's phone has garbled. */
const DEPOT = { latitude: 26.68801, longitude: 106.647345 }

export function trackedState({ state }: TrackedOrder): string {
  return TRACKED_STATES[state ?? ''] ?? ''
}

export function driverPoint({ trackLat, trackLng }: DriverPosition) {
  return trackLat ? { latitude: Number(trackLat) || DEPOT.latitude, longitude: Number(trackLng) || DEPOT.longitude } : undefined
}

/** What has happened to the order, the latest first. */
export function progress({ orderTime, orderDelivery }: TrackedOrder, position?: DriverPosition): { time: string, message: string }[] {
  const { state, giveUserName, startTime, finishedTime } = orderDelivery ?? {}
  const byDriver = (time: string | null | undefined, text: string) => ({ time: `${time ?? ''} ${giveUserName ?? ''}【${text}】`, message: `司机${text}` })
  const steps = []
  if (sameCode(state, DeliveryState.Back))
    steps.push({ time: `${finishedTime ?? ''}【已送达】`, message: '司机已送达' })
  else if (position?.trackLat)
    steps.push(byDriver(position.trackTime, DELIVERY_STATES[state ?? ''] ?? ' - '))
  if (startTime)
    steps.push(byDriver(startTime, '已发车'))
  return [...steps, { time: `${orderTime ?? ''}【用户下单】`, message: '用户下单成功' }]
}
