import type { Demo } from '../../../demo'
import type { ChatPiece, ChatPush } from '@/models/chat/wire/contract'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { config } from '@/config'
import { $storeAccess, store } from '@/store'
import { close, connect, getChatClient, onPushMessage, onStateChange, stop as stopAnswer } from '@/utils/chatStream'
import { setTransportType } from '@/utils/chatStream/transportType'
import { stop } from '@/utils/im/connections'
import { startDemo } from '../../../demo'
import { startSession } from '../../../demo/areas/account/world'
import { BREAKDOWN, BUSY } from '../../../demo/areas/chat/streaming'
import { agentOf } from '../../../demo/areas/chat/world'

await vi.hoisted(() => import('./network'))
vi.mock('@/utils/im/notifySound', () => ({ playMsgNotifySound: vi.fn() }))

const ANSWER = '黄心土豆🥔每斤 2.5 元，\n\n明天上午送达。'.repeat(4)
const PATIENT = { timeout: 15_000, interval: 5 }
let demo: Demo

beforeEach(async () => {
  demo = await startDemo()
  Object.assign(config, { host: demo.url, sockHost: `${demo.url}/starter`, chatWsUrl: `${demo.url.replace('http', 'ws')}/ws/chat` })
  Object.assign(agentOf(demo.world), { script: ANSWER, pace: { first: 0, next: 3 } })
  const [user] = demo.world.users
  $storeAccess('userInfo', user.info)
  $storeAccess('tokenData', startSession(demo.world, user))
})

afterEach(() => {
  stop()
  demo.stop()
})

function ask(content = '土豆', onPiece?: () => void) {
  const pieces: ChatPiece[] = []
  const callbacks = { onComplete: vi.fn(), onError: vi.fn() }
  const onMessage = (piece: ChatPiece) => pieces.push(piece) === 1 && onPiece?.()
  const result = getChatClient().sendMessage({ content, conversationId: 'c1', token: store.tokenData!.token, enableThinking: content === '想想', onMessage, ...callbacks })
  const text = (kind = 'content') => pieces.filter(({ type }) => type === kind).map(piece => piece.content).join('')
  return { result, pieces, text, ...callbacks }
}

describe.each([
  { type: 'sse', refusal: 'HTTP 500', loss: '网络请求失败' },
  { type: 'ws', refusal: BUSY, loss: 'WebSocket 连接已关闭' },
  { type: 'im', refusal: BUSY, loss: undefined },
] as const)('over $type', { timeout: 30_000 }, ({ type, refusal, loss }) => {
  let pushes: ChatPush[]

  beforeEach(() => {
    setTransportType(type)
    pushes = []
    return onPushMessage(push => pushes.push(push))
  })

  it('pieces that are cut anywhere add up to the answer, which ends once', async () => {
    const first = ask('想想')
    await first.result
    await ask().result
    expect(first.text()).toBe(ANSWER)
    // The desk's messages don't carry the wish for reasoning.
    expect(first.text('reasoning').includes('想想')).toBe(type !== 'im')
    expect(first.pieces.length).toBeGreaterThan(20)
    expect(first.onComplete).toHaveBeenCalledOnce()
    expect(pushes).toEqual([])
  })

  it('an error of the service is no answer', async () => {
    demo.trouble({ name: 'sendMessage', status: 500, body: { desc: BUSY } })
    const { result, pieces, onError, onComplete } = ask(BREAKDOWN)
    await expect(result).rejects.toThrow(refusal)
    expect([pieces.length, onError.mock.calls.length, onComplete.mock.calls.length]).toEqual([0, 1, 0])
  })

  it(loss ? 'a lost connection fails the request; the next one is answered' : 'after a lost connection the rest of the answer comes', async () => {
    const cut = ask('土豆', demo.dropConnections)
    if (loss)
      await expect(cut.result).rejects.toThrow(loss)
    const whole = loss ? ask() : cut
    await whole.result
    expect(whole.text()).toBe(ANSWER)
  })

  it('a stopped request hears nothing more, and nothing of its answer reaches the next', async () => {
    const stopped = ask('土豆', close)
    await vi.waitFor(() => expect(stopped.pieces).toHaveLength(1), PATIENT)
    agentOf(demo.world).script = '另一个回答。'.repeat(40)
    const next = ask()
    await next.result
    expect(next.text()).toBe('另一个回答。'.repeat(40))
    expect([stopped.pieces.length, stopped.onError.mock.calls.length, stopped.onComplete.mock.calls.length]).toEqual([1, 0, 0])
    expect(pushes).toEqual([])
  })

  it('a question that is stopped before its answer takes nothing from the next one\'s', async () => {
    const agent = agentOf(demo.world)
    agent.pace.first = 200
    ask()
    await vi.waitFor(() => expect(agent.talks[0].conversationId).toBe('c1'), PATIENT)
    stopAnswer()
    agent.script = '另一个回答。'
    const next = ask()
    await next.result
    expect(next.text()).toBe('另一个回答。')
  })
})

it('state listeners outlive a switch of the transport', async () => {
  setTransportType('sse')
  const states: string[] = []
  const unsubscribe = onStateChange((state, previous) => states.push(`${previous}>${state}`))
  await connect({})
  setTransportType('ws')
  await connect({})
  unsubscribe()
  expect(states).toEqual(['idle>idle', 'idle>connecting', 'connecting>connected'])
})
