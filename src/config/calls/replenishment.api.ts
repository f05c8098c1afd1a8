import type { ReplenishmentOrder } from '../../models/supplier/fulfilment/replenishment'
import { get, post } from '../endpoint'

/** Supplementary purchases of suppliers. */
export default {
  supplierBucaiPageList: post<{ list?: ReplenishmentOrder[] | null, total?: number | null }>('/dorvshop/afterSales/supplierBucaiPageList', {}),
  supplierCheckBucai: get('/dorvshop/afterSales/supplierCheckBucai'),
  supplierEnterDelivery: get('/dorvshop/afterSales/supplierEnterDelivery'),
}
