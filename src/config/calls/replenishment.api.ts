import type { ReplenishmentOrder } from '../../models/supplier/fulfilment/replenishment'
import { get, once, post } from '../endpoint'

/** Supplementary purchases of suppliers. */
export default {
  supplierBucaiPageList: post<{ list?: ReplenishmentOrder[] | null, total?: number | null }>('/dorvshop/afterSales/supplierBucaiPageList', {}),
  supplierCheckBucai: once(get('/dorvshop/afterSales/supplierCheckBucai'), { asks: false }),
  supplierEnterDelivery: once(get('/dorvshop/afterSales/supplierEnterDelivery'), { asks: false }),
}
