/*
 * Lists the goods a depot wants a supplier to take back. The returns are built from paid order
 * lines, each paired with a seed that sets its deadline and any handling. The status is not stored
 * but worked out from the deadline at each request, then used for filtering before the result is
 * paged.
 */
import type { DepotReturnRecord } from '../../../src/models/supplier/delivery/depotReturn'
import type { Answers } from '../../answer'
import { ReturnState } from '../../../src/models/supplier/delivery/depotReturn'
import { need, paged } from '../../answer'
import { DAY, HOUR, timeText } from '../../clock'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'
import { goodsOf, paidLines } from '../supplierOrders/world'

/** The hours that are left of each return's three days, and how it has been handled. */
const SEEDS = [[50], [20], [2], [-5], [10, ReturnState.TakenBack], [-30, ReturnState.TakenBack], [-60, ReturnState.Destroyed]]

/**
 * The last seven paid lines are taken, one for each seed; with fewer lines, the seeds at the end
 * go unused.
 */
const returnsOf = part(world => paidLines(world, 501).slice(-SEEDS.length).map(({ order, line }, n) => {
  const [hours, handled] = SEEDS[n]
  // Negative hours put the deadline in the past: with -5, it passed five hours ago and the return
  // was applied for 77 hours ago.
  const deadline = world.now() + hours * HOUR
  const record: DepotReturnRecord = {
    ...goodsOf(line),
    id: world.nextId(),
    orderResource: n % 3 + 1,
    bookCode: order.bookCode,
    amount: line.amount,
    storeName: '贵阳花溪中心仓',
    applyTime: timeText(deadline - 3 * DAY),
    lastPickUpTime: timeText(deadline),
    returnHandleFile: handled ? '/pictures/package.svg' : undefined,
  }
  return { supplierId: 501, record, deadline, handled }
}))

export const returns: Answers = {
  returnDepotBackInfoReturnList(ask) {
    const { world, data } = ask
    need(data, 'supplierId', 'status')
    const { id } = supplierOf(ask)
    const own = returnsOf(world).filter(({ supplierId }) => supplierId === id)
    // Recorded handling outranks the clock. Otherwise a return waits while its deadline lies ahead
    // and is expired from that very moment, with no write needed.
    const records = own.map(({ record, deadline, handled }) => ({ ...record, status: handled ?? (deadline > world.now() ? ReturnState.Waiting : ReturnState.Expired) }))
    return paged(records.filter(({ status, orderResource, productName, bookCode }) => status === Number(data.status)
      && (!data.orderResource || orderResource === Number(data.orderResource))
      && `${productName} ${bookCode}`.includes(data.keyWord ?? '')), data)
  },
}
