import { get, post } from '../endpoint'

/** Pick-up storages and pick-up orders. */
export default {
  appGetStorage: get('/dorvshop/company_storage/appGetStorage'),
  appGetStorageProductPage: post('/dorvshop/company_storage/appGetStorageProductPage'),
  addOrderSelfExtract: post('/dorvshop/book_info/addOrderSelfExtract'),
  checkDestroy: get('/dorvshop/company_storage/checkDestroy'),
  findByMobile: get('/dorvshop/company_storage/findByMobile'),
}
