import type { ChatPush } from '@/models/chat/wire/contract'
import type { ImMessage } from '@/models/chat/wire/imMessage'
import type { KitEvents } from '@/platform/im/kit'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { ImType } from '@/models/chat/wire/imMessage'
import { sleep } from '@/models/common/throttle'
import { $storeAccess, store } from '@/store'
import { IMChatClient } from '@/utils/chatStream/imChatClient'
import { disConnectIm } from '@/utils/im'
import { destroyGlobalIM, getImReady, initGlobalIM } from '@/utils/im/imGlobal'
import { playMsgNotifySound } from '@/utils/im/notifySound'
import { sendAudio, sendImage } from '@/utils/im/sending'
import { timUtil } from '@/utils/im/timUtil'

await vi.hoisted(() => import('../fakeUni'))
const service = vi.hoisted(() => ({ events: {} as KitEvents, user: '', login: vi.fn(), send: vi.fn() }))

vi.mock('@/utils/im/notifySound', () => ({ playMsgNotifySound: vi.fn() }))
vi.mock('@/platform/im', () => ({
  loadKit: async () => (_: number, events: KitEvents) => Object.assign(service, { events, logout, updateProfile: refuse, unreadCount: () => 3, serverTime: () => Date.now() }),
}))

/** The SDK throws at once, and returns no failed promise. */
function refuse(): never {
  throw new Error('not logged in')
}

async function enter(user: string) {
  await sleep(100)
  // Whoever is logged in stays so until the log-out, even if another user logs in.
  service.user ||= user
}

function logout() {
  service.user ||= refuse()
  return sleep(100).then(() => void (service.user = ''))
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)
const sent = () => service.send.mock.calls.map(([message]) => message).filter(({ data }) => !data?.includes('"src":"7"'))

function fromDesk(type: string, payload: ImMessage['payload'], more: Partial<ImMessage> = {}): ImMessage {
  return { ID: 'm1', type, payload, conversationType: 'C2C', from: '@customer_service_account', to: 'U1', flow: 'in', ...more }
}

const stream = (ID: string, markdown: string, isStreamEnded = false) => fromDesk(ImType.Stream, { markdown, isStreamEnded }, { ID })
const vchat = (kind: string, content: string) => fromDesk(ImType.Custom, { data: JSON.stringify({ vchat: 1, kind, content }) })

beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetAllMocks()
  service.login.mockImplementation(enter)
  let signatures = 0
  Object.assign(uni, {
    request: ({ data, success }: any) => setTimeout(success, 100, { statusCode: 200, data: { code: 200, data: { userId: data.userId, sig: `sig${++signatures}`, sdkAppId: 1 } } }),
    downloadFile: async () => ({ statusCode: 404 }),
  })
  $storeAccess('userInfo', { userCode: 'U1' })
  $storeAccess('tokenData', { token: 'secret' })
  Promise.all([initGlobalIM(), initGlobalIM()])
  await pass(500)
  expect(service.login.mock.calls).toEqual([['U1', 'sig1']])
  service.login.mockClear()
})

afterEach(async () => {
  destroyGlobalIM()
  await pass(500)
  vi.useRealTimers()
})

it('reconnects after 1, 2, 4, 8, 16, 30, 30 s on one timer, and after a success from 1 s again', async () => {
  const times = [Date.now()]
  service.login.mockImplementation(async () => times.push(Date.now()) <= 7 && Promise.reject(new Error('down')))
  service.events.onLost()
  service.events.onLost()
  await pass(92_000)
  expect(times.slice(1).map((time, n) => (time - times[n]) / 1000)).toEqual([1, 2, 4, 8, 16, 30, 30])
  service.events.onLost()
  await pass(1400)
  expect(getImReady()).toBe(true)
})

it('a question waits for a lost connection, but not for ever', async () => {
  let reconnect = () => {}
  service.login.mockImplementation(() => new Promise<void>(resolve => reconnect = resolve))
  const client = new IMChatClient()
  service.events.onLost()
  const failed = client.sendMessage({ content: '在吗' }).catch(error => error.message)
  await pass(30_000)
  expect(await failed).toContain('IM 未就绪')
  client.sendMessage({ content: '还在吗' })
  await pass(20_000)
  reconnect()
  await pass(500)
  expect(sent()).toEqual([{ kind: 'text', text: '还在吗' }])
})

it.each([
  ['multipleDevice', []],
  ['REST_API_Kick', []],
  ['userSigExpired', ['sig2']],
  ['other', ['sig1']],
])('after the kick "%s" it logs in with %j', async (type, signatures) => {
  // The SDK also reports the lost connection.
  service.events.onLost()
  service.events.onKicked(type)
  await pass(120_000)
  expect(service.login.mock.calls.map(([, signature]) => signature)).toEqual(signatures)
})

it.each([['waits for its signature', 50], ['waits for the service', 250], ['is done', 900]])('a log-in that %s gives way to the next user\'s', async (_, moment) => {
  destroyGlobalIM()
  const dropped = initGlobalIM()
  await pass(moment)
  $storeAccess('userInfo', { userCode: 'U2' })
  const wanted = initGlobalIM()
  await pass(1000)
  expect([await dropped, await wanted, service.user, timUtil.userID, store.imUnreadCount]).toEqual([moment === 900, true, 'U2', 'U2', 3])
  await disConnectIm()
  expect(store.imUnreadCount).toBe(0)
})

it('hears only the peer, and rings once for a batch and never for an update', async () => {
  const client = new IMChatClient()
  const heard: string[] = []
  client.onPushMessage(({ content }) => heard.push(content))
  await client.connect()
  const strangers = [{ from: 'U9' }, { to: 'U9' }, { flow: 'out' }, { conversationType: 'GROUP' }] as const
  service.events.onReceived(strangers.map(more => fromDesk(ImType.Text, { text: '不算' }, more)))
  service.events.onReceived([fromDesk(ImType.Text, { text: '一' }), fromDesk(ImType.Custom, { data: '{"customerServicePlugin":0,"src":31,"chunks":["二"]}' })])
  service.events.onModified([fromDesk(ImType.Stream, { markdown: '三' }, { ID: 'm2' }), fromDesk(ImType.Text, { text: '不算' }), fromDesk(ImType.Custom, { data: '{"customerServicePlugin":0,"src":30,"content":"不算"}' })])
  service.events.onModified([fromDesk(ImType.Custom, { data: '{"customerServicePlugin":0,"src":31,"chunks":["二","加一"]}' })])
  expect(heard).toEqual(['一', '二', '三', '二加一'])
  expect(playMsgNotifySound).toHaveBeenCalledOnce()
})

it('only a web address goes as a text when its file can\'t be sent', async () => {
  await sendImage('https://pic.example/a.jpg')
  expect(sent()).toEqual([{ kind: 'text', text: '[图片] https://pic.example/a.jpg' }])
  service.send.mockRejectedValueOnce(new Error('上传失败'))
  await expect(sendAudio('_doc/a.mp3', 2.9)).rejects.toThrow('上传失败')
  expect(sent().slice(1)).toEqual([{ kind: 'audio', path: '_doc/a.mp3', milliseconds: 2000, size: 12288 }])
})

it('a recording and its text both reach the desk, without the token; a picture that comes meanwhile is pushed', async () => {
  const client = new IMChatClient()
  const onPush = vi.fn()
  client.onPushMessage(onPush)
  const result = client.sendMessage({ content: '听听', token: 'secret', conversationId: 'c1', audio: { url: '_doc/a.mp3', duration: 2, fileSize: 9 } })
  await pass(0)
  expect(sent().map(({ kind }) => kind)).toEqual(['audio', 'text'])
  expect(service.send.mock.lastCall![1].cloudCustomData).not.toContain('secret')

  service.events.onReceived([fromDesk(ImType.Image, { imageInfoArray: [{ imageUrl: 'a.jpg' }] }), fromDesk(ImType.Custom, { data: '{"type":"cart","code":200}' })])
  expect(onPush.mock.calls).toMatchObject([[{ type: 'image', content: 'a.jpg' }]])
  expect(await result).toMatchObject({ content: '{"type":"cart","code":200}', conversationId: 'c1' })
})

it.each([
  ['choices', 15, 1],
  ['a form', 21, 1],
  ['a question whether to hand over', 45, 1],
  ['a refusal of too many questions', 36, 1],
  ['its thinking', 35, 0],
  ['its typing', 12, 0],
  ['a tip', 37, 0],
  ['a status', 25, 0],
])('%s (%i) of the desk ends the wait %i times', async (_, src, times) => {
  const onComplete = vi.fn()
  new IMChatClient().sendMessage({ content: '土豆', conversationId: 'c1', onComplete })
  await pass(0)
  service.events.onReceived([fromDesk(ImType.Custom, { data: JSON.stringify({ customerServicePlugin: 0, src, content: {} }) })])
  expect(onComplete).toHaveBeenCalledTimes(times)
})

it('what was said before the question is no answer to it, however late it comes', async () => {
  const client = new IMChatClient()
  const onPush = vi.fn()
  client.onPushMessage(onPush)
  const result = client.sendMessage({ content: '土豆', conversationId: 'c1' })
  await pass(30_000)
  const now = Date.now() / 1000
  service.events.onReceived([fromDesk(ImType.Text, { text: '旧' }, { time: now - 60 }), fromDesk(ImType.Text, { text: '有' }, { time: now - 25 })])
  expect(onPush.mock.calls).toMatchObject([[{ content: '旧', isLate: true }]])
  expect(await result).toMatchObject({ content: '有' })
})

it('who stops questions in a row sees none of the answers, in whatever pieces, but hears a human agent; nothing acts by itself any more', async () => {
  const client = new IMChatClient()
  const heard: ChatPush[] = []
  client.onPushMessage(push => heard.push(push))
  const text = (words: string, cloudCustomData?: string) => fromDesk(ImType.Text, { text: words }, { cloudCustomData })
  const answers = [
    [vchat('chunk', '土'), vchat('chunk', '豆'), vchat('end', '土豆')],
    // The stream was cut.
    [stream('s1', '鸡'), vchat('end', '鸡蛋')],
    [text('大米')],
  ]
  for (const _ of answers) {
    client.sendMessage({ content: '有什么', conversationId: 'c1' })
    await pass(0)
    client.stop()
  }
  service.events.onReceived([text('我是客服', '{"role":"seat"}'), ...answers.flat(), text('请付款')])
  expect(heard).toMatchObject([{ content: '我是客服' }, { content: '请付款', isLate: true }])
})

describe.each(['stop', 'leave'] as const)('after a %s before the answer', (way) => {
  async function askAnew() {
    const client = new IMChatClient()
    const [heard, pieces] = [[] as ChatPush[], [] as string[]]
    const ask = (content: string) => client.sendMessage({ content, conversationId: 'c1', onMessage: piece => pieces.push(piece.content) })
    client.onPushMessage(push => heard.push(push))
    ask('去支付')
    await pass(0)
    client[way]()
    const result = ask('鸡蛋多少钱')
    await pass(0)
    return { heard, pieces, result, ask }
  }

  it('the next question gets its own answer; the former one\'s is shown beside it, and neither acts by itself, but the one after them does', async () => {
    const { heard, pieces, result, ask } = await askAnew()
    service.events.onReceived([stream('s1', '请付')])
    service.events.onReceived([stream('s2', '四十')])
    service.events.onModified([stream('s1', '请付款', true)])
    service.events.onReceived([vchat('end', '请付款')])
    service.events.onModified([stream('s2', '四十二元', true)])
    service.events.onReceived([vchat('end', '四十二元')])
    expect([pieces, await result]).toMatchObject([['四十', '二元'], { content: '四十二元', isLate: true }])
    // One more part of the former answer.
    service.events.onReceived([fromDesk(ImType.Text, { text: '付款码' })])
    expect(heard).toMatchObject([{ content: '请付', isLate: true, answersFormer: true }, { content: '请付款', isLate: true }, { content: '付款码', isLate: true }])
    const next = ask('去支付')
    await pass(0)
    service.events.onReceived([stream('s3', '请付款', true)])
    expect(await next).toMatchObject({ content: '请付款', isLate: false })
  })

  it('the rest of an answer that was cut isn\'t taken for the next question\'s', async () => {
    const { heard, result } = await askAnew()
    service.events.onReceived([stream('s1', '请付'), vchat('end', '请付款'), vchat('end', '四十二元')])
    expect([heard, await result]).toMatchObject([[{ content: '请付' }, { content: '请付款', isLate: true }], { content: '四十二元' }])
  })

  it('the next question doesn\'t wait for ever when the former one is never answered', async () => {
    const { heard, pieces, result, ask } = await askAnew()
    service.events.onReceived([stream('s2', '四十二元', true)])
    await pass(8000)
    expect([heard, pieces, await result]).toMatchObject([[{ content: '四十二元', answersFormer: true }], [], { content: '' }])
    const next = ask('土豆多少钱')
    await pass(0)
    service.events.onReceived([stream('s3', '三元', true)])
    expect(await next).toMatchObject({ content: '三元' })
  })
})

it.each(['serve already', 'take over'])('after a stop, when people of the desk %s, their words and the late answer are shown, and neither acts by itself; the next answer does', async (way) => {
  const client = new IMChatClient()
  const heard: ChatPush[] = []
  client.onPushMessage(push => heard.push(push))
  client.sendMessage({ content: '去支付', conversationId: 'c1' })
  await pass(0)
  client.stop()
  client.sendMessage({ content: '转人工', conversationId: 'c1', noStreamWait: way === 'serve already' })
  await pass(0)
  if (way === 'take over')
    client.close()
  service.events.onReceived(['您好', '请付款'].map(text => fromDesk(ImType.Text, { text })))
  expect(heard).toMatchObject(['您好', '请付款'].map(content => ({ content, isLate: true, answersFormer: true })))
  const next = client.sendMessage({ content: '去支付', conversationId: 'c1' })
  await pass(0)
  service.events.onReceived([stream('s2', '请付款', true)])
  expect(await next).toMatchObject({ isLate: false })
})

it('after a stop, a new conversation gets only its own answer, which acts by itself', async () => {
  const client = new IMChatClient()
  const onPush = vi.fn()
  client.onPushMessage(onPush)
  const ask = (conversationId: string) => client.sendMessage({ content: '去支付', conversationId })
  const answer = (conversationId: string) => fromDesk(ImType.Text, { text: '请付款' }, { cloudCustomData: JSON.stringify({ conversationId }) })
  ask('c1')
  await pass(0)
  client.stop()
  const result = ask('c2')
  await pass(0)
  service.events.onReceived([answer('c1'), answer('c2')])
  expect(await result).toMatchObject({ content: '请付款', conversationId: 'c2', isLate: false })
  expect(onPush).not.toHaveBeenCalled()
})

it.each([
  ['a text', ImType.Text, { text: '四十二元' }, '四十二元'],
  ['a card', ImType.Custom, { data: '{"type":"cart","code":200}' }, '{"type":"cart","code":200}'],
])('%s answers the question that was asked while the former answer still streamed', async (_, type, payload, content) => {
  const client = new IMChatClient()
  client.sendMessage({ content: '土豆', conversationId: 'c1' }).catch(() => {})
  await pass(0)
  service.events.onReceived([fromDesk(ImType.Stream, { markdown: '土豆' })])
  const result = client.sendMessage({ content: '鸡蛋多少钱', conversationId: 'c1' })
  await pass(0)
  service.events.onReceived([fromDesk(type, payload, { ID: 'm2' })])
  expect(await result).toMatchObject({ content, isLate: false })
})
