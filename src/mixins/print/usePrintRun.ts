import type { LabelRecord, PropertyDictionary } from '@/models/print/label'
import type { Printer } from '@/models/print/printer'
import type { PrintCountEntry } from '@/models/print/result'
import { reactive } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { sleep } from '@/models/common/throttle'
import { labelsOf, printableName } from '@/models/print/label'
import { printCountEntry } from '@/models/print/result'
import { testLabels } from '@/models/print/testLabels'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { alone, DOUBLE_TAP, logPrint, needCopies, needPrinter, printLabel, printToast, reportPrinted, TEST_LABEL_PAUSE } from '@/utils/print/labels'
import { logData } from '@/utils/tracking/diagnostics'
import { usePrintedLabels } from './usePrintPage'

/** The label records, or nothing when they couldn't be had and the user has been told. */
type Fetched = Promise<LabelRecord[] | undefined>

export interface PrintRunHost {
  /** The page's query, for the diagnostic records. */
  options?: object
  /** The names of the product properties, by id. */
  properties?: () => PropertyDictionary | undefined
  /** Fetches the label records of order lines, as this page does it. */
  getWaitPrintList?: (voucherIds: number[]) => Fetched
  /** Called when the backend has taken a run's report; an earlier page may have started that run. */
  reported?: () => unknown
}

interface Run {
  printer: Printer
  userCode?: string | null
  printed: PrintCountEntry[]
  /** The order line whose label has failed: it may lack copies. */
  unfinished?: LabelRecord['voucherId']
  batch?: LabelRecord[]
}

/** A run ends with its user: nobody else prints or reports their labels. */
const hasItsUser = ({ userCode }: Run) => userCode === store.userInfo?.userCode

/** What `PrintProgress` shows, on whatever page: a run goes on when its page is left. */
const progress = reactive({
  underWay: false,
  shown: false,
  record: undefined as LabelRecord | undefined,
  /** Copies of that record that have come out. */
  copy: 0,
  /** Records of the run, and those whose last label is printed. */
  total: 0,
  done: 0,
  text: '',
})
/** When the latest run has begun to print. */
let begun = 0

/** Prints the labels of order lines with their copies and attribute labels, and reports each one that was printed. */
export function usePrintRun(host: PrintRunHost = {}) {
  progress.shown = progress.underWay && progress.done < progress.total
  if (host.reported)
    usePrintedLabels(host.reported)

  function getWaitPrintList(voucherIdList: number[]): Fetched {
    return host.getWaitPrintList?.(voucherIdList) ?? api.carDSCNewPrint_findBatchPrinterBookDetailList({ voucherIdList }).catch(orElse())
  }

  /** Prints the first record of one order line. */
  function singlePrint({ voucherId, printCount }: { voucherId: number, printCount?: number | null }) {
    return start(async () => {
      const records = await getWaitPrintList([voucherId])
      if (!records)
        return
      logPrint('供应商点击了单条打印', host.options, records)
      if (!records.length)
        return toast('未获取到打印数据！')
      const record = { ...records[0], printCount }
      const run = needCopies(record) && newRun()
      if (!run)
        return
      begin(1, '')
      if (await printRecord(run, record))
        printToast('打印成功！')
      return run
    })
  }

  /** `records` is asked once the printer is known to be there; each prints its own `printCount`. */
  function batchPrint(records: () => Fetched | LabelRecord[]) {
    return start(async () => {
      const run = newRun()
      const batch = run && await records()
      if (!run || !batch)
        return
      logPrint('供应商点击了批量打印', host.options, batch, { curBlueToothDev: run.printer, printParams: store.printParams })
      if (!batch.length)
        return toast('未获取到打印数据！')
      run.batch = batch
      begin(batch.length, '准备打印...')
      for (const [index, record] of batch.entries()) {
        progress.text = `打印进度：${index + 1}/${batch.length}`
        if (!await printRecord(run, record))
          return run
      }
      progress.shown = false
      printToast('打印成功！')
      return run
    })
  }

  function printTestData() {
    return start(async () => {
      const run = store.blueToothDev && newRun()
      if (!run)
        return
      const records = testLabels()
      begin(records.length, '')
      for (const [index, record] of records.entries()) {
        if (index)
          await sleep(TEST_LABEL_PAUSE)
        if (!await printRecord(run, record))
          return run
      }
    })
  }

  /** Reports the run that `print` returns. */
  async function start(print: () => Promise<Run | void>) {
    // A fast printer is done before the second tap.
    if (!progress.underWay && Date.now() < begun + DOUBLE_TAP)
      return
    const run = await alone(() => print().finally(() => progress.underWay = false))
    if (run?.printed.length && hasItsUser(run))
      await reportPrinted(run.printed, run.unfinished).catch(orElse())
  }

  function newRun(): Run | undefined {
    const printer = needPrinter()
    return printer && { printer, userCode: store.userInfo?.userCode, printed: [] }
  }

  function begin(total: number, text: string) {
    begun = Date.now()
    Object.assign(progress, { underWay: true, shown: true, total, done: 0, copy: 0, text })
  }

  /** The first label that fails ends the run, which reports those before it. */
  async function printRecord(run: Run, record: LabelRecord): Promise<boolean> {
    const sent = { ...record, productName: printableName(record.productName) }
    progress.record = record
    for (const { copy, isAttr } of labelsOf(record)) {
      if (!hasItsUser(run)) {
        progress.shown = false
        return false
      }
      progress.copy = copy
      const result = await printLabel(run.printer, sent, { isAttr, isFirst: !run.printed.length, batch: run.batch }, host.properties?.())
      if (!result.isSuccess) {
        logData('供应商打印失败结果', { error: result, curBlueToothDev: run.printer, itm: record, idx: copy, isAttr })
        run.unfinished = record.voucherId
        Object.assign(progress, { shown: true, text: result.responseBody })
        toast(result.responseBody)
        return false
      }
      run.printed.push({ ...printCountEntry(result, isAttr), supplierLabelSort: record.supplierLabelSort })
    }
    progress.copy++
    progress.done++
    return true
  }

  return { progress, getWaitPrintList, singlePrint, batchPrint, printTestData }
}

export type PrintRun = ReturnType<typeof usePrintRun>
