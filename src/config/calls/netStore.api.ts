import { get, post } from '../endpoint'

/** Pick-up storages and pick-up orders. */
export default {
  appGetStorage: get<object[]>('/dorvshop/company_storage/appGetStorage'),
  appGetStorageProductPage: post('/dorvshop/company_storage/appGetStorageProductPage'),
  addOrderSelfExtract: post('/dorvshop/book_info/addOrderSelfExtract'),
  checkDestroy: get<boolean>('/dorvshop/company_storage/checkDestroy'),
  findByMobile: get<boolean>('/dorvshop/company_storage/findByMobile'),
}
