import type { PrinterType } from '@/models/print/printer'
import { printTunings } from '@/models/print/settings'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { appData } from '../device/version'

export const currentTunings = () => printTunings(store.printParams, appData.subVersion)

export function storedPrinterType(): PrinterType {
  const type = ofPhone.printerType.read()
  return type === 'GP' || type === 'velmor' ? type : 'other'
}

export function savePrinterType(type: PrinterType) {
  ofPhone.printerType.write(type)
}
