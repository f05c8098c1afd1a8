import type { Label } from '@/models/print/label'
import type { LabelJob } from '@/models/print/templates/page'
import type { Sheet } from '@/platform/printer/demo/reader'
import { createMachine } from '@/platform/printer/demo/machine'

export const order: Label = {
  id: 90211,
  bookCode: '2512260930150042',
  productId: 1042,
  productNormId: 2084,
  productCode: '3891379877281824',
  productName: '威宁黄心土豆',
  supplierId: 501,
  supplierName: '贵阳黔菜供应链有限公司',
  skuValue: '5斤/袋',
  relationName: '城东果蔬店',
  roleCode: '2',
  count: 17,
  supplierLabelSort: 128,
  routeName: '观山湖3号线',
  routeNameArea: 'A1',
  restGroupDeliveryType: 1,
  payTime: '2025-12-26 09:30:15',
  appCode: 'KELVAR_APP',
}

export function job(changes: Partial<LabelJob> = {}): LabelJob {
  return { now: new Date(2025, 11, 26, 21, 5, 9), tracking: false, traceHost: 'trace.example.com', gp3120: { count: 0 }, ...changes }
}

/** What a printer makes of the bytes. */
export function sheetsOf(bytes: number[]): Sheet[] {
  const machine = createMachine()
  machine.take(bytes)
  return machine.printed
}
