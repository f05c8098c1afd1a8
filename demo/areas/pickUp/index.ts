import type { Area } from '../../answer'
import { paged } from '../../answer'
import { withPrices } from '../../prices'
import { createPickUpOrder } from './placing'
import { goodsAt, POINTS } from './world'

const METRES_PER_DEGREE = 111_200
const PLENTY = 999

export const pickUp: Area = {
  answers: { addOrderSelfExtract: createPickUpOrder },
  open: withPrices({
    /** The pick-up points, the nearest first. */
    appGetStorage({ data: { myLat, myLng } }) {
      const metresTo = (lat: number, lng: number) => Math.round(METRES_PER_DEGREE * Math.hypot(lat - myLat, (lng - myLng) * Math.cos(lat * Math.PI / 180)))
      return POINTS.map(point => ({ ...point, distance: myLat && myLng ? metresTo(point.lat, point.lng) : undefined })).sort((a, b) => (a.distance ?? 0) - (b.distance ?? 0))
    },
    appGetStorageProductPage({ world, data }) {
      const { records, pages } = paged(goodsAt(world, data.storageCode), data)
      return { pages, list: records.map(({ id, productName, picUrl, minPrice, stockSale, stockCount }) => ({ productId: id, productName, picUrl, minPrice, stock: stockSale ? stockCount : PLENTY })) }
    },
  }),
}
