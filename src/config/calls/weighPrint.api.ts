import { get, post } from '../endpoint'

/** Weigh printing. */
export default {
  carDSCWeightPrint_findWeightPrinterProductListPage: post('/dorvshop/carDSCWeightPrint/findWeightPrinterProductListPage'),
  carDSCWeightPrint_findCarDSCWeightPrintCount: post('/dorvshop/carDSCWeightPrint/findCarDSCWeightPrintCount'),
  carDSCWeightPrint_updateWeightPrint: post('/dorvshop/carDSCWeightPrint/updateWeightPrint'),
  carDSCWeightPrint_findWeightPrinterProductDetailList: get('/dorvshop/carDSCWeightPrint/findWeightPrinterProductDetailList'),
}
