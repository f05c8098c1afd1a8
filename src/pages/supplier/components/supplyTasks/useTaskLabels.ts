import type { PagedRows } from '@/mixins/usePagedList'
import type { SupplyTask } from '@/models/supplier/fulfilment/supplyTask'
import { shallowRef } from 'vue'
import { getOptionsData } from '@/mixins/pageParams'
import { usePrintedLines } from '@/mixins/print/usePrintPage'
import { usePrintRun } from '@/mixins/print/usePrintRun'
import { ownVoucher } from '@/models/supplier/fulfilment/supplyTask'
import { batchOf, NO_TASKS, toggleAllTasks, toggleTask } from '@/models/supplier/fulfilment/taskSelection'
import { toast } from '@/platform/dialogs'

export type TaskLabels = ReturnType<typeof useTaskLabels>

/** Ticks supply tasks and prints their labels. It belongs to the page, so that the ticks outlast tabs and filters. */
export function useTaskLabels(tasks: PagedRows<SupplyTask>, showsPending: () => boolean) {
  const selection = shallowRef(NO_TASKS)
  const run = usePrintRun({ options: getOptionsData(), reported: () => showsPending() && tasks.refresh() })
  usePrintedLines(() => {
    if (showsPending())
      selection.value = NO_TASKS
  })

  function toggle(task: SupplyTask) {
    selection.value = toggleTask(selection.value, task, tasks.records.value)
  }

  function toggleAll() {
    selection.value = toggleAllTasks(selection.value, tasks.records.value)
  }

  function printOne(task: SupplyTask) {
    if (!task.voucherList?.length)
      return toast('暂无打印数据')
    const voucher = ownVoucher(task)
    if (!voucher)
      return toast('当前商品暂无打印数据，请联系管理员')
    return run.singlePrint({ voucherId: voucher.id, printCount: task.stockAmount || 1 })
  }

  function printSelected() {
    const batch = batchOf(selection.value, tasks.records.value)
    return 'refusal' in batch ? toast(batch.refusal) : run.batchPrint(() => run.getWaitPrintList(batch.voucherIds))
  }

  return { run, selection, toggle, toggleAll, printOne, printSelected }
}
