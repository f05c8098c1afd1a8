import type { SupplierNotice } from '@/models/supplier/supplierPrompt'
import { afterAll, beforeEach, expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { api } from '@/config/http.api'
import { duePrompts } from '@/models/supplier/supplierPrompt'
import { notify } from '@/platform/push'
import { $storeAccess } from '@/store'
import { plauSound } from '@/utils/im/sound'
import { startSupplierPromptReminder, stopSupplierPromptReminder } from '@/utils/supplier/supplierPromptReminder'

await vi.hoisted(() => import('../fakeUni'))
vi.mock('@/config/http.api', () => ({ api: { getSupplierByUser: vi.fn(), supplierReply_findAppSupplierStockRepurPromptNotice: vi.fn() } }))
vi.mock('@/platform/push', () => ({ notify: vi.fn() }))
vi.mock('@/utils/im/sound', () => ({ plauSound: vi.fn() }))

const allDuties: SupplierNotice = { noReplySupplierList: [1], stockConfirmSupplierList: [1], repurOrderSupplierList: [1] }
const askNotice = vi.mocked(api.supplierReply_findAppSupplierStockRepurPromptNotice)
const played = () => vi.mocked(plauSound).mock.calls.map(([name]) => name)
const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000 + 1)

beforeEach(() => {
  stopSupplierPromptReminder()
  vi.clearAllMocks()
  vi.useFakeTimers()
  $storeAccess('tokenData', { token: 't', userCode: 'u' })
  $storeAccess('userInfo', { id: 1 })
  vi.mocked(api.getSupplierByUser).mockResolvedValue({ id: 7, state: 1 })
  askNotice.mockResolvedValue(allDuties)
})
afterAll(() => vi.useRealTimers())

it.each([
  ['20:59', []],
  ['21:00', ['stock', 'repur']],
  ['22:24', ['stock', 'repur']],
  ['22:25', ['no', 'stock', 'repur']],
  ['23:00', ['no', 'stock', 'repur']],
  ['23:01', ['stock', 'repur']],
  ['03:00', ['stock', 'repur']],
  ['03:01', []],
])('at %s the prompts %j are due', (time, due) => {
  const now = new Date(`2025-01-02T${time}:59`)
  expect(duePrompts(allDuties, '2025-01-01', now).map(({ code }) => code.split('_')[0])).toEqual(due)
  expect(duePrompts({ noReplySupplierList: [], stockConfirmSupplierList: 3 }, '', now)).toEqual([])
})

it('sleeps until the evening, then asks every five minutes', async () => {
  vi.setSystemTime('2025-01-01T20:59:00')
  askNotice.mockResolvedValue({ stockConfirmSupplierList: [1] })
  await startSupplierPromptReminder()
  expect(askNotice).not.toHaveBeenCalled()
  await minutes(1)
  expect(played()).toEqual(['supplier_stockout_confirm'])
  expect(notify).toHaveBeenCalledWith(expect.objectContaining({ attach: { code: 'stock_confirm_prompt' } }))
  askNotice.mockRejectedValueOnce(new CallError({ statusCode: 500 }))
  await minutes(5)
  expect(played()).toHaveLength(1)
  await minutes(5)
  expect(played()).toHaveLength(2)
})

it('plays what is due one after the other, the reply prompt once a day', async () => {
  vi.setSystemTime('2025-01-01T22:30:00')
  await startSupplierPromptReminder()
  await vi.advanceTimersByTimeAsync(0)
  expect(played()).toEqual(['order_fulfillment_confirm'])
  await minutes(0.5)
  const others = ['supplier_stockout_confirm', 'repuchar_order_notice']
  expect(played()).toEqual(['order_fulfillment_confirm', ...others])
  await minutes(5)
  expect(played().slice(3)).toEqual(others)
})

it('keeps the check of the launch, and one timer, when the app shows right after', async () => {
  vi.setSystemTime('2025-01-01T21:30:00')
  await Promise.all([startSupplierPromptReminder(true), startSupplierPromptReminder(false)])
  await minutes(1)
  expect(played()).toHaveLength(2)
  expect(vi.getTimerCount()).toBe(1)
})

it('leaves nothing behind when it is stopped, at whatever moment', async () => {
  vi.setSystemTime('2025-01-01T21:30:00')
  for (const call of [vi.mocked(api.getSupplierByUser), askNotice]) {
    let answer = (_: unknown) => {}
    call.mockReturnValueOnce(new Promise<any>(resolve => answer = resolve))
    const started = startSupplierPromptReminder()
    await vi.advanceTimersByTimeAsync(0)
    stopSupplierPromptReminder()
    answer({ id: 7, ...allDuties })
    await started
    expect(vi.getTimerCount()).toBe(0)
  }
  await startSupplierPromptReminder()
  vi.mocked(api.getSupplierByUser).mockRejectedValue(new CallError({ statusCode: 200, data: { code: 0, data: null } }))
  await startSupplierPromptReminder(false)
  expect(vi.getTimerCount()).toBe(0)
  expect(played()).toEqual([])
})
