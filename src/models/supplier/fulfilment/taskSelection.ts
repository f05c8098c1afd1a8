import type { SupplyTask } from './supplyTask'
import { isAccepted, ownVoucher } from './supplyTask'

/** The tasks that are ticked for printing, listed or not, and the state of the checkbox "全选". */
export interface TaskSelection {
  ids: SupplyTask['id'][]
  all: boolean
}

export const NO_TASKS: TaskSelection = { ids: [], all: false }

export function toggleTask({ ids }: TaskSelection, { id }: SupplyTask, listed: SupplyTask[]): TaskSelection {
  const next = ids.includes(id) ? ids.filter(other => other !== id) : [...ids, id]
  return { ids: next, all: listed.every(task => next.includes(task.id)) }
}

export function toggleAllTasks({ ids }: TaskSelection, listed: SupplyTask[]): TaskSelection {
  const selectable = listed.filter(isAccepted).map(({ id }) => id)
  return listed.length && selectable.every(id => ids.includes(id)) ? NO_TASKS : { ids: selectable, all: true }
}

/** The vouchers of the ticked tasks that are listed, or why there is nothing to print. */
export function batchOf({ ids }: TaskSelection, listed: SupplyTask[]): { voucherIds: number[] } | { refusal: string } {
  const tasks = listed.filter(({ id }) => ids.includes(id))
  if (!tasks.length)
    return { refusal: '请先选择要打印的商品' }
  if (!tasks[0].voucherList?.length)
    return { refusal: '没有查询到可以打印的数据1，请联系管理员' }
  const voucherIds = tasks.flatMap(task => ownVoucher(task)?.id ?? [])
  return voucherIds.length ? { voucherIds } : { refusal: '没有查询到可以打印的数据2，请联系管理员' }
}
