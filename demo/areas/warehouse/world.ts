import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Goods } from '../goods/world'
import type { Order } from '../order/records'
import { Role } from '../../../src/models/account/role'
import { sum } from '../../../src/models/common/lists'
import { OrderKind } from '../../../src/models/order/order'
import { found, need, Refusal } from '../../answer'
import { part } from '../../part'
import { onSale } from '../goods/world'

/** The one consignment warehouse, which is also the outlet for personal buyers. */
export const OUTLET = { storageCode: 'PH0001', storageName: '世纪城网点' }

export interface Rack {
  regionCode: string
  positionCode: string
  rackCode: string
  held: number
}

/** What the warehouse has of one product, in the product's price unit. */
export interface Holding {
  goods: Goods
  /** How much may be sold; staff change this number apart from the racks' own. */
  available: number
  racks: Rack[]
}

const KEPT_BACK = 5

/** The first product lies on three racks. */
export const holdingsOf = part(world => consignable(world).filter((_, n) => n % 4 === 0).slice(0, 14).map((goods, n): Holding => {
  const racks = (n ? [12 + n * 7 % 40] : [20, 12, 8]).map((held, level) => newRack(n, level, held))
  return { goods, racks, available: sum(racks, rack => rack.held) - KEPT_BACK }
}))

/** The platform's own goods. */
export function consignable(world: World): Goods[] {
  return onSale(world).filter(({ supplierId, productActivityType, bookProductSource }) => !supplierId && !productActivityType && bookProductSource !== 1)
}

export const barCodeOf = ({ id }: Goods) => `690000000${id}`
export const onRacks = ({ racks }: Holding) => sum(racks, rack => rack.held)

export function productFields(goods: Goods) {
  return { productId: goods.id, productName: goods.productName, barCode: barCodeOf(goods), skuValue: goods.normWeChartVo[0].skuValue }
}

export function findHolding(world: World, productId: unknown): Holding | undefined {
  return holdingsOf(world).find(({ goods }) => goods.id === Number(productId))
}

export function holdingOf(world: World, productId: unknown): Holding {
  return found(findHolding(world, productId), '仓库中没有该商品')
}

/** Goods come onto the racks and are for sale; new ones get a rack. */
export function putAway(world: World, goods: Goods, amount: number) {
  const holdings = holdingsOf(world)
  if (!findHolding(world, goods.id))
    holdings.unshift({ goods, available: 0, racks: [newRack(holdings.length, 0, 0)] })
  const holding = holdingOf(world, goods.id)
  holding.racks[0].held += amount
  holding.available += amount
}

export function takeOut(holding: Holding, amount: number) {
  if (amount > Math.min(holding.available, onRacks(holding)))
    throw new Refusal('库存不足')
  holding.available -= amount
  let rest = amount
  for (const rack of holding.racks) {
    const taken = Math.min(rack.held, rest)
    rack.held -= taken
    rest -= taken
  }
}

/** Buyers' orders that the outlet delivers or hands over. */
export function isOutletOrder({ buyer, onlineFlag, isStocking }: Order): boolean {
  return !isStocking && (buyer.roleCode === Role.Personal || onlineFlag === OrderKind.PickUp)
}

/** Refuses all but the staff of the warehouse that the call names. */
export function needStaff({ data, user }: Ask, field = 'storageCode') {
  need(data, field)
  if (data[field] !== user.warehouseCode)
    throw new Refusal('没有该仓库的权限')
}

function newRack(place: number, level: number, held: number): Rack {
  return { regionCode: 'A', positionCode: String(place + 1).padStart(2, '0'), rackCode: `0${level + 1}`, held }
}
