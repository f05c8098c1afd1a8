/** The types of printer by their stored value. */
export const printerTypes = { other: '其他打印机', GP: '佳博打印机', velmor: '原生插件' }
export type PrinterType = keyof typeof printerTypes

export type LinkMode = 'spp' | 'ble'
export type PreferredMode = LinkMode | 'auto'

export interface CharacteristicFlags {
  write?: boolean
  notify?: boolean
}

/** The connected printer. */
export interface Printer {
  name: string
  deviceId: string
  // Bluetooth Low Energy
  serviceId?: string
  characteristicId?: string
  properties?: CharacteristicFlags
  noticeCharacteristicIds?: string[]
  // the native plug-in
  useVelmorPrinter?: boolean
  connectedMode?: LinkMode
  supportsSpp?: boolean
  preferredMode?: PreferredMode
}

/** A characteristic that can be written to. */
export interface PrintService {
  serviceId: string
  characteristicId: string
  properties: CharacteristicFlags
}

/** Leaves out the nameless devices around, and those named by a number or an address. */
export function couldBePrinter(name?: string): boolean {
  return !!name && name !== '未知设备' && name.split(':').length < 3 && !/^\d+$/.test(name)
}

/** The service to use when the user has chosen none; where answers are needed, one that sends them. */
export function defaultServiceIndex(services: PrintService[], remembered: number, needsAnswers: boolean): number {
  const index = needsAnswers ? services.findIndex(({ properties }) => properties.notify) : remembered
  return services[index] ? index : 0
}

function isGprinterModel({ name }: Printer): boolean {
  return !!name?.includes('GP-')
}

/** Whether the printer can confirm each label. */
export function canBeControlled(printer: Printer, type: PrinterType): boolean {
  return type === 'GP' || (!!printer.properties?.notify && isGprinterModel(printer))
}

/** Milliseconds to wait before each attempt to restore the native plug-in's link; attempts are counted from 1. */
export function reconnectWait(attempt: number): number {
  if (attempt <= 3)
    return 2000
  return attempt <= 10 ? 5000 : 15_000
}
