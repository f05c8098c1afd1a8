import type { SupplyTask } from './supplyTask'
import { isAccepted, ownVoucher } from './supplyTask'

/** The ids of the tasks that are ticked for printing. They keep their ticks while they are not listed. */
export type TickedTasks = SupplyTask['id'][]

export function toggleTask(ticked: TickedTasks, { id }: SupplyTask): TickedTasks {
  return ticked.includes(id) ? ticked.filter(other => other !== id) : [...ticked, id]
}

/** Whether everything is ticked that can be in this list. */
export function hasAllTasks(ticked: TickedTasks, listed: SupplyTask[]): boolean {
  const selectable = listed.filter(isAccepted)
  return selectable.length > 0 && selectable.every(({ id }) => ticked.includes(id))
}

export function toggleAllTasks(ticked: TickedTasks, listed: SupplyTask[]): TickedTasks {
  return hasAllTasks(ticked, listed) ? [] : listed.filter(isAccepted).map(({ id }) => id)
}

/** The vouchers of these tasks, or why there is nothing to print. */
export function batchOf(tasks: SupplyTask[]): { voucherIds: number[] } | { refusal: string } {
  if (!tasks.length)
    return { refusal: '请先选择要打印的商品' }
  if (!tasks[0].voucherList?.length)
    return { refusal: '没有查询到可以打印的数据1，请联系管理员' }
  const voucherIds = tasks.flatMap(task => ownVoucher(task)?.id ?? [])
  return voucherIds.length ? { voucherIds } : { refusal: '没有查询到可以打印的数据2，请联系管理员' }
}
