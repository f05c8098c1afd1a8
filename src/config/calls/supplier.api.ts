import type { ShopRecord } from '../../models/account/role'
import type { AssortmentCategory, AssortmentLine, SupplierReports, TabCounts } from '../../models/bigB/assortment'
import type { PurchaseListLine } from '../../models/bigB/purchaseList'
import type { Page, RowsReply } from '../../models/common/paging'
import type { ProductType } from '../../models/goods/category'
import type { LabelRecord } from '../../models/print/label'
import type { MerchantRecord, ShopAuditRecord } from '../../models/shop/audit'
import type { SavedDay } from '../../models/supplier/admin/hours'
import type { Notice, PlatformRule } from '../../models/supplier/admin/notices'
import type { BlockedShop, CandidateOrder, SupplierAccount } from '../../models/supplier/admin/people'
import type { ProgressStep, SupplierAfterSaleCase } from '../../models/supplier/afterSale/cases'
import type { DutyDivisionRecord } from '../../models/supplier/afterSale/duties'
import type { SupplierApplication } from '../../models/supplier/application'
import type { DepotReturnRecord } from '../../models/supplier/delivery/depotReturn'
import type { Driver } from '../../models/supplier/delivery/drivers'
import type { DepositDeliveryNote } from '../../models/supplier/delivery/note'
import type { DeliveryProgress, ProgressLine, StockUpDay, StockUpLine } from '../../models/supplier/delivery/schedule'
import type { AccountEntry, AccountLine, Deduction, TodayAccount } from '../../models/supplier/finance/accounts'
import type { EInvoice, InvoicedOrder, InvoiceOrders } from '../../models/supplier/finance/invoices'
import type { Statement, StatementOrder, UnreconciledOrder, UnreconciledTotals } from '../../models/supplier/finance/statements'
import type { Complaint, ComplaintTotals } from '../../models/supplier/fulfilment/complaints'
import type { DayDeadline } from '../../models/supplier/fulfilment/deadlines'
import type { Inspection } from '../../models/supplier/fulfilment/inspection'
import type { Quotation } from '../../models/supplier/fulfilment/quotation'
import type { ReportBackRecord, ShortLine } from '../../models/supplier/fulfilment/reportBack'
import type { StockoutLine } from '../../models/supplier/fulfilment/stockOut'
import type { SupplyTask } from '../../models/supplier/fulfilment/supplyTask'
import type { CertificateCounts, CertificateRecord, QualificationPictureSet } from '../../models/supplier/goods/certificate'
import type { UnitBindings } from '../../models/supplier/goods/normDraft'
import type { ComplaintRecord, RelatedProduct, StateCounts, SupplierProduct } from '../../models/supplier/goods/product'
import type { CategoryProperty, PropertyDefinition } from '../../models/supplier/goods/properties'
import type { OrderedGoods, OrderedTotals } from '../../models/supplier/goods/stockReference'
import type { Template, TemplateRow } from '../../models/supplier/goods/template'
import type { CancelledOrder, Figures, OrderCounts } from '../../models/supplier/home/figures'
import type { BuyerType, CouponGoods, CouponTemplate, TemplateCounts } from '../../models/supplier/marketing/couponTemplate'
import type { CouponUseRecord, UseCounts } from '../../models/supplier/marketing/couponUse'
import type { PlatformActivityProduct } from '../../models/supplier/marketing/platformProduct'
import type { LineCounts, SupplierOrderLine } from '../../models/supplier/orders/orderLine'
import type { BarcodeProduct } from '../../models/supplier/printing/barcodes'
import type { PrintCounts, PrintProduct, WaveRecord } from '../../models/supplier/printing/printList'
import type { SampleRecord } from '../../models/supplier/printing/samples'
import type { SerialRow } from '../../models/supplier/printing/serials'
import type { SupplierEntry, SupplierReply } from '../../models/supplier/supplier'
import type { SupplierNotice } from '../../models/supplier/supplierPrompt'
import type { CouponOffer } from '@/models/coupon/coupon'
import type { Product } from '@/models/goods/product'
import type { StorefrontSupplier } from '@/models/goods/storefront'
import { del, get, once, post, REQUIRED } from '../endpoint'

/** The supplier back-office. */
export default {
  addSupplier: once(post('/dorvshop/supplier/add')),
  getSupplierByUser: get<SupplierReply>('/dorvshop/supplier/getByUser'),
  updateById: post('/dorvshop/supplier/updateById'),
  addSupplierProduct: post('/dorvshop/supplier_product/addProduct'),
  addSupplierProductList: once(post('/dorvshop/supplier_product/addProductList')),
  getSupplierProductPageList: post('/dorvshop/supplier_product/productPageList'),
  getSupplierProductPageListV2: post<Page<SupplierProduct>>('/dorvshop/supplier_product/productPageListV2', {}),
  productUpdateSupplierById: once(post('/dorvshop/supplier_product/updateById')),
  supplierDeleteById: post('/dorvshop/supplier_product/deleteById'),
  updateSupplierDelivery: post('/dorvshop/supplier_product/updateDelivery'),
  changeSupplierState: get('/dorvshop/supplier_product/changeSupplierState'),
  supplierfindListByParam: post<SupplierAccount[]>('/dorvshop/supplier_user/findListByParam', []),
  add: once(post('/dorvshop/supplier_user/add')),
  edit: post('/dorvshop/supplier_user/edit'),
  changeIsEnable: get('/dorvshop/supplier_user/changeIsEnable'),
  deleteInfoById: get('/dorvshop/supplier_user/deleteInfoById'),
  findSProductPreteriesList: get<PropertyDefinition[]>('/dorvshop/product_properties/findSProductPreteriesList', []),
  supplier_productPageList: post<Page<OrderedGoods>>('/dorvshop/supplier_product_statictis/productPageList', {}),
  supplier_findAdminPageList: get('/dorvshop/supplier_product_statictis/findAdminPageList'),
  supplier_findFrontTotalCount: get<OrderedTotals>('/dorvshop/supplier_product_statictis/findFrontTotalCount'),
  findPromRelationPageList: post<Page<RelatedProduct>>('/dorvshop/supplier_product/findPromRelationPageList', {}),
  supplierPromptMsgList: post<Page<Notice>>('/dorvshop/supplier_prompt/findPageList', {}),
  findExProductThirdTypeList: get('/dorvshop/product/findExProductThirdTypeList'),
  increateAndReduceStockCount: get('/dorvshop/supplier_product/increateAndReduceStockCount'),
  findStateCountBySupplierId: get<StateCounts>('/dorvshop/supplier_product/findStateCountBySupplierId'),
  setBusinessArea_findList: get<{ areaCode: string, areaName: string }[]>('/dorvshop/setBusinessArea/findList', []),
  findProductTempleteList: post<Page<TemplateRow>>('/dorvshop/product/findProductTempleteList', {}),
  findProductTempleteDetail: get<Template>('/dorvshop/product/findProductTempleteDetail'),
  importProductList: post('/dorvshop/supplier_product/importProductList'),
  findProductNameTempleteList: post<{ productName: string }[]>('/dorvshop/product/findProductNameTempleteList', []),
  findSupplierProductPageList: post<Page<Product>>('/dorvshop/product/findSupplierProductPageList', {}),
  supplier_findInfoById: get<StorefrontSupplier & SupplierApplication>('/dorvshop/supplier/findInfoById'),
  supplierQualificationsImage_add: once(post('/dorvshop/supplierQualificationsImage/add')),
  supplierQualificationsImage_findPageList: post<Page<QualificationPictureSet>>('/dorvshop/supplierQualificationsImage/findPageList', {}),
  supplier_findSupplierIndexStatisticData: get<Figures>('/dorvshop/supplier/findSupplierIndexStatisticData'),
  supplier_findSupplierIndexStatisticChartData: get<OrderCounts>('/dorvshop/supplier/findSupplierIndexStatisticChartData'),
  supplier_changeExamineState: get('/dorvshop/supplier/changeExamineState'),
  coupons_template_findSupplierCouponsTemplPageList: post<Page<CouponTemplate>>('/dorvshop/coupons_template/findSupplierCouponsTemplPageList', {}),
  coupons_template_findSupplierCouponsTemplCount: post<TemplateCounts>('/dorvshop/coupons_template/findSupplierCouponsTemplCount'),
  coupons_template_supplierSaveCoupons: once(post('/dorvshop/coupons_template/supplierSaveCoupons')),
  coupons_template_getSupplierCouponsResTypeList: get<BuyerType[]>('/dorvshop/coupons_template/getSupplierCouponsResTypeList', []),
  coupons_template_findSupplierProductTypeList: get<ProductType[]>('/dorvshop/coupons_template/findSupplierProductTypeList', []),
  coupons_template_changePublishState: get('/dorvshop/coupons_template/changePublishState'),
  coupons_template_deleteById: get('/dorvshop/coupons_template/deleteById'),
  coupons_product_relation_findProductPageList: post<Page<CouponGoods>>('/dorvshop/coupons_product_relation/findProductPageList', {}),
  coupons_template_getDetail: get<CouponTemplate>('/dorvshop/coupons_template/getDetail'),
  coupons_send_record_findSupplierSendRecordPageList: post<Page<CouponUseRecord>>('/dorvshop/coupons_send_record/findSupplierSendRecordPageList', {}),
  coupons_send_record_findSupplierSendRecordCount: post<UseCounts>('/dorvshop/coupons_send_record/findSupplierSendRecordCount'),
  coupons_send_record_receiveSave: once(post('/dorvshop/coupons_send_record/receiveSave'), { asks: false }),
  coupons_template_findSupplierCouponsTemplList: get<CouponOffer[]>('/dorvshop/coupons_template/findSupplierCouponsTemplList', []),
  supplierRestaurantBlacklist_findPageList: post<Page<BlockedShop>>('/dorvshop/supplierRestaurantBlacklist/findPageList', {}),
  supplierRestaurantBlacklist_addBlacklist: post('/dorvshop/supplierRestaurantBlacklist/addBlacklist'),
  supplierRestaurantBlacklist_removeBlacklist: get('/dorvshop/supplierRestaurantBlacklist/removeBlacklist'),
  supplierRestaurantBlacklist_findRestaruantPageList: post<Page<CandidateOrder>>('/dorvshop/supplierRestaurantBlacklist/findRestaruantPageList', {}),
  supplierQualificationsInfo_qualificationsTypes: get<string[]>('/dorvshop/supplierQualificationsInfo/qualificationsTypes', []),
  supplierQualificationsInfo_pageList: post<{ list?: CertificateRecord[] | null, total?: number | null }>('/dorvshop/supplierQualificationsInfo/pageList', {}),
  supplierQualificationsInfo_add: once(post('/dorvshop/supplierQualificationsInfo/add')),
  supplierQualificationsInfo_edit: post('/dorvshop/supplierQualificationsInfo/edit'),
  supplierQualificationsInfo_remove: post('/dorvshop/supplierQualificationsInfo/remove'),
  supplierQualificationsInfo_findDetails: get<{ nodeHistories?: ProgressStep[] | null }>('/dorvshop/supplierQualificationsInfo/findDetails', {}),
  supplierQualificationsInfo_countSize: get<CertificateCounts>('/dorvshop/supplierQualificationsInfo/countSize'),
  supplier_selectListByUserCode: get<SupplierEntry[]>('/dorvshop/supplier/selectListByUserCode', []),
  supplier_changeUseState: get('/dorvshop/supplier/changeUseState'),
  findSelfOrDepositProductPage: post<Page<BarcodeProduct>>('/dorvshop/supplier_product/findSelfOrDepositProductPage', {}),
  changeBarCodeFromProductCode: post('/dorvshop/supplier_product/changeBarCodeFromProductCode'),
  findProductPageList: post<Page<PlatformActivityProduct>>('/dorvshop/restaurant_activity/findProductPageList', {}),
  changeIsAllowAutoAdjustById: get('/dorvshop/restaurant_activity/changeIsAllowAutoAdjustById'),
  findProductProListByThirdTypeId: get<CategoryProperty[]>('/dorvshop/productProThirdTypes/findListByThirdTypeId', []),
  increateAndReduceNormStockCount: once(post('/dorvshop/supplier_product/increateAndReduceNormStockCount')),
  product_norm_updateNormState: post('/dorvshop/product_norm/updateNormState'),
  supplier_product_editProductBarCodeByProductId: get('/dorvshop/supplier_product/editProductBarCodeByProductId'),
  supplier_user_changeSubToMain: get('/dorvshop/supplier_user/changeSubToMain'),
  findInfoByRestaurantCode: get<ShopRecord & { keyPassword?: string | null }>('/dorvbiz/restaurant/findInfoByRestaurantCode'),
  supplier_product_openOrCloseMoreAndLess: once(get('/dorvshop/supplier_product/openOrCloseMoreAndLess')),
  applyRestaurantAdd: once(post('/dorvbiz/restaurant/appAdd')),
  findInfoByUser: get<ShopAuditRecord[]>('/dorvbiz/restaurant/findInfoByUser', []),
  businessFindByUser: get<MerchantRecord[]>('/account/business_provider/findByUser', []),
  findAppDetailByRestaurantCode: get<ShopAuditRecord>('/dorvbiz/restaurant/findAppDetailByRestaurantCode'),
  findBackDetailById: get('/dorvbiz/restaurant/findBackDetailById'),
  businessLoadByCode: get<MerchantRecord>('/account/business_provider/loadByCode'),
  platformRule_findOnlyByRuleType: get<PlatformRule>('/dorvshop/platformRule/findOnlyByRuleType'),
  thirdChannel_findList: post<{ channelId: number | string, thirdName: string }[]>('/dorvshop/thirdChannel/findList', []),
  changeSupplierConfirmStateById: get('/dorvshop/restaurant_activity/changeSupplierConfirmStateById'),
  findSupplierSaleAndCusStaCountVo: post<ComplaintTotals>('/dorvshop/supplierDataSta/findSupplierSaleAndCusStaCountVo'),
  findSupplierSaleAndCusStaCusDetailListPage: post<Page<Complaint>>('/dorvshop/supplierDataSta/findSupplierSaleAndCusStaCusDetailListPage', {}),
  supplier_findPageList: post('/dorvshop/supplier/findPageList'),
  product_type: post<ProductType[]>('/dorvshop/product_type/findList', []),
  product_person_type: post<ProductType[]>('/dorvshop/product_person_type/findList', []),
  product_findProductAutoDownRecordPageList: post<Page<ComplaintRecord>>('/dorvshop/product/findProductAutoDownRecordPageList', {}),
  findBusinessTimeListByParam: get<SavedDay[] | { data?: SavedDay[] | null }>('/dorvshop/supplierBusinessTime/findListByParam', []),
  supplierBusinessTimeAdd: post('/dorvshop/supplierBusinessTime/add'),
  supplierBusinessTimeBatchEdit: post('/dorvshop/supplierBusinessTime/batchEdit'),
  findProductTypePriceUnit: get<UnitBindings>('/dorvshop/productTypePriceUnit/findListByParam', {}),
  getOrderPageList: post<Page<SupplierOrderLine>>('/dorvshop/supplier_order/orderPageList', {}),
  findSupplierListPage: post('/dorvshop/carDeliveryScanCode/findSupplierListPage'),
  findSupplierOnlyToPrinter: get('/dorvshop/carDeliveryScanCode/findSupplierOnlyToPrinter'),
  supplierBillCount: get('/dorvshop/supplier_bill/billCount'),
  supplierBillPageList: post('/dorvshop/supplier_bill/billPageList'),
  supplierPrintById: get('/dorvshop/carDeliveryScanCode/supplierPrintById'),
  supplierPrintByIds: post('/dorvshop/carDeliveryScanCode/supplierPrintByIds'),
  findScanInfoById: get('/dorvshop/carDeliveryScanCode/findInfoById'),
  updatePrinterStateById: post('/dorvshop/carDeliveryScanCode/updatePrinterStateById'),
  insertSupplierLabelRecord: post('/dorvshop/book_printer/insertSupplierLabelRecord'),
  findNoPrintAndPrintedTotal: get('/dorvshop/carDeliveryScanCode/findNoPrintAndPrintedTotal'),
  findSupplierOrderCountVo: get<LineCounts>('/dorvshop/supplier_order/findSupplierOrderCountVo'),
  dutyDividePageList: post('/dorvshop/bookAfterSale/dutyDividePageList'),
  findTodayAccount: get<TodayAccount>('/dorvshop/supplier_account/findTodayAccount'),
  supplier_account_findPageList: post<Page<AccountEntry>>('/dorvshop/supplier_account/findPageList', {}),
  supplier_account_detail_findPageList: post<Page<AccountLine>>('/dorvshop/supplier_account_detail/findPageList', {}),
  supplier_deduct_detail_findPageList: post<Page<Deduction>>('/dorvshop/supplier_deduct_detail/findPageList', {}),
  findRouteNameAreaList: get<string[]>('/dorvshop/carDeliveryScanCode/findRouteNameAreaList', []),
  zhijian_supplierFindAbnormality: post('/dorvshop/zhijian/supplierFindAbnormality'),
  zhijian_supplierHandle: get('/dorvshop/zhijian/supplierHandle'),
  zhijian_supplierFindCount: get('/dorvshop/zhijian/supplierFindCount'),
  afterSaleSupplierPageList: post<{ list?: SupplierAfterSaleCase[] | null, total?: number | null }>('/dorvshop/afterSales/supplierPageList', {}),
  afterSaleSupplierHandle: once(post('/dorvshop/afterSales/supplierHandle'), { asks: false }),
  supplierBringBackHandle: once(post('/dorvshop/afterSales/supplierBringBackHandle'), { asks: false }),
  afterSaleFindProgress: get<ProgressStep[]>('/dorvshop/afterSales/findProgress', []),
  supplierStatement: post<Page<Statement>>('/dorvshop/supplierStatement/findPageList', {}),
  getSupplierStatementProductList: post<Page<StatementOrder>>('/dorvshop/supplierStatementProduct/getSupplierStatementProductList', {}),
  confirmSupplierStatement: post('/dorvshop/supplierStatement/confirmSupplierStatement'),
  getNotStatementList: post<Page<UnreconciledOrder>>('/dorvshop/supplierStatement/getNotStatementList', {}),
  getNotStatementAmount: post<UnreconciledTotals>('/dorvshop/supplierStatement/getNotStatementAmount'),
  dutyDividePageListNew: post('/dorvshop/bookAfterSale/dutyDividePageListNew'),
  dutyDividePageListForSupplier: post<{ list?: DutyDivisionRecord[] | null, total?: number | null }>('/dorvshop/bookAfterSale/dutyDividePageListForSupplier', {}),
  getRouteAll: get<{ routeName: string }[]>('/dorvshop/sortingCenterRoute/getRouteAll', []),
  getRouteList: get<{ routeName: string }[]>('/logistics/areaRoute/getRouteList', []),
  carDSCNewPrint_findCarDSCNewPrinterCount: post<PrintCounts>('/dorvshop/carDSCNewPrint/findCarDSCNewPrinterCount', {}),
  carDSCNewPrint_findNewPrinterProductListPage: post<Page<PrintProduct>>('/dorvshop/carDSCNewPrint/findNewPrinterProductListPage', {}),
  carDSCNewPrint_findBatchPrinterBookDetailList: post<LabelRecord[]>('/dorvshop/carDSCNewPrint/findBatchPrinterBookDetailList', []),
  carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds: once(post('/dorvshop/carDSCNewPrint/batchUpdatePrinterCountByScanCodeIds'), { asks: false }),
  carDSCNewPrint_findCarDSCNewPrintProductByLabel: post<PrintProduct[]>('/dorvshop/carDSCNewPrint/findCarDSCNewPrintProductByLabel', []),
  carDSCVoucher_reSetLabelPrintState: get('/dorvshop/carDSCVoucher/reSetLabelPrintState'),
  restaurantBProduct_findAppProductPageList: post<Page<AssortmentLine>>('/dorvshop/restaurantBProduct/findAppProductPageList', {}),
  restaurantBProduct_findAppCustomProductPageList: post<Page<AssortmentLine>>('/dorvshop/restaurantBProduct/findAppCustomProductPageList', {}),
  restaurantBProduct_findRestaurantBPurchaseList: post<PurchaseListLine[]>('/dorvshop/restaurantBProduct/findRestaurantBPurchaseList', []),
  restaurantBProduct_findRestaurantBPurchasePageList: post<Page<PurchaseListLine>>('/dorvshop/restaurantBProduct/findRestaurantBPurchasePageList', {}),
  restaurantBProduct_findBGProductFirstTypeList: get<AssortmentCategory[]>('/dorvshop/restaurantBProduct/findBGProductFirstTypeList', []),
  restaurantBProductRequire_addProductRequire: once(post('/dorvshop/restaurantBProductRequire/addProductRequire')),
  restaurantBProduct_findSupplierQcReportPageList: post<Page<SupplierReports>>('/dorvshop/restaurantBProduct/findSupplierQcReportPageList', {}),
  restaurantBProduct_findRestaurantBAppCount: post<TabCounts>('/dorvshop/restaurantBProduct/findRestaurantBAppCount'),
  deliveryFindCount: get<DeliveryProgress>('/dorvshop/deliveryProgress/findCount'),
  deliveryFindPageList: get<{ list?: ProgressLine[] | null, total?: number | null }>('/dorvshop/deliveryProgress/findPageList', {}),
  shopping_cart_updateDetails: post('/dorvshop/shopping_cart/updateDetails'),
  restaurantBProduct_updateBPurchaseAmountAndRemarks: get('/dorvshop/restaurantBProduct/updateBPurchaseAmountAndRemarks'),
  supplierDriverInfo_findListBySupplierId: get<Driver[]>('/dorvshop/supplierDriverInfo/findListBySupplierId', []),
  supplierDriverInfo_addSupplierDriver: once(post('/dorvshop/supplierDriverInfo/addSupplierDriver')),
  supplierDriverInfo_deleteInfoById: get('/dorvshop/supplierDriverInfo/deleteInfoById'),
  supplierDriverInfo_changeIsEnable: once(get('/dorvshop/supplierDriverInfo/changeIsEnable')),
  carDeliveryRecord_findListFreeDriver: get<{ giveUserName?: string | null, mobile?: string | null }[]>('/dorvshop/carDeliveryRecord/findListFreeDriver', []),
  user_extend_info_findPurchaserList: post<Page<{ realname?: string | null, mobile?: string | null }>>('/account/user_extend_info/findPurchaserList', {}),
  findRestaurantBAppTotalMoney: get<{ monthTotalMoney?: number | null }>('/dorvshop/restaurantBProduct/findRestaurantBAppTotalMoney'),
  findGrestaurantAdvanceOrderdays: get<{ grestaurantAdvanceOrderdays?: number | null }>('/dorvshop/book_info/findGrestaurantAdvanceOrderdays', {}),
  findPrinterSkuValueList: post<{ skuValueSet?: (string | null)[] | null }>('/dorvshop/carDSCNewPrint/findPrinterSkuValueList'),
  setRouteArea_findRouteAreaList: get<{ routeNameArea: string }[]>('/dorvshop/setRouteArea/findRouteAreaList', []),
  suppliersFindPlanCount: get('/dorvshop/deliveryPlan/suppliersFindPlanCount'),
  suppliersFindPlanDate: get('/dorvshop/deliveryPlan/suppliersFindPlanDate'),
  suppliersFindPlanProduct: post('/dorvshop/deliveryPlan/suppliersFindPlanProduct'),
  returnDepotBackInfoReturnList: get<Page<DepotReturnRecord>>('/dorvshop/store/returnDepotBackInfo/returnList', {}),
  returnDepotBackInfoList: get('/dorvshop/store/returnDepotBackInfo/list'),
  depotBackInfoHandle: post('/dorvshop/store/returnDepotBackInfo/bringBackHandle'),
  depotBackInfoDestroy: post('/dorvshop/store/returnDepotBackInfo/bringBackDestroy'),
  findCarDSCVoucherShowListBySupplierId: get<SerialRow[]>('/dorvshop/carDSCNewPrint/findCarDSCVoucherShowListBySupplierId', []),
  findSupplierDeliveryCanceledList: get<CancelledOrder[]>('/dorvshop/supplier_order/findSupplierDeliveryCanceledList', []),
  supplierDepositList: get<Page<DepositDeliveryNote>>('/dorvshop/depositTakeover/info/supplierDepositList', {}),
  supplierDepositAdd: once(post<boolean>('/dorvshop/depositTakeover/info', true)),
  updateByTakeOverCode: post<boolean>('/dorvshop/depositTakeover/info/updateByTakeOverCode', true),
  supplierDepositDelete: post<boolean>('/dorvshop/depositTakeover/detail/realityDelete', true),
  depositTakeoverInfo: get<DepositDeliveryNote>('/dorvshop/depositTakeover/info'),
  depositTakeoverDelete: del<boolean>('/dorvshop/depositTakeover/info', true),
  supplierInvoicesList: post<InvoiceOrders>('/dorvshop/openInvoicePlus/supplierInvoices', {}),
  suppliercheckTaxLogin: get<number>('/dorvshop/openInvoicePlus/checkLogin'),
  getSkipAuthUrl: get<string>('/dorvshop/openInvoicePlus/getSkipAuthUrl', REQUIRED),
  supplierInvoicesBookCodes: get<InvoicedOrder[]>('/dorvshop/openInvoicePlus/supplierInvoicesBookCodes', []),
  invoiceFindOrder: get<{ InvoiceList?: EInvoice[] | null }>('/dorvshop/openInvoicePlus/findOrder'),
  invoiceOrderRetry: get('/dorvshop/openInvoicePlus/invoiceOrderRetry'),
  supplierAddOrDelEtaxAccount: post('/dorvshop/openInvoicePlus/supplierAddOrDelEtaxAccount'),
  openInvoicePlus_isInformLogin: get<{ isInform?: unknown, msg?: string | null }>('/dorvshop/openInvoicePlus/isInformLogin'),
  suppliersStockUpCalendar: get<StockUpDay[]>('/dorvshop/deliveryPlan/suppliersStockUpCalendar', []),
  suppliersStockUp: get<StockUpLine[]>('/dorvshop/deliveryPlan/suppliersStockUp', []),
  findTSBSupplierBiddingPageList: post<Page<Quotation>>('/dorvshop/productTurnSelfBusiness/findTSBSupplierBiddingPageList', {}),
  supplierNoBidding: get('/dorvshop/productTurnSelfBusiness/supplierNoBidding'),
  supplierBidding: once(post('/dorvshop/productTurnSelfBusiness/supplierBidding')),
  supplierRevokeOrApplyTerminate: get('/dorvshop/productTurnSelfBusiness/supplierRevokeOrApplyTerminate'),
  sendQualificationsRecord_list: post<Page<SampleRecord>>('/dorvshop/sendQualificationsRecord/pageList', {}),
  sendQualificationsRecord_updatePrintStatus: once(get('/dorvshop/sendQualificationsRecord/updatePrintStatus'), { asks: false }),
  supplier_account_changeSupplierConfirmState: get('/dorvshop/supplier_account/changeSupplierConfirmState'),
  supplierReply_addSupplierReply: post('/dorvshop/supplierReply/addSupplierReply'),
  supplierDeliveryReply_addSupplierDeliveryReply: once(post('/dorvshop/supplierDeliveryReply/addSupplierDeliveryReply')),
  checkTaskInspectionList: get<RowsReply<Inspection>>('/dorvshop/checkTaskInspection/list', {}),
  supplierDeliveryReply_changeRepurchaseMode: once(get('/dorvshop/supplierDeliveryReply/changeRepurchaseMode'), { asks: false }),
  supplierDeliveryReply_findAppStockListPage: post<Page<StockoutLine>>('/dorvshop/supplierDeliveryReply/findAppStockListPage', {}),
  coordinatorTaskTime_findInfoByDataSource: get<DayDeadline>('/dorvshop/coordinatorTaskTime/findInfoByDataSource'),
  procInstance_supplyRemark: post('/dorvshop/supply/procInstance/supplyRemark'),
  procInstance_supplyExceptionFeedback: post('/dorvshop/supply/procInstance/supplyExceptionFeedback'),
  findAppReplySupplierListPage: post<Page<ReportBackRecord>>('/dorvshop/supplierReply/findAppReplySupplierListPage', {}),
  findSDReplyList: post<ShortLine[]>('/dorvshop/supplierDeliveryReply/findSDReplyList', []),
  findOrderByRepurchase: post<Page<SupplyTask>>('/dorvshop/supplierDeliveryReply/findByRepurchase', {}),
  findSupplySupplier: get('/dorvshop/supplierDeliveryReply/findSupplySupplier'),
  procInstanceOperate: once(post('/dorvshop/supply/procInstance/operate'), { asks: false }),
  supplierReply_findAppSupplierStockRepurPromptNotice: get<SupplierNotice>('/dorvshop/supplierReply/findAppSupplierStockRepurPromptNotice', {}),
  supplierReply_findInfoByParam: get<{ orderCount?: number | null }>('/dorvshop/supplierReply/findInfoByParam'),
  findInfoByRestGroupDeliveryType: get<WaveRecord>('/dorvshop/carDSCNewPrint/findInfoByRestGroupDeliveryType'),
}
