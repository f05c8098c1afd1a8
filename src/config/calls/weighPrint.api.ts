/** Weigh printing. */
export default {
  carDSCWeightPrint_findWeightPrinterProductListPage: 'POST /dorvshop/carDSCWeightPrint/findWeightPrinterProductListPage',
  carDSCWeightPrint_findCarDSCWeightPrintCount: 'POST /dorvshop/carDSCWeightPrint/findCarDSCWeightPrintCount',
  carDSCWeightPrint_updateWeightPrint: 'POST /dorvshop/carDSCWeightPrint/updateWeightPrint',
  carDSCWeightPrint_findWeightPrinterProductDetailList: 'GET /dorvshop/carDSCWeightPrint/findWeightPrinterProductDetailList',
} as const
