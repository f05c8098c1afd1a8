import type { PaymentParameters } from '@/models/order/payment'
import { beforeEach, expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { api } from '@/config/http.api'
import { sleep } from '@/models/common/throttle'
import { confirm, toast } from '@/platform/dialogs'
import { choosePlace, devicePosition } from '@/platform/location'
import { requestPayment } from '@/platform/payment'
import { askPermission, explainPermission } from '@/platform/permissions'
import { askForNotifications } from '@/platform/push'
import { androidVersion } from '@/platform/runtime'
import { shareToWechat } from '@/platform/sharing'
import { store } from '@/store'
import { requestPermissions } from '@/store/permissions'
import { chooseMap } from '@/utils/device/location'
import { currentRoute, replacePage } from '@/utils/navigation'
import { alipay, payWeixin, startPayment, wechatPay } from '@/utils/order/payment'

await vi.hoisted(() => import('../fakeUni'))
const here = vi.hoisted(() => ({ longitude: 106.71, latitude: 26.57 }))
vi.mock('@/config/http.api', () => ({ api: { payBook: vi.fn() } }))
vi.mock('@/platform/dialogs', () => ({ confirm: vi.fn(async () => false), toast: vi.fn(), withLoading: (_: string, work: () => unknown) => work() }))
vi.mock('@/platform/location', () => ({ hasPosition: true, devicePosition: vi.fn(async () => here), choosePlace: vi.fn() }))
vi.mock('@/platform/payment', () => ({ requestPayment: vi.fn(), outcomeOf: (payment: Promise<object>) => payment.catch(() => ({})) }))
vi.mock('@/platform/permissions', () => ({ askPermission: vi.fn(), explainPermission: vi.fn(() => () => {}) }))
vi.mock('@/platform/runtime', () => ({ onPhone: true, systemName: () => 'android', androidVersion: vi.fn() }))
vi.mock('@/utils/navigation', () => ({ replacePage: vi.fn(), currentRoute: vi.fn(() => 'pages/openMall/openMall') }))

beforeEach(() => vi.clearAllMocks())

it('explains a permission until it is granted, and shows the way to the settings once it is denied for ever', async () => {
  const asked = []
  for (const answer of [0, -1, 1, 1, { code: 5, message: 'broken' }] as const) {
    vi.mocked(askPermission).mockResolvedValue(answer)
    vi.clearAllMocks()
    expect(await requestPermissions('CAMERA')).toBe(answer)
    asked.push([store.CAMERA, vi.mocked(explainPermission).mock.calls.length, vi.mocked(confirm).mock.calls.length])
  }
  expect(asked).toEqual([[false, 1, 0], [false, 1, 1], [true, 1, 0], [true, 0, 0], [false, 0, 1]])
})

it('asks once whether notifications may be shown, where Android wants to know', async () => {
  for (const version of [12, 13, 14]) {
    vi.mocked(androidVersion).mockReturnValue(version)
    await askForNotifications()
  }
  expect(vi.mocked(askPermission).mock.calls).toEqual([['POST_NOTIFICATIONS']])
})

it('the map opens with or without a position; only a cancelling says nothing', async () => {
  const place = { name: '人民广场', address: '中山路', longitude: 106.72, latitude: 26.56 }
  vi.mocked(choosePlace).mockResolvedValue(place)
  expect(await chooseMap()).toEqual(place)
  vi.mocked(devicePosition).mockRejectedValue({ errMsg: 'getLocation:fail no provider' })
  expect(await chooseMap()).toEqual(place)
  expect(vi.mocked(choosePlace).mock.calls).toEqual([[here], [undefined]])

  vi.mocked(choosePlace).mockRejectedValue({ errMsg: 'chooseLocation:fail cancel' })
  expect(await chooseMap()).toBeUndefined()
  expect(toast).not.toHaveBeenCalled()
  vi.mocked(choosePlace).mockRejectedValue({ errMsg: 'chooseLocation:fail no map' })
  expect(await chooseMap()).toBeUndefined()
  expect(toast).toHaveBeenCalledOnce()

  vi.mocked(choosePlace).mockClear()
  vi.mocked(currentRoute).mockReturnValueOnce('pages/shopCenter/applyShop')
  expect(await chooseMap()).toBeUndefined()
  expect(choosePlace).not.toHaveBeenCalled()
})

it('a payment ends on the wait page whatever came of it, and stays when the backend refuses it', async () => {
  vi.mocked(api.payBook).mockResolvedValue({ prepayId: 'order=1&sign=2' } as PaymentParameters)
  vi.mocked(requestPayment).mockRejectedValue({ errMsg: 'requestPayment:fail cancel' })
  expect(await alipay('B1', 250)).toBe(true)
  expect(requestPayment).toHaveBeenCalledWith({ provider: 'alipay', orderInfo: 'order=1&sign=2' })
  expect(replacePage).toHaveBeenCalledWith('/pages/cartPack/waitPay', { payType: 2, bookCode: 'B1', bookPrice: 250 })

  vi.mocked(api.payBook).mockRejectedValue(new CallError({ data: { code: 500 } }))
  expect(await wechatPay('B1', 250)).toBe(false)
  expect(replacePage).toHaveBeenCalledOnce()
})

it('a payment that another one has overtaken, on whichever page, opens nothing', async () => {
  const parameters = { prepayId: 'x', timestamp: 1 } as PaymentParameters
  let answer!: (parameters: PaymentParameters) => void
  vi.mocked(api.payBook).mockReturnValueOnce(new Promise(resolve => answer = resolve)).mockResolvedValue(parameters)
  const first = alipay('B2', 250)
  const second = alipay('B2', 250)
  answer(parameters)
  expect(await Promise.all([first, second])).toEqual([false, true])
  expect(requestPayment).toHaveBeenCalledOnce()
})

it('asks before it pays again what has got no answer, however the other payments end', async () => {
  vi.mocked(confirm).mockResolvedValue(true)
  const answers: ((outcome: any) => void)[] = []
  const cancelled = {}
  const paid = { paid: true }
  const steps: { pay: string | string[], asks: boolean, then?: [payment: number, outcome: object] }[] = [
    { pay: 'recharge', asks: false },
    { pay: 'points', asks: false },
    { pay: 'recharge', asks: true, then: [2, cancelled] },
    { pay: 'recharge', asks: true, then: [0, cancelled] },
    { pay: 'recharge', asks: true, then: [4, paid] },
    { pay: 'recharge', asks: false, then: [5, cancelled] },
    { pay: 'recharge', asks: false },
    { pay: ['bill 1', 'bill 2'], asks: false },
    { pay: ['bill 3'], asks: false, then: [8, paid] },
    { pay: ['bill 2', 'bill 3'], asks: true, then: [9, paid] },
    { pay: ['bill 2'], asks: false, then: [10, paid] },
    { pay: ['bill 1'], asks: true },
  ]
  for (const [n, { pay, asks, then }] of steps.entries()) {
    vi.mocked(confirm).mockClear()
    startPayment({ subject: pay, repeatable: true, prepare: async () => true, open: () => new Promise(resolve => answers.push(resolve)) })
    await vi.waitFor(() => expect(answers).toHaveLength(n + 1))
    expect(vi.mocked(confirm).mock.calls.length, `payment ${n}`).toBe(Number(asks))
    if (then)
      answers[then[0]](then[1])
    await sleep(0)
  }
})

it('hands a prepared payment over with its time as text, and none without a time', async () => {
  const payment = { appid: 'a', nonceStr: 'n', packageVal: 'Sign=WXPay', partnerId: 'p', prepayId: 'x', sign: 's' }
  vi.mocked(requestPayment).mockResolvedValue({ errMsg: 'requestPayment:ok' })
  expect(await payWeixin({ ...payment, timestamp: 1700000000 })).toEqual({ errMsg: 'requestPayment:ok' })
  expect(vi.mocked(requestPayment).mock.lastCall![0].orderInfo).toMatchObject({ timestamp: '1700000000', partnerid: 'p', package: 'Sign=WXPay' })
  await expect(payWeixin(payment as any)).rejects.toThrow()
  expect(requestPayment).toHaveBeenCalledOnce()
})

it('a card without a picture of its own has the logo; a failed sharing is told, a cancelled one is not', () => {
  const share = uni.share = vi.fn<(options: UniNamespace.ShareOptions) => void>()
  shareToWechat({ title: '土豆', imageUrl: '', path: '/pages/index/index' })
  const { imageUrl, fail } = share.mock.lastCall![0]
  expect(imageUrl).toMatch(/\.png$/)
  fail!({ errMsg: 'share:fail cancel' })
  expect(toast).not.toHaveBeenCalled()
  fail!({ errMsg: 'share:fail not installed' })
  expect(toast).toHaveBeenCalledOnce()
})
