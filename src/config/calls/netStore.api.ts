import type { PlacedOrder } from '../../models/checkout/orderRequest'
import type { PickUpPoint, PointGoods } from '../../models/pickUp/point'
import { get, once, post, REQUIRED } from '../endpoint'

/** Pick-up storages and pick-up orders. */
export default {
  appGetStorage: get<PickUpPoint[]>('/dorvshop/company_storage/appGetStorage', []),
  appGetStorageProductPage: post<{ list?: PointGoods[] | null, pages?: number | null }>('/dorvshop/company_storage/appGetStorageProductPage', {}),
  addOrderSelfExtract: post<PlacedOrder>('/dorvshop/book_info/addOrderSelfExtract', REQUIRED),
  checkDestroy: once(get<boolean>('/dorvshop/company_storage/checkDestroy'), { asks: false }),
  findByMobile: get<boolean>('/dorvshop/company_storage/findByMobile', false),
}
