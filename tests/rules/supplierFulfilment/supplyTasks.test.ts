import type { SupplyTask } from '@/models/supplier/fulfilment/supplyTask'
import { describe, expect, it } from 'vitest'
import { defaultDeliveryDate } from '@/models/supplier/fulfilment/deadlines'
import { canAnswer, isPrinted, totalAmountOf, wrongAmount } from '@/models/supplier/fulfilment/supplyTask'
import { batchOf, hasAllTasks, toggleAllTasks, toggleTask } from '@/models/supplier/fulfilment/taskSelection'

function accepted(id: number, more: Partial<SupplyTask> = {}): SupplyTask {
  const voucherList = [{ id: 1, bookCode: '77', productNormId: 99, printState: 2 }, { id: id * 10, bookCode: 77, productNormId: String(id) }]
  return { id, handleState: '5', bookCode: '77', productNormId: id, voucherList, ...more }
}

describe('a supply task', () => {
  it.each([['09:59:59', '2026-12-31'], ['10:00:00', '2027-01-01']])('at %s is first looked for on %s', (time, date) => {
    expect(defaultDeliveryDate(new Date(`2026-12-31T${time}`).getTime())).toBe(date)
  })

  it.each([
    [1, 1001, true],
    ['1', '1001', true],
    [1, 1000, false],
    [1, null, false],
    [1, 'soon', false],
    [5, 1001, false],
  ])('in state %j with the deadline %j can be answered at 1000: %s', (handleState, timeoutValue, can) => {
    expect(canAnswer({ id: 1, handleState, timeoutValue }, 1000)).toBe(can)
  })

  it('is printed by its own voucher, not by another of its order', () => {
    expect([accepted(2), accepted(99)].map(isPrinted)).toEqual([false, true])
  })

  it.each([['2.5', '3', '7.50'], ['1.15', '0.9', '1.04'], ['0', '3', '0.00'], ['.', '3', '0.00'], [null, null, '0.00']])('of %j jin at %j costs %s', (weight, unitPrice, total) => {
    expect(totalAmountOf({ weight, unitPrice })).toBe(total)
  })

  it.each([['0', '3', undefined], ['', '3', '请输入补采商品重量'], ['-2.5', '3', '请输入补采商品重量'], ['2.5', '-3', '请输入补采商品单价']])('takes %j jin at %j: %j', (weight, unitPrice, refusal) => {
    expect(wrongAmount({ weight, unitPrice })).toBe(refusal)
  })
})

describe('ticking tasks', () => {
  const listed = [accepted(2), accepted(3, { handleState: 6 }), accepted(4, { handleState: 4 })]

  it('takes all accepted ones, and lets go of all once they are taken', () => {
    expect(toggleAllTasks([2, 8], listed)).toEqual([2, 3])
    expect(toggleAllTasks([2, 3], listed)).toEqual([])
    expect(toggleTask([2], listed[1])).toEqual([2, 3])
    expect(toggleTask([2, 3], listed[0])).toEqual([3])
  })

  it.each([[[2], false], [[2, 3], true], [[2, 3, 8], true]])('%j are all that can be ticked: %s', (ticked, all) => {
    expect(hasAllTasks(ticked, listed)).toBe(all)
    expect(hasAllTasks(ticked, listed.slice(2))).toBe(false)
  })

  it.each([
    ['in the order of the list', [accepted(3), accepted(2)], { voucherIds: [30, 20] }],
    ['without those that lack their own voucher', [accepted(2, { bookCode: '78' }), accepted(3)], { voucherIds: [30] }],
    ['nothing without a tick', [], { refusal: '请先选择要打印的商品' }],
    ['nothing when the first has no vouchers', [accepted(2, { voucherList: null }), accepted(3)], { refusal: expect.stringContaining('数据1') }],
    ['nothing when none has its own', [accepted(2, { bookCode: '78' })], { refusal: expect.stringContaining('数据2') }],
  ])('prints %s', (_, tasks, batch) => {
    expect(batchOf(tasks)).toEqual(batch)
  })
})
