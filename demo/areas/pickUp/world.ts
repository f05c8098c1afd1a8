import type { Ask } from '../../answer'
import type { World } from '../../world'
import type { Line, Shelf } from '../cart/world'
import type { Goods } from '../goods/world'
import { sum } from '../../../src/models/common/lists'
import { found } from '../../answer'
import { putIn, setAmount, shelfOf } from '../cart/world'
import { onSale } from '../goods/world'

export const POINTS = [
  { id: 1, storageCode: 'ZTD001', storageName: '世纪城自提点', storageAddress: '观山湖区世纪城龙泉苑商业街12号', storageImage: 'pictures/convenience-store.svg', lat: 26.6213, lng: 106.6384 },
  { id: 2, storageCode: 'ZTD002', storageName: '大十字自提点', storageAddress: '南明区中华南路78号', storageImage: 'pictures/department-store.svg', lat: 26.5751, lng: 106.7109 },
  { id: 3, storageCode: 'ZTD003', storageName: '花果园自提点', storageAddress: '南明区花果园大街M区3栋', storageImage: 'pictures/convenience-store.svg', lat: 26.5652, lng: 106.6861 },
]

export function pointOf(storageCode: unknown) {
  return found(POINTS.find(point => point.storageCode === storageCode), '自提点不存在')
}

/** Each point has a quarter of the catalogue. */
export function goodsAt(world: World, storageCode: unknown): Goods[] {
  const point = pointOf(storageCode)
  return onSale(world).filter(({ id, bookProductSource }) => id % 4 === point.id && bookProductSource !== 1)
}

/** The point that a call is about, if any. */
export function pointIn({ data }: Pick<Ask, 'data'>): string | undefined {
  const { isSelfExtract, storageCode } = { ...data.search, ...data }
  return Number(isSelfExtract) === 1 ? pointOf(storageCode).storageCode : undefined
}

/** The cart that a call means: the buyer's own, or the one at a point. */
export function cartIn(ask: Pick<Ask, 'world' | 'buyer' | 'data'>): Shelf {
  return shelfOf(ask.world, ask.buyer, pointIn(ask))
}

export function piecesIn({ lines }: Shelf, goods: Goods): number {
  return sum(lines.map(line => line.goods === goods ? line.amount : 0))
}

/** At a pick-up point the app sends the new count of the whole product. The difference changes the wanted norm, or another one to take some out. */
export function setPieces(cart: Shelf, wanted: Line) {
  const difference = wanted.amount - piecesIn(cart, wanted.goods)
  const held = cart.lines.find(({ pack }) => pack === wanted.pack) ?? cart.lines.find(({ goods }) => goods === wanted.goods)
  if (difference < 0 && held)
    setAmount(cart, held, held.amount + difference)
  else
    putIn(cart, { ...wanted, amount: difference })
  return { amount: piecesIn(cart, wanted.goods) }
}
