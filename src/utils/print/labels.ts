/** What all printing pages share: the single label, the test print and the report. */
import type { PlaceInRun } from './pipeline'
import type { LabelRecord, PropertyDictionary } from '@/models/print/label'
import type { Printer } from '@/models/print/printer'
import type { PrintCountEntry, PrintResult } from '@/models/print/result'
import type { VoucherIds } from '@/models/supplier/printing/printList'
import type { Supplier } from '@/models/supplier/supplier'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { Listeners } from '@/models/common/listeners'
import { sleep } from '@/models/common/throttle'
import { fillAttrData } from '@/models/print/label'
import { printCountEntry } from '@/models/print/result'
import { notice, toast } from '@/platform/dialogs'
import { CHECK_LABELS } from '@/platform/printer/fault'
import { store } from '@/store'
import { storedSupplier } from '../supplier/storedSupplier'
import { logData } from '../tracking/diagnostics'
import { keepLink, linkReady } from './connection'
import { isControlled, testPrintTsplCode } from './pipeline'

export const TEST_LABEL_PAUSE = 100

/** Milliseconds in which a second tap is the same wish. */
export const DOUBLE_TAP = 500
/** So long a phone may go on sending to a printer that was switched off. */
const UNNOTICED_LOSS = 6000

/** When the run that is under way has begun. */
let begun: number | undefined
export const isPrinting = () => begun !== undefined
/** When the latest label has left the phone. */
let lastPrinted = 0
/** Of the supplier that started the run: their workspace may be left, or another one opened, before it ends. */
let supplierType: Supplier['supplierType']

/** The app has one printer: while a run is under way, on whatever page, no other starts. A run keeps the link when its page closes. Its report comes after it, and holds no label up. */
export async function alone<T>(run: () => Promise<T>): Promise<T | undefined> {
  if (begun) {
    // Without this message, the success of the running label would be taken for that of the new one.
    if (Date.now() > begun + DOUBLE_TAP)
      printToast('上一张标签还在打印，请稍后重试')
    return undefined
  }
  begun = Date.now()
  supplierType = storedSupplier().supplierType
  const letGo = keepLink(connected => connected || warnOfLoss())
  try {
    return await run()
  }
  finally {
    begun = undefined
    setTimeout(letGo, mayBeMissing() ? UNNOTICED_LOSS : 0)
  }
}

/** A printer that is switched off forgets the labels that it has taken, and not every printer confirms those that came out. */
function mayBeMissing() {
  return Date.now() < lastPrinted + UNNOTICED_LOSS && !!store.blueToothDev && !isControlled(store.blueToothDev)
}

function warnOfLoss() {
  if (!mayBeMissing())
    return
  lastPrinted = 0
  notice(CHECK_LABELS)
}

export function printToast(text: string) {
  toast(text, { duration: 3000 })
}

/** The connected printer; without one, the user is asked to connect it. */
export function needPrinter(): Printer | undefined {
  if (!store.blueToothDev)
    printToast('请先连接蓝牙打印机')
  return store.blueToothDev
}

export function needCopies({ printCount }: LabelRecord): boolean {
  const hasCopies = Number(printCount) > 0
  if (!hasCopies)
    printToast('打印份数必须大于0！')
  return hasCopies
}

export async function printLabel(printer: Printer, record: LabelRecord, place: PlaceInRun, properties?: PropertyDictionary): Promise<PrintResult> {
  const label = { ...record, proExtEntities: fillAttrData(record.proExtEntities, properties), supplierType }
  await linkReady()
  const result = await testPrintTsplCode(printer, label, place)
  if (result.isSuccess)
    lastPrinted = Date.now()
  return result
}

/** The diagnostic record of a tap on a print button; `options` is the page's query. */
export function logPrint(title: string, options: object | undefined, records: LabelRecord[], more?: object) {
  logData(title, { options, ...more, ids: records.map(({ productId, productNormId, amount }) => ({ productId, productNormId, amount })) })
}

/** Labels of these order lines have come out; the backend doesn't know it yet. The unfinished line still lacks copies. */
export const printedLines = new Listeners<[VoucherIds, unfinished?: VoucherIds[number]]>()

/** Labels of these order lines have been reported as printed; the page that printed them may be closed by then. */
export const printedLabels = new Listeners<[VoucherIds]>()

/** The report of these order lines has failed. */
export const unregisteredLines = new Listeners<[VoucherIds]>()

const reports = new Set<VoucherIds>()

/** The order lines whose report has no answer yet: the backend still has them as they were. */
export const linesUnderReport = (): VoucherIds => [...reports].flat()

export async function reportPrinted(printCountList: PrintCountEntry[], unfinished?: VoucherIds[number]) {
  const voucherIds = printCountList.map(({ voucherId }) => voucherId)
  reports.add(voucherIds)
  printedLines.tell(voucherIds, unfinished)
  try {
    await api.carDSCNewPrint_batchUpdatePrinterCountByScanCodeIds({ printCountList })
  }
  catch (error) {
    unregisteredLines.tell(voucherIds)
    tellUnregistered(error)
  }
  finally {
    reports.delete(voucherIds)
  }
  printedLabels.tell(voucherIds)
}

/** Tells that a report was refused although its labels are out, and passes the failure on. */
export function tellUnregistered(error: unknown): never {
  const { isEmpty, isLost } = failedCall(error)
  if (!isEmpty && !isLost) {
    // The toast that this replaces reads as if the print had failed.
    uni.hideToast()
    notice('已打印的标签未能登记，可能仍显示为待打印。请先核对，以免重复打印')
  }
  throw error
}

interface SingleLabel {
  properties?: PropertyDictionary
  /** What follows the label, such as its report. */
  printed?: (entry: PrintCountEntry) => unknown
  failed?: () => unknown
}

/** One main label, without copies or progress popup. The user is told how it went. */
export async function printSingleLabel(record: LabelRecord, { properties, printed, failed }: SingleLabel = {}): Promise<void> {
  const result = await alone(async () => {
    const printer = needPrinter()
    return printer && printLabel(printer, record, { isFirst: true }, properties)
  })
  if (!result)
    return
  printToast(result.isSuccess ? '打印成功！' : result.responseBody)
  await (result.isSuccess ? printed?.(printCountEntry(result)) : failed?.())
}

/** The test print of a page without progress popup: nothing is reported, and only a failure is told. */
export function printTestLabels(records: LabelRecord[]): Promise<void> {
  return alone(async () => {
    const printer = store.blueToothDev
    if (!printer)
      return
    for (const [index, record] of records.entries()) {
      if (index)
        await sleep(TEST_LABEL_PAUSE)
      const result = await printLabel(printer, record, { isFirst: true })
      if (!result.isSuccess)
        return printToast(result.responseBody)
    }
  })
}
