import type { Page } from '../../models/common/paging'
import type { LabelRecord } from '../../models/print/label'
import type { PrintCounts, PrintProduct } from '../../models/supplier/printing/printList'
import type { WeighedItem } from '../../models/supplier/printing/weighing'
import { get, post } from '../endpoint'

/** Weigh printing. */
export default {
  carDSCWeightPrint_findWeightPrinterProductListPage: post<Page<PrintProduct>>('/dorvshop/carDSCWeightPrint/findWeightPrinterProductListPage', {}),
  carDSCWeightPrint_findCarDSCWeightPrintCount: post<PrintCounts>('/dorvshop/carDSCWeightPrint/findCarDSCWeightPrintCount', {}),
  carDSCWeightPrint_updateWeightPrint: post<LabelRecord>('/dorvshop/carDSCWeightPrint/updateWeightPrint'),
  carDSCWeightPrint_findWeightPrinterProductDetailList: get<WeighedItem[]>('/dorvshop/carDSCWeightPrint/findWeightPrinterProductDetailList', []),
}
