import type { Reply } from '@/config/callError'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CallError, failedCall } from '@/config/callError'
import '../fakeUni'

interface Sent { url: string, method: string, data: any, header: Record<string, string> }

const sent: Sent[] = []
/** The answers to the next calls; the last one is repeated. */
let replies: Reply[] = []
/** What the user answers to a dialog, after half a second. */
let agrees = false

Object.assign(uni, {
  getSystemInfoSync: () => ({ osName: 'android' }),
  addInterceptor() {},
  getNetworkType: ({ success }: any) => success({ networkType: 'wifi' }),
  showModal: vi.fn(({ complete }: any) => setTimeout(() => complete({ confirm: agrees }), 500)),
  request: ({ url, method, data, header, success }: any) => {
    sent.push({ url, method, data, header })
    success(replies.length > 1 ? replies.shift() : replies[0])
  },
})

const { api } = await import('@/config/http.api')
const { config } = await import('@/config')
const { cartDoubts, doubts } = await import('@/config/doubts')
const { install } = await import('@/config/http.interceptor')
const { $storeAccess, store } = await import('@/store')
const { checkPuhuoUser } = await import('@/utils/account/consignment')
const { forgetUser, switchSession } = await import('@/utils/account/session')
const { getUserInfo } = await import('@/utils/account/user')
const { getShopCount } = await import('@/utils/cart/cart')

const app = { tokenRenew: vi.fn(async () => 'new'), redirectToLogin: vi.fn(), offerLogin: vi.fn(), logData: vi.fn() }
config.host = 'http://backend'
config.channelId = '88'
install(app)

const ok = (data?: unknown): Reply => ({ statusCode: 200, data: { code: 0, data } })
const business = (code: number, desc?: string): Reply => ({ statusCode: 200, data: { code, desc } })

beforeEach(() => {
  vi.useFakeTimers({ now: Date.now() + 60_000 })
  sent.length = 0
  vi.clearAllMocks()
  $storeAccess('tokenData', { token: 'old' })
  $storeAccess('chooseRole', { code: 2, id: 'S1', name: '一号店' })
  $storeAccess('$appVersion', 'J1(2)')
})

it.each([
  ['a POST carries the standard fields behind its path', () => api.addCart({ amount: 1, join: 7 }), 'POST', '/dorvshop/shopping_cart/addCart/7?switchXENoRest=1&appVersion=J1(2)', { amount: 1 }],
  ['a GET among its fields', () => api.getBdTel({ joint: 'S/1' }), 'GET', '/dorvbiz/restaurant/getBdTel/S%2F1', { joint: 'S/1', switchXENoRest: 1, appVersion: 'J1(2)' }],
  ['a segment of letters is dropped', () => api.loginOut({ join: 'x' }), 'GET', '/account/login/out', { switchXENoRest: 1, appVersion: 'J1(2)' }],
  ['0 is a segment for join, not for joint', () => api.depositTakeoverDelete({ join: 0, joint: 0 }), 'DELETE', '/dorvshop/depositTakeover/info/0', { joint: 0, switchXENoRest: 1, appVersion: 'J1(2)' }],
  ['a bare list stays one', () => api.delCartByIds([1, 2]), 'POST', '/dorvshop/shopping_cart/delByIds?switchXENoRest=1&appVersion=J1(2)', [1, 2]],
  ['the later of two tables wins', () => api.product_type(), 'POST', '/dorvshop/product_type/findList?switchXENoRest=1&appVersion=J1(2)', {}],
])('address and fields: %s', async (_, call, method, path, data) => {
  replies = [ok(1)]
  await call()
  expect(sent).toMatchObject([{ method, url: `http://backend${path}`, header: { 'platform': 'android', 'X-Access-Token': 'old', 'channelId': '88' } }])
  expect(sent[0].data).toEqual(data)
})

it('leaves the channel out for the personal role, but for the list of shops', async () => {
  $storeAccess('chooseRole', { code: 3, id: '', name: '个人用户' })
  replies = [ok(1)]
  await api.personInfo()
  await api.getUserRestaurantList()
  expect(sent.map(({ header }) => header.channelId)).toEqual([undefined, '88'])
})

it.each<[string, Reply, { result?: unknown, toast?: string, modal?: string }]>([
  ['payload', ok([1]), { result: [1] }],
  ['no payload', { statusCode: 200, data: { code: 0 } }, { result: undefined }],
  ['the whole body', { statusCode: 200, data: { code: 200, rows: 3 } }, { result: { code: 200, rows: 3 } }],
  ['an empty payload fails silently', ok(null), {}],
  ['a refusal says why', business(500, '库存不足'), { toast: '库存不足' }],
  ['a refusal without a reason', business(500), { toast: '亲，系统异常，请稍后再试' }],
  ['no JSON', { statusCode: 200, data: '<html>' }, { toast: '亲，系统异常，请稍后再试' }],
  ['an error status fails whatever its body says', { statusCode: 500, data: { code: 0, data: 1 } }, { modal: '亲，系统异常，请稍后再试' }],
  ['an unknown address', { statusCode: 404, data: { path: '/x' } }, { modal: '亲，地址("/x")找不到了，请稍后再试！' }],
  ['the service is down', { statusCode: 503 }, { modal: '亲，程序服务异常，请稍后再试' }],
  ['no reply', { errMsg: 'request:fail timeout' }, { modal: '亲，网络连接超时，请稍候重试!' }],
])('reply: %s', async (_, reply, { toast, modal, ...expected }) => {
  replies = [reply]
  const outcome = await api.personInfo().then(result => ({ result }), failure => failedCall(failure).reply)
  expect(outcome).toEqual('result' in expected ? expected : reply)
  await vi.advanceTimersByTimeAsync(0)
  expect(vi.mocked(uni.showToast).mock.calls.map(([options]) => options?.title)).toEqual(toast ? [toast] : [])
  expect(vi.mocked(uni.showModal).mock.calls.map(([options]) => options?.content)).toEqual(modal ? [modal] : [])

  vi.clearAllMocks()
  await vi.advanceTimersByTimeAsync(3000)
  await api.personInfo({ noTip: true }).catch(() => {})
  expect(uni.showToast).not.toBeCalled()
  expect(uni.showModal).not.toBeCalled()
})

it.each([[true, ['库存不足']], [false, []]])('tells the failure of an early call once its answer is wanted: %s', async (isWanted, told) => {
  replies = [business(500, '库存不足')]
  let settle!: (wanted: boolean) => void
  const answer = api.addCart({ amount: 1, wanted: new Promise<boolean>(resolve => settle = resolve) })
  await vi.advanceTimersByTimeAsync(3000)
  expect(sent[0].data).toEqual({ amount: 1 })
  expect(uni.showToast).not.toBeCalled()
  settle(isWanted)
  await expect(answer).rejects.toThrow(CallError)
  expect(vi.mocked(uni.showToast).mock.calls.map(([options]) => options?.title)).toEqual(told)
})

it('drops further dialogs for a while instead of queueing them', async () => {
  replies = [{ statusCode: 404, data: {} }]
  const fail = () => api.personInfo().catch(() => {})
  await fail()
  await vi.advanceTimersByTimeAsync(1000)
  await fail()
  expect(uni.showModal).toBeCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1500)
  await fail()
  expect(uni.showModal).toBeCalledTimes(2)
})

describe('a write that must not be made twice', () => {
  const LOST: Reply = { errMsg: 'request:fail timeout' }
  const dialogs = () => vi.mocked(uni.showModal).mock.calls.map(([options]) => options?.content?.slice(0, 4))

  /** Sends a gift of points, and lets the user answer. */
  async function give(...answers: Reply[]) {
    replies = answers
    const outcomes = Promise.allSettled(answers.map(() => api.transferPoints()))
    await vi.advanceTimersByTimeAsync(2000)
    return (await outcomes).map(({ status }) => status)
  }

  beforeEach(() => forgetUser())

  it('is sent again after a lost answer only if the user wants it, until an answer arrives', async () => {
    await give(LOST)
    agrees = false
    expect(await give(ok({}))).toEqual(['rejected'])
    expect([sent.length, dialogs()]).toEqual([1, ['网络异常', '上次操作']])
    agrees = true
    await give(LOST)
    await give(business(500))
    expect(await give(ok({}))).toEqual(['fulfilled'])
    expect([sent.length, dialogs().slice(2)]).toEqual([4, ['上次操作', '网络异常', '上次操作']])
  })

  it('is told and asked about once when several are sent together', async () => {
    agrees = true
    await give(LOST, ok({}), LOST)
    expect(await give(ok({}), ok({}))).toEqual(['fulfilled', 'fulfilled'])
    expect(dialogs()).toEqual(['网络异常', '上次操作'])
  })

  it.each([
    ['a late answer has what is shown read again', 'transferPoints', ok({}), [1, 0]],
    ['one about the cart has the cart alone', 'addCart', ok(1), [0, 1]],
    ['a lost one has everything, whatever it was about', 'addCart', LOST, [1, 0]],
  ] as const)('when the user has left the page, %s', async (_, name, reply, [all, cart]) => {
    const before = [doubts.value, cartDoubts.value]
    replies = [reply]
    const answer = api[name]().catch(() => {})
    vi.stubGlobal('getCurrentPages', () => [{}])
    await vi.advanceTimersByTimeAsync(2000)
    await answer
    vi.stubGlobal('getCurrentPages', () => [])
    expect([doubts.value, cartDoubts.value]).toEqual([before[0] + all, before[1] + cart])
  })

  it('leaves the next user without a question', async () => {
    await give(LOST)
    forgetUser()
    await give(ok({}))
    expect(dialogs()).toEqual(['网络异常'])
  })
})

it('renews an expired session once and sends the call again with the new token', async () => {
  replies = [business(401), ok('done')]
  app.tokenRenew.mockImplementationOnce(async () => {
    $storeAccess('tokenData', { token: 'new' })
    return 'new'
  })
  expect(await api.addCart({ amount: 1 })).toBe('done')
  expect(sent.map(({ url, header }) => [url.split('?').length, header['X-Access-Token']])).toEqual([[2, 'old'], [2, 'new']])
  expect(uni.showToast).not.toBeCalled()
})

it.each([
  ['a body code: to the login page', business(401), 1],
  ['a status: stays', { statusCode: 401 }, 0],
])('a session that stays expired after its renewal, by %s', async (_, reply, redirects) => {
  replies = [reply]
  await expect(api.personInfo()).rejects.toMatchObject({ reply })
  expect(sent.length).toBe(2)
  expect(app.redirectToLogin).toBeCalledTimes(redirects)
  expect(app.offerLogin).not.toBeCalled()
  expect(uni.showToast).not.toBeCalled()
})

it.each<[string, Reply, () => Promise<unknown>, number]>([
  ['is over: the login is offered', { statusCode: 401 }, () => api.personInfo(), 1],
  ['is over, for a call that says nothing', { statusCode: 401 }, () => api.personInfo({ noTip: true }), 0],
  ['is over for the marketing service', { statusCode: 401 }, () => api.myFeedbackList(), 0],
  ['may be renewed when the network is back', { errMsg: 'request:fail' }, () => api.personInfo(), 0],
])('a session that can\'t be renewed %s', async (_, renewal, call, offers) => {
  replies = [business(401)]
  app.tokenRenew.mockRejectedValueOnce(new CallError(renewal))
  await expect(call()).rejects.toMatchObject({ reply: replies[0] })
  expect(sent.length).toBe(1)
  expect(app.offerLogin).toBeCalledTimes(offers)
  expect(app.redirectToLogin).not.toBeCalled()
})

it('holds calls that start during a renewal for two seconds', async () => {
  let finish = (_: string) => {}
  app.tokenRenew.mockReturnValueOnce(new Promise(resolve => finish = resolve))
  replies = [business(401), ok(1)]
  const first = api.personInfo()
  await vi.advanceTimersByTimeAsync(0)
  const held = api.loginOut()
  await vi.advanceTimersByTimeAsync(1999)
  expect(sent.length).toBe(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(sent.length).toBe(2)
  finish('new')
  await Promise.all([first, held])
  expect(sent.length).toBe(3)
})

it('gives up a renewal that hangs, so that the next calls can go out', async () => {
  app.tokenRenew.mockReturnValueOnce(new Promise(() => {}))
  replies = [business(401), ok(1)]
  const expired = api.transferPoints().catch(error => error)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await expired).toBeInstanceOf(CallError)
  expect(vi.mocked(uni.showModal).mock.calls.map(([options]) => options?.content)).toEqual(['亲，网络连接超时，请稍候重试!'])
  expect(await api.transferPoints()).toBe(1)
})

it('calls that expire together renew the session once, also when one hears of it late', async () => {
  app.tokenRenew.mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, 100))
    $storeAccess('tokenData', { token: 'new' })
    return 'new'
  })
  replies = [business(401), business(401), ok(1)]
  const both = Promise.all([api.personInfo(), api.loginOut()])
  await vi.advanceTimersByTimeAsync(100)
  expect(await both).toEqual([1, 1])
  expect(app.tokenRenew).toBeCalledTimes(1)

  const { request } = uni
  let answer = () => {}
  Object.assign(uni, { request: ({ success }: any) => answer = () => success(business(401)) })
  const late = api.personInfo()
  Object.assign(uni, { request })
  $storeAccess('tokenData', { token: 'newer' })
  answer()
  expect(await late).toBe(1)
  expect(app.tokenRenew).toBeCalledTimes(1)
})

it.each<[string, Reply]>([
  ['an answer', ok(7)],
  ['a refusal', business(500, '库存不足')],
  ['an expired session', business(401)],
])('%s that arrives after its user has left doesn\'t reach the next one', async (_, reply) => {
  replies = [reply]
  $storeAccess('userInfo', { id: 1 })
  const underWay = Promise.allSettled([getUserInfo(), switchSession('S2'), api.addCart(), getShopCount(), checkPuhuoUser()])
  forgetUser()
  $storeAccess('tokenData', { token: 'of the next user' })
  $storeAccess('userInfo', { id: 2 })
  const before = JSON.stringify(store.$state)

  expect((await underWay).slice(0, 3)).toEqual(Array.from({ length: 3 }, () => ({ status: 'rejected', reason: expect.any(CallError) })))
  expect(JSON.stringify(store.$state)).toBe(before)
  expect(sent.map(({ header }) => header['X-Access-Token'])).not.toContain('of the next user')
  expect(uni.showToast).not.toBeCalled()
})

it('a guest\'s call outlives a login', async () => {
  replies = [ok(7)]
  forgetUser()
  const underWay = api.hot_term()
  forgetUser()
  expect(await underWay).toBe(7)
})
