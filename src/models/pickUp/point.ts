import type { Fen } from '../common/money'

/** A storage of the platform at which buyers collect their goods. */
export interface PickUpPoint {
  id: number
  storageCode: string
  storageName: string
  storageAddress?: string | null
  storageImage?: string | null
  /** Metres from the position that was sent. */
  distance?: number | string | null
  lat?: number | string | null
  lng?: number | string | null
}

/** Goods as a point's list names them. */
export interface PointGoods {
  productId: number
  productName: string
  picUrl?: string | null
  minPrice?: Fen
  /** 0: sold out. */
  stock?: number | null
}

/** The fields that make a call about the pick-up point's own goods and cart. */
export function atPoint(point?: PickUpPoint) {
  return { isSelfExtract: 1, storageCode: point?.storageCode }
}

export function matchingPoints(points: PickUpPoint[], text: string): PickUpPoint[] {
  return points.filter(({ storageName, storageAddress }) => !text || storageName?.includes(text) || storageAddress?.includes(text))
}

/** Empty where the backend has named none. */
export function distanceText({ distance }: PickUpPoint): string {
  return distance && Number(distance) !== 0 ? `距离：${distance}米` : ''
}
