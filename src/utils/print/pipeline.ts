/** The only way from a label record to a printed label, one label at a time. */
import type { Label } from '@/models/print/label'
import type { Printer, PrinterType } from '@/models/print/printer'
import type { PrintResult } from '@/models/print/result'
import type { LabelJob } from '@/models/print/templates/page'
import { config } from '@/config'
import { canBeControlled } from '@/models/print/printer'
import { printResult } from '@/models/print/result'
import { printTunings } from '@/models/print/settings'
import { getPrintDataByModel } from '@/models/print/templates'
import { getDivisionPrintDataByModel } from '@/models/print/templates/division'
import { cpclTestLabel, escTestTicket } from '@/models/print/testLabels'
import { printsAsAndroid } from '@/platform/printer'
import { PrinterFault, printerFault } from '@/platform/printer/fault'
import { store } from '@/store'
import { askToCheckPrinter, checkPrinterStatus, checkPrinterStatusBySdk, sendDataByAndrGPControl, sendDataControl } from './control'
import { sendData, sendDataByAndrGP, sendDataByVelmor } from './senders'
import { currentTunings, storedPrinterType } from './settings'

type Send = (bytes: number[]) => Promise<void>

export interface PlaceInRun {
  /** The attribute label, not the main one. */
  isAttr?: boolean
  /** The first label of a run. */
  isFirst?: boolean
  /** All records of the batch; a label that is printed alone gets no division page. */
  batch?: Pick<Label, 'productNormId'>[]
}

/** The settings of the latest label. */
let tunings = printTunings()
/** The product spec of the last division page. */
let dividedNorm: Label['productNormId'] = 0
const gp3120 = { count: 0 }

/** Whether a label counts as printed only when the printer has answered for it. */
export function isControlled(printer: Printer): boolean {
  return currentTunings().control && canBeControlled(printer, storedPrinterType())
}

/** Prints one label. It never rejects: the result tells how it went. */
export async function testPrintTsplCode(printer: Printer, label: Label, place: PlaceInRun = {}): Promise<PrintResult> {
  tunings = currentTunings()
  const type = storedPrinterType()
  const enableControl = isControlled(printer)
  const objection = enableControl && await preCheck(printer, type)
  if (objection)
    return printResult(printer, label, objection)

  const send = senderFor(printer, type, enableControl)
  await printDivisionPager(label, place, send)
  try {
    await send(getPrintDataByModel(label, { paperSize: store.printPaperSize, model: printer.name, isAttr: place.isAttr }, labelJob()))
    return printResult(printer, label, { enableControl })
  }
  catch (error) {
    return printResult(printer, label, { enableControl, ...reasonOf(error) })
  }
}

/** Only the error flag stops a label, not paper out or an open cover alone. */
async function preCheck(printer: Printer, type: PrinterType) {
  try {
    const { error, paperOut, coverOpen } = await (type === 'GP' ? checkPrinterStatusBySdk(tunings) : checkPrinterStatus(printer, tunings))
    if (!error)
      return undefined
    const fault = `${paperOut ? '缺纸' : ''}${coverOpen ? '开盖' : ''}`
    askToCheckPrinter(`打印机状态异常: ${fault}`)
    return { fault, note: '打印机状态检查失败' }
  }
  catch (error) {
    return { ...reasonOf(error), note: '打印机状态检查异常' }
  }
}

function senderFor(printer: Printer, type: PrinterType, controlled: boolean): Send {
  if (printer.useVelmorPrinter)
    return sendDataByVelmor
  if (printsAsAndroid() && type === 'GP')
    return bytes => controlled ? sendDataByAndrGPControl(bytes, tunings) : sendDataByAndrGP(bytes)
  return bytes => (controlled ? sendDataControl : sendData)(printer, bytes, tunings)
}

/** In a batch, a division page stands before the first label of each new product spec. If it fails, the label is still printed. */
async function printDivisionPager(label: Label, { isAttr, isFirst, batch = [] }: PlaceInRun, send: Send) {
  if (!tunings.divisionPages)
    return
  if (isFirst)
    dividedNorm = 0
  if (!batch.length || isAttr || label.productNormId === dividedNorm)
    return
  try {
    const bytes = getDivisionPrintDataByModel(label, batch, store.printPaperSize, labelJob())
    dividedNorm = label.productNormId
    if (bytes.length)
      await send(bytes)
  }
  catch (error) {
    console.warn('分隔页打印失败', reasonOf(error))
  }
}

function labelJob(): LabelJob {
  return { now: new Date(), tracking: tunings.tracking, traceHost: config.traceHost, gp3120 }
}

/** A bug is logged, but fails only its own label: the run has to report the labels before it. */
function reasonOf(error: unknown) {
  if (!(error instanceof PrinterFault))
    console.error(error)
  const { message, detail } = error instanceof PrinterFault ? error : new PrinterFault('', undefined, String(error))
  return { fault: message || '打印失败', detail }
}

export function testPrintEsc(printer: Printer) {
  sendData(printer, escTestTicket(), tunings).catch(printerFault)
}

export function testPrintCpclCode(printer: Printer) {
  sendData(printer, cpclTestLabel(), tunings).catch(printerFault)
}
