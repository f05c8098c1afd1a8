import { isSet } from '../common/codes'

export const PaperSize = {
  First70x50: 0,
  Second70x50: 1,
  First60x60: 2,
  Second60x60: 3,
  Cpcl70x50: 4,
  Cpcl60x60: 5,
  Only60x40: 6,
  Cpcl60x40: 7,
  ByModel: 99,
} as const

export const paperSizes = [
  { label: '70X50-1', value: PaperSize.First70x50 },
  { label: '70X50-2', value: PaperSize.Second70x50 },
  { label: '60X60-1', value: PaperSize.First60x60 },
  { label: '60X60-2', value: PaperSize.Second60x60 },
  { label: '60X40', value: PaperSize.Only60x40 },
  { label: 'CPCL-70X50', value: PaperSize.Cpcl70x50 },
  { label: 'CPCL-60X60', value: PaperSize.Cpcl60x60 },
  { label: 'CPCL-60X40', value: PaperSize.Cpcl60x40 },
  { label: '默认尺寸', value: PaperSize.ByModel },
]

/** Empty until the user has saved one. */
export type StoredPaperSize = number | string | null | undefined
type Tuning = number | string | null

/** What the user has set on this phone. */
export interface PrintParams {
  printPaperSize?: StoredPaperSize
  printDivisionPage?: boolean | null
  printMtuValue?: Tuning
  printDelayValue?: Tuning
  enableControl?: boolean | null
}

/** What the version service says of printing. */
export interface PrintSwitches extends PrintParams {
  mtu?: Tuning
  printInterval?: Tuning
  reRrintInterval?: Tuning
  checkTimeOut?: Tuning
  openTracking?: boolean | null
  debug?: boolean | null
  printerNamePrefixes?: string[] | null
}

/** Users can switch off the confirmation of labels that the server has switched on, but not the server's division pages. */
export function printTunings(params?: PrintParams | null, switches?: PrintSwitches | null) {
  return {
    sliceSize: firstSet(params?.printMtuValue, switches?.mtu) ?? 20,
    interval: firstSet(params?.printDelayValue, switches?.printInterval) ?? 20,
    retryFactor: firstSet(switches?.reRrintInterval) ?? 10,
    statusWait: firstSet(switches?.checkTimeOut) ?? 5000,
    /** The packet size that is requested from the printer; `sliceSize` is set separately. */
    mtu: firstSet(switches?.mtu) ?? 128,
    control: Boolean(switches?.enableControl) && params?.enableControl !== false,
    divisionPages: Boolean(params?.printDivisionPage || switches?.printDivisionPage),
    tracking: Boolean(switches?.openTracking),
    debug: Boolean(switches?.debug),
  }
}

export type PrintTunings = ReturnType<typeof printTunings>

/** The settings as their form shows and saves them. */
export function settingsForm(params?: PrintParams | null, switches?: PrintSwitches | null) {
  const base = params ?? switches
  const { sliceSize, interval, control, divisionPages } = printTunings(base, switches)
  return {
    printPaperSize: isSet(base?.printPaperSize) ? Number(base?.printPaperSize) : PaperSize.ByModel,
    printDivisionPage: divisionPages,
    printMtuValue: sliceSize,
    printDelayValue: interval,
    // Where the server doesn't allow it, it is off, but not by the user's choice.
    enableControl: params?.enableControl === false ? false : control || undefined,
  }
}

/** 0, empty and absent mean unset. */
function firstSet(...values: (Tuning | undefined)[]): number | undefined {
  return values.map(Number).find(value => value > 0)
}
