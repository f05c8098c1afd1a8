/** Pick-up storages and pick-up orders. */
export default {
  appGetStorage: 'GET /dorvshop/company_storage/appGetStorage',
  appGetStorageProductPage: 'POST /dorvshop/company_storage/appGetStorageProductPage',
  addOrderSelfExtract: 'POST /dorvshop/book_info/addOrderSelfExtract',
  checkDestroy: 'GET /dorvshop/company_storage/checkDestroy',
  findByMobile: 'GET /dorvshop/company_storage/findByMobile',
} as const
