import type { PagedRows } from '@/mixins/usePagedList'
import type { SupplyTask } from '@/models/supplier/fulfilment/supplyTask'
import type { TickedTasks } from '@/models/supplier/fulfilment/taskSelection'
import { computed, shallowRef } from 'vue'
import { getOptionsData } from '@/mixins/pageParams'
import { usePrintedLines } from '@/mixins/print/usePrintPage'
import { usePrintRun } from '@/mixins/print/usePrintRun'
import { ownVoucher } from '@/models/supplier/fulfilment/supplyTask'
import { batchOf, hasAllTasks, toggleAllTasks, toggleTask } from '@/models/supplier/fulfilment/taskSelection'
import { toast } from '@/platform/dialogs'

export type TaskLabels = ReturnType<typeof useTaskLabels>

/** Ticks supply tasks and prints their labels. It belongs to the page, so that the ticks outlast tabs and filters. */
export function useTaskLabels(tasks: PagedRows<SupplyTask>, showsPending: () => boolean) {
  const ticked = shallowRef<TickedTasks>([])
  const isTicked = ({ id }: SupplyTask) => ticked.value.includes(id)
  const chosen = computed(() => tasks.records.value.filter(isTicked))
  const hasAll = computed(() => hasAllTasks(ticked.value, tasks.records.value))
  const run = usePrintRun({ options: getOptionsData(), reported: () => tasks.refresh() })
  usePrintedLines(() => {
    if (showsPending())
      ticked.value = []
  })

  function toggle(task: SupplyTask) {
    ticked.value = toggleTask(ticked.value, task)
  }

  function toggleAll() {
    ticked.value = toggleAllTasks(ticked.value, tasks.records.value)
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
    const batch = batchOf(chosen.value)
    return 'refusal' in batch ? toast(batch.refusal) : run.batchPrint(() => run.getWaitPrintList(batch.voucherIds))
  }

  return { run, isTicked, chosen, hasAll, toggle, toggleAll, printOne, printSelected }
}
