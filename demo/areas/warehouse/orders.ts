import type { Answers, Ask } from '../../answer'
import type { World } from '../../world'
import type { Order } from '../order/world'
import { Role } from '../../../src/models/account/role'
import { OrderKind, OrderState } from '../../../src/models/order/order'
import { found, need, paged } from '../../answer'
import { DAY, isWithin } from '../../clock'
import { part } from '../../part'
import { ownOrder } from '../order/access'
import { orderRecord } from '../order/replies'
import { ordersOf, ordersOfBuyer, placeOrder } from '../order/world'
import { consignable, isOutletOrder, needStaff, OUTLET } from './world'

const ExamineState = { Pending: 1, Passed: 2 } as const

/** The staff's earlier stocking orders join the others when they are first asked for. */
const seedStockingOrders = part((world) => {
  const { userCode } = world.users.find(({ warehouseCode }) => warehouseCode)!.info
  const plentiful = consignable(world).filter(({ stockSale }) => !stockSale)
  return [OrderState.ToShip, OrderState.Shipped, OrderState.Finished, OrderState.Finished].map((state, n) => {
    const bookTime = world.now() - (2 * n + 1) * DAY
    const lines = plentiful.slice(3 * n, 3 * n + 3).map((goods, k) => ({ goods, pack: goods.normWeChartVo[0], amount: 10 * (k + 1) }))
    return placeOrder(world, { buyer: { roleCode: Role.Personal, relationCode: userCode }, userCode, lines, state, bookTime, payTime: bookTime, isStocking: true, travels: false })
  })
})

export const orders: Answers = {
  findPageListToFrontList({ world, buyer, data }) {
    seedStockingOrders(world)
    const stocking = ordersOfBuyer(world, buyer).filter(({ isStocking }) => isStocking).sort((a, b) => b.bookTime - a.bookTime)
    return paged(stocking.map(({ bookCode, bookTime, state }) => ({ bookCode, bookTime, state, storageName: OUTLET.storageName })), data)
  },
  findAllByBookCode(ask) {
    const { lines, state } = ownOrder(ask, ask.data.bookCode)
    const examineState = state === OrderState.Shipped ? ExamineState.Pending : ExamineState.Passed
    return lines.map(({ id, goods, amount }) => ({ id, productName: goods.productName, amount, examineState }))
  },

  findStorageBookPageList(ask) {
    const { state, bookCode = '', onlineFlag, startBookTime, endBookTime } = ask.data.search ?? {}
    const fitting = outletOrders(ask)
      .filter(order => order.state === Number(state) && (!onlineFlag || order.onlineFlag === onlineFlag))
      .filter(order => order.bookCode.includes(bookCode) && isWithin(order.bookTime, startBookTime, endBookTime))
    return paged(fitting.map(order => outletRecord(ask.world, order)), ask.data)
  },
  findByKeyWord(ask) {
    needStaff(ask)
    return outletOrders(ask)
      .map(order => outletRecord(ask.world, order))
      .filter(({ bookCode, thirdCode }) => `${bookCode} ${thirdCode}`.includes(ask.data.keyWord ?? ''))
  },
  storageUpdateRemark(ask) {
    need(ask.data, 'bookCode')
    found(outletOrders(ask).find(({ bookCode }) => bookCode === ask.data.bookCode), '订单不存在').systemRemark = ask.data.systemRemark || undefined
    return true
  },
}

/** To the outlet, all its orders are pick-up orders; those from a pick-up point have its `storageCode`. */
function outletRecord(world: World, order: Order) {
  return { ...orderRecord(world, order), onlineFlag: OrderKind.PickUp }
}

function outletOrders({ world, user }: Ask) {
  return user.warehouseCode ? ordersOf(world).filter(isOutletOrder) : []
}
