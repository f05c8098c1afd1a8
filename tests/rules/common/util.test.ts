/*
 * Checks how the app leads its user on: to a tab, to an ordinary page, to a phone call or to a
 * chat. jumpTo chooses between uni.switchTab and uni.navigateTo by the route, and the adviser
 * lookup and the dialling are mocked, so the tests see only which call is made and with what.
 */
import type { PageAddress } from '@/config/pageTable'
import { afterAll, beforeEach, expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { $storeAccess, store } from '@/store'
import { getCurrentBdTel } from '@/utils/account/adviser'
import { call_phone } from '@/utils/device/phone'
import { chatWith, contactTap, jumpTo } from '@/utils/util'

await vi.hoisted(() => import('../fakeUni'))
vi.mock('@/utils/account/adviser', () => ({ getCurrentBdTel: vi.fn() }))
vi.mock('@/utils/device/phone', () => ({ call_phone: vi.fn() }))

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
})
afterAll(() => vi.useRealTimers())

// switchTab can't carry a query, so the parameters wait in the store. Those in the route arrive
// decoded and as text, and a passed one wins over its namesake: the number 32 replaces '31'.
it.each([
  ['/pages/order/order?state=31&name=%E8%8F%9C', undefined, { state: '31', name: '菜' }],
  ['/pages/order/order?state=31&tab=1', { state: 32 }, { state: 32, tab: '1' }],
  ['pages/order/order', undefined, {}],
])('switches to the tab of %s and leaves the parameters in the store', (route, params, left) => {
  jumpTo(route as PageAddress, params)
  expect(store.tabbarSwitchParams).toEqual(left)
  // The parameters are in the store at once, but the switch itself waits for a timer.
  expect(uni.switchTab).not.toHaveBeenCalled()
  vi.advanceTimersByTime(200)
  expect(uni.switchTab).toHaveBeenCalledWith(expect.objectContaining({ url: '/pages/order/order' }))
})

it.each([
  ['/pages/order/orderInfo', { id: 7 }, '/pages/order/orderInfo?id=7'],
  ['/pages/cart/cart', undefined, '/pages/cart/cart'],
  ['/pages/goodsModule/goodsInfo?id=1', { normId: 7, from: undefined }, '/pages/goodsModule/goodsInfo?id=1&normId=7&from='],
])('opens %s as an ordinary page', (route, params, url) => {
  jumpTo(route as PageAddress, params)
  expect(uni.navigateTo).toHaveBeenCalledWith(expect.objectContaining({ url }))
})

it.each([
  ['an adviser', () => Promise.resolve('139'), 3],
  ['no adviser', () => Promise.resolve(undefined), 2],
  ['a lookup that fails', () => Promise.reject(new CallError({ errMsg: 'offline' })), 2],
])('offers who can be called with %s', async (_, lookup, count) => {
  vi.mocked(getCurrentBdTel).mockImplementation(lookup)
  // Taps the last entry, which is the adviser's when there are three. A failed lookup must leave
  // the other two usable.
  vi.mocked(uni.showActionSheet).mockImplementation(({ itemList, success }) => success!({ tapIndex: itemList.length - 1 }) as any)
  await contactTap()
  expect(vi.mocked(uni.showActionSheet).mock.lastCall![0].itemList).toHaveLength(count)
  if (count === 3)
    expect(call_phone).toHaveBeenCalledWith('139')
})

it('opens a chat with others only', () => {
  $storeAccess('userInfo', { userId: '5' })
  // The stored id is the text '5' and the given one a number, yet they count as the same user.
  chatWith(5, '我')
  expect(uni.navigateTo).not.toHaveBeenCalled()
  chatWith(6, '王芳')
  expect(store.selectedSession).toBe('p2p-6')
  expect(uni.navigateTo).toHaveBeenCalledOnce()
})
