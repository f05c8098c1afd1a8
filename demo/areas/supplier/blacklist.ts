import type { Answers, Ask } from '../../answer'
import type { Order } from '../order/world'
import { Role } from '../../../src/models/account/role'
import { found, need, paged, Refusal } from '../../answer'
import { isWithin } from '../../clock'
import { part } from '../../part'
import { byOrder, paidLines } from '../supplierOrders/world'
import { supplierOf } from './world'

const blocksOf = part(() => [] as { id: number, supplierId: number, order: Order, addTime: number }[])

export const blacklistAnswers: Answers = {
  supplierRestaurantBlacklist_findPageList(ask) {
    need(ask.data.search, 'supplierId', 'selectSource')
    const { bookCode = '', startAddTime, endAddTime } = ask.data.search
    const blocks = own(ask).filter(({ order, addTime }) => order.bookCode.includes(bookCode) && isWithin(addTime, startAddTime, endAddTime))
    return paged(blocks.map(({ id, order, addTime }) => ({ id, relationName: order.relationName, bookCode: order.bookCode, addTime })), ask.data)
  },
  supplierRestaurantBlacklist_findRestaruantPageList(ask) {
    need(ask.data.search, 'supplierId')
    const { bookCode = '', startBookTime, endBookTime } = ask.data.search
    const orders = shopOrders(ask).filter(order => order.bookCode.includes(bookCode) && isWithin(order.bookTime, startBookTime, endBookTime))
    return paged(orders.map(order => ({
      relationCode: order.buyer.relationCode,
      relationName: order.relationName,
      bookCode: order.bookCode,
      bookTime: order.bookTime,
      isBlack: isBlocked(ask, order) ? 1 : 0,
    })), ask.data)
  },
  supplierRestaurantBlacklist_addBlacklist(ask) {
    const { world, data } = ask
    const order = found(shopOrders(ask).find(({ bookCode, buyer }) => bookCode === data.bookCode && buyer.relationCode === data.relationCode), '订单不存在')
    if (isBlocked(ask, order))
      throw new Refusal('该店铺已在黑名单中')
    blocksOf(world).unshift({ id: world.nextId(), supplierId: supplierOf(ask).id, order, addTime: world.now() })
    return true
  },
  supplierRestaurantBlacklist_removeBlacklist(ask) {
    const blocks = blocksOf(ask.world)
    blocks.splice(blocks.indexOf(found(own(ask).find(({ id }) => id === Number(ask.data.id)))), 1)
    return true
  },
}

function own(ask: Ask) {
  const { id } = supplierOf(ask)
  return blocksOf(ask.world).filter(({ supplierId }) => supplierId === id)
}

function shopOrders(ask: Ask): Order[] {
  return byOrder(paidLines(ask.world, supplierOf(ask).id)).map(({ order }) => order).filter(({ buyer }) => buyer.roleCode === Role.Shop)
}

function isBlocked(ask: Ask, { buyer }: Order): boolean {
  return own(ask).some(({ order }) => order.buyer.relationCode === buyer.relationCode)
}
