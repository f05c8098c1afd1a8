import type { World } from '../../world'
import type { BookLine, Order } from '../order/world'
import { OrderState } from '../../../src/models/order/order'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { part } from '../../part'
import { linesOfSupplier } from '../order/world'

/** Per cent of a sale that the platform keeps. */
export const SERVICE_RATE = 3

export interface Sale {
  order: Order
  line: BookLine
}

export interface StockOut {
  /** The id of the order line, or of the label when `dataSource` is 2. */
  id: number
  supplierId: number
  dataSource: number
  stockAmount: number
  stockReason: string
  createTime: number
}

/** What suppliers have said about their orders: what is missing, and for which days nothing is. */
export const repliesOf = part(() => ({
  stockOuts: [] as StockOut[],
  fulfilments: [] as { supplierId: number, deliveryDate?: string, createTime: number }[],
}))

export function stateOf({ state }: Order): LineState {
  if (state === OrderState.Cancelled || state === OrderState.Refunded)
    return LineState.Cancelled
  return state === OrderState.ToShip ? LineState.ToShip : LineState.Finished
}

/** A supplier learns of an order when it is paid. */
export function paidLines(world: World, supplierId: number): Sale[] {
  return linesOfSupplier(world, supplierId).filter(({ order }) => order.payTime)
}

export function salesOf(world: World, supplierId: number): Sale[] {
  return paidLines(world, supplierId).filter(({ order }) => stateOf(order) !== LineState.Cancelled)
}

/** The orders that these lines belong to, each with its share of them. */
export function byOrder(sales: Sale[]): { order: Order, lines: BookLine[] }[] {
  return [...new Set(sales.map(({ order }) => order))].map(order => ({ order, lines: sales.filter(sale => sale.order === order).map(({ line }) => line) }))
}

export function goodsOf({ goods, pack }: BookLine) {
  return { productNormId: pack.id, productPic: goods.picUrl, productName: goods.productName ?? '', skuValue: pack.skuValue }
}
