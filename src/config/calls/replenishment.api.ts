/** Supplementary purchases of suppliers. */
export default {
  supplierBucaiPageList: 'POST /dorvshop/afterSales/supplierBucaiPageList',
  supplierCheckBucai: 'GET /dorvshop/afterSales/supplierCheckBucai',
  supplierEnterDelivery: 'GET /dorvshop/afterSales/supplierEnterDelivery',
} as const
