import type { PrinterType } from '@/models/print/printer'
import { printTunings } from '@/models/print/settings'
import { store } from '@/store'
import { appData } from '../device/version'

const TYPE = 'printDevice'

export const currentTunings = () => printTunings(store.printParams, appData.subVersion)

export function storedPrinterType(): PrinterType {
  const type = uni.getStorageSync(TYPE)
  return type === 'GP' || type === 'velmor' ? type : 'other'
}

export function savePrinterType(type: PrinterType) {
  uni.setStorageSync(TYPE, type)
}
