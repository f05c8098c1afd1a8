/*
 * Answers a supplier's requests about its delivery drivers from a list held in the demo world.
 * Reads go through ownDrivers, which narrows the shared list to the asking supplier, and
 * namedDriver picks one of those by id. Changes are made in place on the stored objects and array,
 * so the handlers depend on driversOf returning the same array for a world. The last two handlers
 * search fixed tables instead and store nothing.
 */
import type { Driver } from '../../../src/models/supplier/delivery/drivers'
import type { Answers, Ask } from '../../answer'
import { DeliveryMode } from '../../../src/models/supplier/orders/orderLine'
import { found, need, paged, Refusal } from '../../answer'
import { part } from '../../part'
import { supplierOf } from '../supplier/world'

const PURCHASERS = [['罗永康', '13700000411'], ['陈小兵', '13700000412'], ['杨秀英', '15900000413']]
const FREE_DRIVERS = [['吴大勇', '13700000421'], ['周明', '13700000422'], ['何金贵', '15900000423']]

const driversOf = part<(Driver & { supplierId: number })[]>(world => [
  { id: world.nextId(), supplierId: 501, driverName: PURCHASERS[0][0], driverMobile: PURCHASERS[0][1], deliveryMode: DeliveryMode.Warehouse, isEnable: 1 },
  { id: world.nextId(), supplierId: 501, driverName: FREE_DRIVERS[0][0], driverMobile: FREE_DRIVERS[0][1], deliveryMode: DeliveryMode.Direct, isEnable: 2 },
])

const ownDrivers = (ask: Ask) => driversOf(ask.world).filter(({ supplierId }) => supplierId === supplierOf(ask).id)
const namedDriver = (ask: Ask) => found(ownDrivers(ask).find(({ id }) => id === Number(ask.data.id)), '配送员不存在')

export const drivers: Answers = {
  supplierDriverInfo_findListBySupplierId: ownDrivers,

  supplierDriverInfo_changeIsEnable(ask) {
    const driver = namedDriver(ask)
    driver.isEnable = driver.isEnable === 1 ? 2 : 1
    return true
  },

  supplierDriverInfo_deleteInfoById(ask) {
    const all = driversOf(ask.world)
    // The splice must hit the shared array, since ownDrivers returns a filtered copy. The driver
    // found is the very object stored there, so indexOf matches it by identity.
    all.splice(all.indexOf(namedDriver(ask)), 1)
    return true
  },

  supplierDriverInfo_addSupplierDriver(ask) {
    need(ask.data, 'driverName', 'driverMobile', 'supplierId', 'deliveryMode', 'appId')
    const { driverName, driverMobile, deliveryMode } = ask.data
    // The mobile is the duplicate key, and just within the asking supplier, so two suppliers may
    // list the same driver.
    if (ownDrivers(ask).some(driver => driver.driverMobile === driverMobile))
      throw new Refusal('该配送员已存在')
    driversOf(ask.world).push({ id: ask.world.nextId(), supplierId: supplierOf(ask).id, driverName, driverMobile, deliveryMode, isEnable: 1 })
    return true
  },

  user_extend_info_findPurchaserList({ data }) {
    need(data.search, 'areaCode', 'enname', 'postState')
    // Matches the name or the mobile: '1370' finds the first two. A missing keyword becomes '' and
    // matches everyone.
    const matching = PURCHASERS.filter(texts => texts.some(text => text.includes(data.search.keyword ?? '')))
    return paged(matching.map(([realname, mobile]) => ({ realname, mobile })), data)
  },

  carDeliveryRecord_findListFreeDriver({ data }) {
    need(data, 'areaCode')
    return FREE_DRIVERS.map(([giveUserName, mobile]) => ({ giveUserName, mobile }))
  },
}
