import type { ListReply, Page } from '@/models/common/paging'
import type { OrderRecord } from '@/models/order/order'
import type { BreakageReport } from '@/models/warehouse/breakage'
import type { OrderCandidate } from '@/models/warehouse/outletOrders'
import type { ReturnedItem } from '@/models/warehouse/returns'
import type { StockEntry } from '@/models/warehouse/stock'
import type { CountHistory, StocktakingRecord } from '@/models/warehouse/stocktaking'
import { get, once, post, REQUIRED } from '../endpoint'

/** Consignment warehouse: after-sale receiving, stock, breakage, stocktaking. */
export default {
  storageAfterSales_historyList: post<ListReply<ReturnedItem>>('/dorvshop/storageAfterSales/historyList', {}),
  storageAfterSales_storageEnterTake: once(post('/dorvshop/storageAfterSales/storageEnterTake')),
  storageAfterSales_scanTake: get<ReturnedItem>('/dorvshop/storageAfterSales/scanTake'),
  bankStorageProduct_findbsp: post<ListReply<StockEntry>>('/dorvshop/bankStorageProduct/findbsp', {}),
  bankStorageProduct_scanCodeFind: get<StockEntry>('/dorvshop/bankStorageProduct/scanCodeFind'),
  bankStorageProduct_editsStock: once(get('/dorvshop/bankStorageProduct/editsStock')),
  productSendDamage_pageList: post<ListReply<BreakageReport>>('/dorvshop/productSendDamage/appPageList', {}),
  productSendDamage_add: post('/dorvshop/productSendDamage/add'),
  productSendDamage_details: get('/dorvshop/productSendDamage/details'),
  productStocktaking_stocktaking: once(post('/dorvshop/store/productStocktaking/stocktaking')),
  productStocktaking_list: get<Page<StocktakingRecord>>('/dorvshop/store/productStocktaking/list', {}),
  store_productStocktaking: get<CountHistory>('/dorvshop/store/productStocktaking'),
  findByKeyWord: get<OrderCandidate[]>('/dorvshop/book_info/findByKeyWord', []),
  storageUpdateRemark: get('/dorvshop/book_info/storageUpdateRemark'),
  findWeChartByBookCode: get<OrderRecord>('/dorvshop/book_info/findWeChartByBookCode', REQUIRED),
  productSendDamage_revocation: once(get('/dorvshop/productSendDamage/revocation')),
  productSendDamage_newAdd: once(post('/dorvshop/productSendDamage/newAdd')),
  newAddBeforeFind: post<BreakageReport[]>('/dorvshop/productSendDamage/newAddBeforeFind', []),
}
