import type { Weighing } from '../../../src/models/supplier/printing/weighing'
import type { World } from '../../world'
import type { Order } from '../order/world'
import type { Sale } from '../supplierOrders/world'
import { OrderState } from '../../../src/models/order/order'
import { LineState } from '../../../src/models/supplier/orders/orderLine'
import { LabelSide } from '../../../src/models/supplier/printing/labelFilter'
import { PrinterState } from '../../../src/models/supplier/printing/printList'
import { Wave } from '../../../src/models/supplier/waves'
import { DAY } from '../../clock'
import { part } from '../../part'
import { ordersOf } from '../order/world'
import { paidLines, stateOf } from '../supplierOrders/world'

const PACKS_IN_A_PARCEL = 5
const NOON = 12 * 3600

/** Delivery routes; each name begins with its area. */
export const ROUTES = {
  [LabelSide.Shops]: ['南明-1号线', '南明-2号线', '云岩-3号线', '花溪-5号线'],
  [LabelSide.Consumers]: ['云岩-C1', '南明-C2'],
}

export const areaOf = (routeName: string) => routeName.split('-')[0]

interface Labelling {
  /** How many main labels were reported as printed. */
  printed: number
  weighing?: Weighing & { weightUrl: string }
}

/** An order line as the warehouse expects it; its id is that of the line. */
export interface Voucher extends Sale {
  /** Numbers the supplier's lines of one delivery day. */
  serial: number
  /** How many labels the voucher needs: one for each parcel. */
  copies: number
  side: LabelSide
  wave: Wave
  routeName: string
  labelling: Labelling
}

/** By the id of the order line. Lines that were shipped or cancelled in the last two days have all their labels. */
const labellings = part((world) => {
  const labelled = ordersOf(world).filter(({ state, bookTime }) => (state === OrderState.Shipped || state === OrderState.Cancelled) && bookTime > world.now() - 2 * DAY)
  return new Map<number, Labelling>(labelled.flatMap(order => order.lines.map(line => [line.id, { printed: copiesOf(line) }])))
})

export function vouchersOf(world: World, supplierId: number): Voucher[] {
  const known = labellings(world)
  const serials = new Map<string, number>()
  return paidLines(world, supplierId).sort((a, b) => a.order.payTime! - b.order.payTime! || a.line.id - b.line.id).map(({ order, line }) => {
    const serial = (serials.get(order.deliveryDate) ?? 0) + 1
    serials.set(order.deliveryDate, serial)
    if (!known.has(line.id))
      known.set(line.id, { printed: 0 })
    return { order, line, serial, copies: copiesOf(line), ...wayOf(order), labelling: known.get(line.id)! }
  })
}

export function isWeighed({ goods }: Sale['line']): boolean {
  return goods.isMoreAndLess === 1
}

/** Undefined for a line that was shipped or cancelled without a label. */
export function printerStateOf({ order, copies, labelling: { printed } }: Voucher): PrinterState | undefined {
  if (stateOf(order) === LineState.Cancelled)
    return printed ? PrinterState.Cancelled : undefined
  if (printed >= copies)
    return PrinterState.Printed
  return stateOf(order) === LineState.ToShip ? PrinterState.ToPrint : undefined
}

function copiesOf(line: Sale['line']): number {
  return isWeighed(line) ? 1 : Math.ceil(line.amount / PACKS_IN_A_PARCEL)
}

function wayOf({ buyer, beginTime }: Order) {
  const side = buyer.roleCode === 3 ? LabelSide.Consumers : LabelSide.Shops
  const byDay = beginTime < NOON ? Wave.Morning : Wave.Evening
  const routeName = ROUTES[side][buyerNumber(buyer) % ROUTES[side].length]
  return { side, routeName, wave: side === LabelSide.Consumers ? Wave.SmallHours : byDay }
}

export function buyerNumber({ relationCode }: Order['buyer']): number {
  return Number(relationCode.replace(/\D/g, '').slice(-3))
}

export function unitsInPack({ pack }: Sale['line']): number {
  return pack.noteAmount ?? pack.amount
}
