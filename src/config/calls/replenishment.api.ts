import { get, post } from '../endpoint'

/** Supplementary purchases of suppliers. */
export default {
  supplierBucaiPageList: post('/dorvshop/afterSales/supplierBucaiPageList'),
  supplierCheckBucai: get('/dorvshop/afterSales/supplierCheckBucai'),
  supplierEnterDelivery: get('/dorvshop/afterSales/supplierEnterDelivery'),
}
