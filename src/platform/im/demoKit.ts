import type { Socket } from '../socket'
import type { CreateKit, ImKit } from './kit'
import type { ImMessage } from '@/models/chat/wire/imMessage'
import { config } from '@/config'
import { openSocket } from '../socket'

/** What the demo backend sends: the answer to a numbered call, or an event. */
export type DemoFrame
  = | { event: 'answer', id: number, result?: unknown, error?: string }
    | { event: 'received' | 'modified', messages: ImMessage[] }
    | { event: 'kicked', type: string }
    | { event: 'unread', count: number }

/** Plays the IM service over a websocket to the demo backend. */
export const createDemoKit: CreateKit = (_, events) => {
  const calls = new Map<number, { resolve: (result: never) => void, reject: (error: Error) => void }>()
  let socket: Socket | undefined
  let lastCall = 0
  let account = ''
  let unread = 0

  function call<Result = void>(name: keyof ImKit, data: object = {}): Promise<Result> {
    return new Promise((resolve, reject) => {
      if (!socket)
        return reject(new Error('用户未登录'))
      calls.set(++lastCall, { resolve, reject })
      socket.send(JSON.stringify({ id: lastCall, name, data })).catch(reject)
    })
  }

  function take(frame: DemoFrame) {
    if (frame.event === 'answer') {
      const waiting = calls.get(frame.id)
      calls.delete(frame.id)
      return frame.error ? waiting?.reject(new Error(frame.error)) : waiting?.resolve(frame.result as never)
    }
    if (frame.event === 'kicked') {
      hangUp()
      return events.onKicked(frame.type)
    }
    if (frame.event === 'unread')
      return events.onUnread(unread = frame.count)
    return frame.event === 'received' ? events.onReceived(frame.messages) : events.onModified(frame.messages)
  }

  function hangUp() {
    socket?.close()
    socket = undefined
    calls.forEach(({ reject }) => reject(new Error('连接已断开')))
    calls.clear()
  }

  function dial(): Promise<void> {
    return new Promise((resolve, reject) => {
      calls.set(++lastCall, { resolve, reject })
      socket = openSocket(`${config.host.replace(/^http/, 'ws')}/demo/im`, {
        onOpen: resolve,
        onText: text => take(JSON.parse(text)),
        onEnd() {
          hangUp()
          events.onLost()
        },
      })
    })
  }

  /** The service keeps the files of messages. */
  async function uploaded(filePath: string): Promise<string> {
    const { data } = await uni.uploadFile({ url: `${config.host}/demo/im/upload`, filePath, name: 'file', formData: { account } })
    return JSON.parse(data).url
  }

  return {
    async login(userID, userSig) {
      hangUp()
      account = userID
      await dial()
      await call('login', { userID, userSig })
    },
    logout: async () => hangUp(),
    updateProfile: profile => call('updateProfile', profile),
    unreadCount: () => unread,
    markAllRead: () => call('markAllRead'),
    send: async (message, options) => call('send', { ...options, ...message, ...'path' in message && { path: await uploaded(message.path) } }),
    history: (peer, cursor, count) => call('history', { peer, cursor, count }),
  }
}
