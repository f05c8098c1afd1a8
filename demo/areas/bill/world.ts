import type { World } from '../../world'
import type { Order } from '../order/world'
import { BillState } from '../../../src/models/order/bill'
import { inState, OrderState } from '../../../src/models/order/order'
import { PayType } from '../../../src/models/order/payment'
import { DAY, dayOf } from '../../clock'
import { part } from '../../part'
import { ordersOfUser } from '../order/access'
import { byMonth, totalOf } from '../order/world'

const PAY_WITHIN = 15 * DAY
/** Ten-thousandths of the bill's amount, for each day. */
export const LATE_FEE_RATE = 5

export interface Bill {
  accountNumber: string
  orders: Order[]
  accountTime: number
  settlementEndTime: number
  /** When the shop paid; the money arrives at `settlementTime`. */
  paidTime?: number
  settlementTime?: number
}

/** All bills, the latest first. */
export const billsOf = part(seedBills)

export function isOnAccount(order: Order): boolean {
  return order.payType === PayType.Bill && !inState(order, OrderState.Unpaid, OrderState.Cancelled, OrderState.Refunded)
}

export function newBill(world: World, orders: Order[], accountTime = world.now()): Bill {
  return { accountNumber: `ZD${dayOf(accountTime).replace(/-/g, '')}${world.nextId()}`, orders, accountTime, settlementEndTime: accountTime + PAY_WITHIN }
}

export function stateOf(world: World, { settlementTime, paidTime, settlementEndTime }: Bill): number {
  if (settlementTime)
    return BillState.Settled
  if (paidTime)
    return BillState.Settling
  return world.now() > settlementEndTime ? BillState.Overdue : BillState.Due
}

/** One late fee for each day between the deadline and the payment. */
export function lateFeesOf(world: World, { orders, settlementEndTime, paidTime = world.now() }: Bill) {
  const days = Math.max(Math.floor((paidTime - settlementEndTime) / DAY), 0)
  const lateFee = Math.round(totalOf(orders) * LATE_FEE_RATE / 10_000)
  return Array.from({ length: days }, (_, n) => ({ lateFeeTime: settlementEndTime + (days - n) * DAY, lateFeeRate: LATE_FEE_RATE, lateFee }))
}

/** One bill for each month, without the orders of the last week: one is due, one overdue, one paid but not settled, the others are settled. */
function seedBills(world: World): Bill[] {
  return world.users.flatMap((user) => {
    const billed = ordersOfUser(world, user).filter(order => isOnAccount(order) && order.bookTime < world.now() - 7 * DAY)
    return byMonth(billed).map(([, orders], n) => {
      const bill = newBill(world, orders, Math.max(orders[0].bookTime + DAY, world.now() - (2 + n * 22) * DAY))
      const paidTime = n > 1 ? bill.accountTime + 3 * DAY : undefined
      return { ...bill, paidTime, settlementTime: n > 2 ? paidTime : undefined }
    })
  })
}
