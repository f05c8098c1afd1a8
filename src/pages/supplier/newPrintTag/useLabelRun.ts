import type { LabelFilter } from '@/models/supplier/printing/labelFilter'
import type { PrintLine } from '@/models/supplier/printing/printList'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePropertyDictionary } from '@/mixins/print/usePrintPage'
import { usePrintRun } from '@/mixins/print/usePrintRun'
import { sameCode } from '@/models/common/codes'
import { notice } from '@/platform/dialogs'
import { printToast } from '@/utils/print/labels'

/** The print run of the label page, whose records depend on its filter. */
export function useLabelRun(options: object, filter: LabelFilter) {
  const properties = usePropertyDictionary()
  const run = usePrintRun({ options, properties: () => properties.value, getWaitPrintList })

  async function getWaitPrintList(voucherIdList: number[]) {
    const { roleCode, deliveryDate, restGroupDeliveryType } = filter
    try {
      return await api.carDSCNewPrint_findBatchPrinterBookDetailList({ voucherIdList, roleCode, deliveryDate, restGroupDeliveryType, noTip: true })
    }
    catch (error) {
      const { desc } = failedCall(error)
      uni.hideToast()
      notice(desc || '请求失败', { title: '提示' })
      return undefined
    }
  }

  /** Prints these lines, each with the number of copies that it shows. */
  function printLines(lines: PrintLine[]) {
    return run.batchPrint(async () => {
      const records = await getWaitPrintList(lines.map(({ voucherId }) => voucherId))
      if (records?.length === 0)
        return void printToast('请选择需要打印的数据！')
      return records?.map(record => ({ ...record, printCount: lines.find(line => sameCode(line.voucherId, record.voucherId))?.printCount }))
    })
  }

  return { run, printLines }
}
