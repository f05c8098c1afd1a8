import type { OrderRecord } from '@/models/order/order'
import { get, post } from '../endpoint'

/** Consignment warehouse: after-sale receiving, stock, breakage, stocktaking. */
export default {
  storageAfterSales_historyList: post('/dorvshop/storageAfterSales/historyList'),
  storageAfterSales_storageEnterTake: post('/dorvshop/storageAfterSales/storageEnterTake'),
  storageAfterSales_scanTake: get('/dorvshop/storageAfterSales/scanTake'),
  bankStorageProduct_findbsp: post('/dorvshop/bankStorageProduct/findbsp'),
  bankStorageProduct_scanCodeFind: get('/dorvshop/bankStorageProduct/scanCodeFind'),
  bankStorageProduct_editsStock: get('/dorvshop/bankStorageProduct/editsStock'),
  productSendDamage_pageList: post('/dorvshop/productSendDamage/appPageList'),
  productSendDamage_add: post('/dorvshop/productSendDamage/add'),
  productSendDamage_details: get('/dorvshop/productSendDamage/details'),
  productStocktaking_stocktaking: post('/dorvshop/store/productStocktaking/stocktaking'),
  productStocktaking_list: get('/dorvshop/store/productStocktaking/list'),
  store_productStocktaking: get('/dorvshop/store/productStocktaking'),
  findByKeyWord: get('/dorvshop/book_info/findByKeyWord'),
  storageUpdateRemark: get('/dorvshop/book_info/storageUpdateRemark'),
  findWeChartByBookCode: get<OrderRecord>('/dorvshop/book_info/findWeChartByBookCode'),
  productSendDamage_revocation: get('/dorvshop/productSendDamage/revocation'),
  productSendDamage_newAdd: post('/dorvshop/productSendDamage/newAdd'),
  newAddBeforeFind: post('/dorvshop/productSendDamage/newAddBeforeFind'),
}
