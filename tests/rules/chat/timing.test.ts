import type { SocketEvents } from '@/platform/socket'
import type { StreamEvents } from '@/platform/streamedPost'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { $storeAccess } from '@/store'
import { aiUtil } from '@/utils/chatStream/aiUtil'
import { SSEChatClient } from '@/utils/chatStream/sseChatClient'
import { WSChatClient } from '@/utils/chatStream/wsChatClient'

await vi.hoisted(() => import('../fakeUni'))
const { sockets, posts } = vi.hoisted(() => ({ sockets: [] as (SocketEvents & { url: string, at: number })[], posts: [] as StreamEvents[] }))

vi.mock('@/platform/socket', () => ({
  openSocket: (url: string, events: SocketEvents) => sockets.push({ ...events, url, at: Date.now() }) && { send: async () => {}, close: () => {} },
}))
vi.mock('@/platform/streamedPost', () => ({ streamedPost: (...args: unknown[]) => posts.unshift(args[3] as StreamEvents) && (() => {}) }))

beforeEach(() => {
  vi.useFakeTimers()
  sockets.length = 0
})
afterEach(() => vi.useRealTimers())

describe('the streamed request', () => {
  it('fails when nothing comes for 30 s', async () => {
    const failed = expect(new SSEChatClient().sendMessage({})).rejects.toThrow('请求超时')
    vi.advanceTimersByTime(30_000)
    await failed
  })

  it('is not cut while it arrives, and ends 30 s after the last arrival', () => {
    const onComplete = vi.fn()
    new SSEChatClient().sendMessage({ onComplete })
    for (let n = 0; n < 5; n++) {
      posts[0].onText('data: {"content":"好"}\n\n', 200)
      vi.advanceTimersByTime(29_999)
    }
    expect(onComplete).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1)
    expect(onComplete).toHaveBeenCalledOnce()
  })

  it.each([
    ['transport', 'event: reasoning\n\ndata: {"reasoning_content":"想"}\n\ndata: oops\n\ndata: {"choices":[{"delta":\ndata: {"content":"好"}}]}\n\n', ['reasoning 想', 'content 好']],
    ['transport', 'data: {"finish_reason":"stop"}\n\ndata: {"content":"迟"}\n\n', []],
    ['transport', '{"code":500}', ['content {"code":500}']],
    ['module', 'data: :connected\n\nevent: message\ndata: 你好\n\ndata: 不算\n\ndata: {"content":"一"}\ndata: {"content":"二"}', ['content 你好', 'content 二']],
    ['module', 'data: {"choices":[{"delta":{"reasoning_content":"想","content":"好"}}]}\n\n', ['reasoning 想', 'content 好']],
  ])('the %s reads %j, arriving character by character', async (reader, text, expected) => {
    const pieces: string[] = []
    const result = (reader === 'module' ? aiUtil : new SSEChatClient()).sendMessage({ onMessage: ({ type, content }) => pieces.push(`${type} ${content}`) })
    Array.from(text).forEach(char => posts[0].onText(char, 200))
    posts[0].onEnd({ status: 200, statusText: 'OK', text })
    await result
    expect(pieces).toEqual(expected)
  })

  it('a call that has no address fails by its name', () => expect(aiUtil.getModelList()).rejects.toThrow('modelList'))
})

describe('the websocket', () => {
  function connected() {
    const client = new WSChatClient()
    client.connect({ appId: 'kelvar' })
    sockets[0].onOpen()
    return client
  }

  it('tries ten times, ever later and each time for the user of that moment, then gives up', () => {
    $storeAccess('userInfo', { userCode: 'U1' })
    const client = connected()
    $storeAccess('userInfo', { userCode: 'U2' })
    for (let n = 0; n <= 10; n++) {
      sockets[n].onEnd()
      vi.advanceTimersToNextTimer()
    }
    expect(sockets.slice(1).map(({ at }, n) => (at - sockets[n].at) / 1000)).toEqual([1, 2, 5, 10, 15, 20, 30, 30, 60, 60])
    expect(sockets[1].url).toMatch(/\?appId=kelvar&openId=U2$/)
    expect(client.getState()).toBe('disconnected')
  })

  it('is given up at the fourth tick after the last pong', () => {
    const client = connected()
    vi.advanceTimersByTime(90_000)
    sockets[0].onText('{"type":"pong"}')
    vi.advanceTimersByTime(179_999)
    expect(client.getState()).toBe('connected')
    vi.advanceTimersByTime(1)
    expect(client.getState()).toBe('reconnecting')
  })
})
