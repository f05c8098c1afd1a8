import type { OutletProduct } from '../../models/checkout/orderRequest'
import type { InvitedOrder } from '../../models/checkout/payForMe'
import type { Page } from '../../models/common/paging'
import type { BuyerCase } from '../../models/order/afterSaleCase'
import type { AfterSaleEntry } from '../../models/order/afterSaleDictionary'
import type { BillLine, BillLineGroup, BillPayment, BillTotals, GeneratedBill, LateFeeEntry } from '../../models/order/bill'
import type { Deliverer, DriverPosition, TrackedOrder } from '../../models/order/delivery'
import type { Certificate, OrderDiscount, OrderRecord } from '../../models/order/order'
import type { SubShop } from '../../models/order/orderFilter'
import type { CancelCheck } from '../../models/order/orderTexts'
import type { OrderReview } from '../../models/order/review'
import type { Spending } from '../../models/wallet/spending'
import type { WalletOrder } from '../../models/wallet/wallet'
import type { ConsignedLine } from '@/models/warehouse/consignment'
import type { StockingOrder } from '@/models/warehouse/outletOrders'
import { get, once, post, REQUIRED } from '../endpoint'

/** Orders, delivery, after-sales, bills and account periods. */
export default {
  findWeChartPageList: post<Page<OrderRecord>>('/dorvshop/book_info/findWeChartPageList', {}),
  findWeChartById: get<OrderRecord>('/dorvshop/book_info/findWeChartById', REQUIRED),
  findBookDetailsAnother: get<InvitedOrder>('/dorvshop/book_info/findBookDetailsAnother'),
  checkCancelBook: get<CancelCheck>('/dorvshop/book_info/checkCancelBook'),
  cancelBook: once(get('/dorvshop/book_info/cancelBook'), { asks: false }),
  bookDelivery: once(get('/dorvshop/book_info/bookDelivery'), { asks: false }),
  buyAgain: once(get('/dorvshop/book_info/buyAgain'), { onlyCart: true }),
  findPageList: post('/order/order_item/findPageList'),
  findProByBookCode: get<WalletOrder>('/dorvshop/book_info/findProByBookCode'),
  findLogistics: get('/logistics/book_pack/findLogistics'),
  findBookPdf: get('/logistics/book_pack/findPdfByBookCode'),
  findVideoByBookCode: get('/logistics/book_pack/findVideoByBookCode'),
  findListByBookCode: get<OrderDiscount[]>('/dorvshop/book_discount/findListByBookCode', []),
  checkHasPreSaleProdudct: post<{ saleProductDesc?: string | null }>('/dorvshop/shopping_cart/checkIsPreSaleProdudct'),
  findPageListToFrontList: post<Page<StockingOrder>>('/dorvshop/book_info/findPageListToFront', {}),
  findAllByBookCode: get<ConsignedLine[]>('/dorvshop/book_product/findAllByBookCode', []),
  tqCalLogisticsFee: post('/dorvshop/delivery_stage_fee/tqCalLogisticsFee'),
  findDetailByBookCode: get<Deliverer>('/dorvshop/carDeliveryDetail/findDetailByBookCode'),
  submitAfterSale: post('/dorvshop/bookAfterSale/submitAfterSale'),
  findAfterSale: get('/dorvshop/bookAfterSale/findAfterSale'),
  replenish: post('/dorvshop/bookAfterSale/replenish'),
  userCheck: get('/dorvshop/bookAfterSale/userCheck'),
  getThisProducts: post<OutletProduct[]>('/dorvshop/bankStorage/getThisProducts', []),
  abnormalEnter: post<unknown>('/dorvshop/bankStorage/abnormalEnter', true),
  enterProductStock: post('/dorvshop/bankStorage/enterProductStock'),
  enterHistoryPageList: post('/dorvshop/bankStorage/enterHistoryPageList'),
  setAccountCycle_findInfo: get<{ lateFeeRateDes?: string | null }>('/dorvshop/setAccountCycle/findInfo'),
  findMainAccountPageList: post<Page<BillLineGroup>>('/dorvshop/restaurantAccountDetail/findMainAccountPageList', {}),
  findRestaurantAccountCountVo: get<{ dutyCount?: number | null }>('/dorvshop/restaurantAccount/findRestaurantAccountCountVo'),
  findRestaurantAccountTotalStaVo: post<BillTotals>('/dorvshop/restaurantAccountDetail/findRestaurantAccountTotalStaVo'),
  findFrontPageList: post<Page<GeneratedBill>>('/dorvshop/restaurantAccount/findFrontPageList', {}),
  findLateFeeListVoByAccountNumber: get<LateFeeEntry[]>('/dorvshop/restaurantAccount/findLateFeeListVoByAccountNumber', []),
  restaurantAccountPay: post<BillPayment>('/dorvshop/restaurantAccount/restaurantAccountPay', REQUIRED),
  frontGenerateRestaurantAccount: once(post('/dorvshop/restaurantAccount/frontGenerateRestaurantAccount')),
  findSubAccountPageList: post<Page<BillLine>>('/dorvshop/restaurantAccountDetail/findSubAccountPageList', {}),
  paySuccessChangeSettlement: get('/dorvshop/restaurantAccount/paySuccessChangeSettlementState'),
  afterSaleFindDictAll: get<AfterSaleEntry[]>('/dorvshop/afterSaleDict/findDictAll', []),
  afterSaleFindDictTree: get<AfterSaleEntry[]>('/dorvshop/afterSaleDict/findDictTree', []),
  afterSaleFindDictByType: get<AfterSaleEntry[]>('/dorvshop/afterSaleDict/findDictByType', []),
  clienteleAfterSale: once(post('/dorvshop/afterSales/clienteleAfterSale')),
  findBookAfterSalesProductList: get('/dorvshop/afterSales/findBookAfterSalesProductList'),
  afterSaleFindAppDetails: get<BuyerCase>('/dorvshop/afterSales/findAppDetails'),
  supplierToughLuck: once(get('/dorvshop/bookAfterSale/supplierToughLuck'), { asks: false }),
  appealComplainting: once(post('/dorvshop/bookAfterSale/complainting')),
  findExpenditureMoney: get<Spending>('/dorvshop/expenditure/findExpenditureMoney'),
  exportExpenditureDeTails: get('/dorvshop/expenditure/exportExpenditureDeTails'),
  getDriverPositioning: get<{ code: number, data?: DriverPosition | null }>('{marketingHost}/marketing/api/track/getDriverPositioning'),
  queryOrderDetail: get<{ code: number, data?: TrackedOrder | null }>('{marketingHost}/marketing/api/order/orderDetail'),
  submitReview: post('/dorvshop/reviewProduct/submitReview'),
  getReviewDetail: get<OrderReview>('/dorvshop/reviewProduct/getReviewDetail'),
  restaurant_findSubRestaurantList: get<SubShop[]>('/dorvshop/restaurant/findSubRestaurantList', []),
  findStorageBookPageList: post<Page<OrderRecord>>('/dorvshop/book_info/findStorageBookPageList', {}),
  updateSystemRemark: get('/dorvshop/book_info/updateSystemRemark'),
  getFindBookInfoState: get<boolean>('/dorvshop/book_info/findBookInfoState'),
  listByOrderId: get<Certificate[]>('/dorvshop/supplierQualificationsInfo/listByOrderId', []),
  supplementAfterSaleVoucher: once(post('/dorvshop/afterSales/supplementAfterSaleVoucher')),
}
