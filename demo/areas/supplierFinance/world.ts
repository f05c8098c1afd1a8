/*
 * Holds the money rules that accounts and statements share, and creates the statements. feesOf
 * splits a sale into its fees, costOf adds them up, and settle combines them with charged duties
 * for a group of sales. statementsOf cuts each supplier's sales into periods, leaving the amounts
 * to settle.
 */
import type { World } from '../../world'
import type { Sale } from '../supplierOrders/world'
import dayjs from 'dayjs'
import { sum } from '../../../src/models/common/lists'
import { DeliveryMode } from '../../../src/models/supplier/orders/orderLine'
import { DAY, HOUR } from '../../clock'
import { part } from '../../part'
import { lineTotal } from '../order/world'
import { suppliersOf } from '../supplier/world'
import { chargedDuties } from '../supplierAfterSale/world'
import { salesOf, SERVICE_RATE } from '../supplierOrders/world'

/** Per cent of a sale, for goods that go through the warehouse. */
const CONNECTION_RATE = 1
const PERIOD = 15 * DAY
const PERIODS = 14

export interface DemoStatement {
  id: number
  supplierId: number
  createTime: number
  sales: Sale[]
  confirmed: boolean
  paid: boolean
  adjustedAmount: number
  /** What the supplier has asked about it. */
  query?: string
}

/** What a sale costs its supplier; `otherAmount` is the supplier's own coupon. */
export function feesOf({ order, line }: Sale) {
  const saleAmount = lineTotal(line)
  const connectionRate = order.deliveryMode === DeliveryMode.Warehouse ? CONNECTION_RATE : 0
  // Rates are per cent, rounded for each sale: 1 per cent of 1250 is 12.5 and becomes 13. Totals
  // sum these rounded shares, so they can differ slightly from the rate applied to the whole.
  const share = (rate: number) => Math.round(saleAmount * rate / 100)
  return { saleAmount, serviceRate: SERVICE_RATE, serviceAmount: share(SERVICE_RATE), connectionRate, connectionAmount: share(connectionRate), otherAmount: line.couponShare ?? 0 }
}

export function costOf(sale: Sale): number {
  const { serviceAmount, connectionAmount, otherAmount } = feesOf(sale)
  return serviceAmount + connectionAmount + otherAmount
}

export function settle(world: World, supplierId: number, sales: Sale[]) {
  const total = (fee: keyof ReturnType<typeof feesOf>) => sum(sales, sale => feesOf(sale)[fee])
  // Duties belong to a group when they concern one of its line objects, whenever they were
  // charged.
  const refunds = chargedDuties(world, supplierId).filter(({ of }) => sales.some(({ line }) => line === of.line))
  const amounts = { saleAmount: total('saleAmount'), serviceAmount: total('serviceAmount'), connectionAmount: total('connectionAmount'), refundAmount: sum(refunds, each => each.deductAmount) }
  // Sales of 10000 with costs of 400 and refunds of 600 give 9000. The otherAmount returned below
  // is already within the costs and must not be subtracted again.
  const billAmount = amounts.saleAmount - sum(sales, costOf) - amounts.refundAmount
  return { ...amounts, billAmount, fineAmount: 0, supplementaryAmount: 0, storageAmount: 0, otherAmount: total('otherAmount') }
}

/** One statement for each half month up to the day before yesterday, the latest first. The supplier has yet to confirm the latest. */
export const statementsOf = part(world => suppliersOf(world).records.flatMap(({ id: supplierId }) => {
  const today = dayjs(world.now()).startOf('day').valueOf()
  const all = salesOf(world, supplierId)
  return Array.from({ length: PERIODS }, (_, n): DemoStatement => {
    const end = today - DAY - n * PERIOD
    // The start is included and the end is not, so no sale falls into two periods. The oldest
    // period has no start and takes in everything earlier.
    const sales = all.filter(({ order }) => order.bookTime < end && (n === PERIODS - 1 || order.bookTime >= end - PERIOD))
    // For supplier 501 the ids run from 501014, the latest, down to 501001. Empty periods are
    // dropped afterwards, which leaves gaps but shifts no id.
    return { id: supplierId * 1000 + PERIODS - n, supplierId, createTime: end + 10 * HOUR, sales, confirmed: n > 0, paid: n > 0, adjustedAmount: n === 1 ? -1500 : 0 }
  }).filter(({ sales }) => sales.length)
}))
