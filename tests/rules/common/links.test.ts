import type { PushAttach } from '@/models/common/pushTarget'
import { beforeEach, expect, it, vi } from 'vitest'
import { hide, launch, show } from '@/lifecycle'
import { launchArguments } from '@/platform/appInfo'
import { onNotificationTap } from '@/platform/push'
import { openAddress, openRoute } from '@/utils/navigation'
import { startSupplierPromptReminder } from '@/utils/supplier/supplierPromptReminder'

await vi.hoisted(() => {
  vi.useFakeTimers()
  return import('../fakeUni')
})
vi.mock('@/platform/appInfo', () => ({ running: {}, launchArguments: { take: vi.fn(() => ''), onNew: vi.fn() } }))
vi.mock('@/platform/push', () => ({ onNotificationTap: vi.fn() }))

vi.mock('@/utils/supplier/supplierPromptReminder', async original => ({ ...await original<object>(), startSupplierPromptReminder: vi.fn() }))

launch()
const tap = vi.mocked(onNotificationTap).mock.lastCall![0]

function start(link: string) {
  vi.mocked(launchArguments.take).mockReturnValueOnce(link)
  show()
}

beforeEach(() => vi.clearAllMocks())

const web = 'https://a.test/b?c=1'

it.each<[string, () => void, string?]>([
  ['a deep link to a page', () => start('tqyx://pages/goodsModule/goodsInfo?id=7'), '/pages/goodsModule/goodsInfo?id=7'],
  ['a deep link to a tab', () => start('tqyx:///pages/order/order'), '/pages/order/order'],
  ['a deep link to no page', () => start('tqyx://pages/goodsModule/../secret')],
  ['a deep link to the web', () => start(`tqyx://${web}`)],
  ['a start without a link', () => start('')],
  ['an order\'s notification', () => tap({ code: 'after_sale', path: 'pages/order/orderInfo?id=7' }), '/pages/order/orderInfo?id=7'],
  ['an order\'s notification to the web', () => tap({ code: 'new_order', path: web }), '/pages/order/order'],
  ['another notification', () => tap({ code: 'withdraw', path: '/pages/mine/mine' })],
  ['a notification of nothing', () => tap({} as PushAttach)],
  ['a message\'s link to a page', () => openAddress('pages/about/about'), '/pages/about/about'],
  ['a message\'s link to the web', () => openAddress(web), `/pages/otherModule/webview?url=${encodeURIComponent(web)}`],
  ['a message\'s link to a script', () => openAddress('javascript:alert(1)')],
  ['the assistant\'s link to a page', () => openRoute('/pages/cart/cart'), '/pages/cart/cart'],
  ['the assistant\'s link to the web', () => openRoute(web)],
  ['the assistant\'s link to a page that shows the web', () => openRoute(`pages/otherModule/webview?url=${web}`)],
])('%s opens %s', (_, open, url) => {
  open()
  vi.advanceTimersByTime(200)
  const opened = [uni.navigateTo, uni.switchTab].flatMap(way => vi.mocked(way).mock.calls.map(([options]) => options.url))
  expect(opened).toEqual(url ? [url] : [])
})

it('a supplier is reminded only while the app is on the screen, also when it has left before its start was done', async () => {
  show()
  hide()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(startSupplierPromptReminder).not.toHaveBeenCalled()
  show()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(startSupplierPromptReminder).toHaveBeenLastCalledWith(false)
})
