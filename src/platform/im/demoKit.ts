import type { DemoAnswer, DemoLine } from '../demoLine'
import type { CreateKit, ImKit } from './kit'
import type { ImMessage } from '@/models/chat/wire/imMessage'
import { dialDemo, uploadToDemo } from '../demoLine'

type DemoEvent
  = | { event: 'received' | 'modified', messages: ImMessage[] }
    | { event: 'kicked', type: string }
    | { event: 'unread', count: number }

/** What the demo backend sends. */
export type DemoFrame = DemoAnswer | DemoEvent

/** Plays the IM service over a websocket to the demo backend, and behaves like its SDK. */
export const createDemoKit: CreateKit = (_, events) => {
  let line: DemoLine | undefined
  let account = ''
  let unread = 0

  /** Without a log-in, a call throws at once and returns no promise. */
  function loggedIn(): DemoLine {
    if (!line)
      throw new Error('用户未登录')
    return line
  }

  function call<Result = void>(name: keyof ImKit, data?: object): Promise<Result> {
    return loggedIn().call<Result>(name, data)
  }

  function take(frame: DemoEvent) {
    if (frame.event === 'kicked') {
      hangUp()
      return events.onKicked(frame.type)
    }
    if (frame.event === 'unread')
      return events.onUnread(unread = frame.count)
    return frame.event === 'received' ? events.onReceived(frame.messages) : events.onModified(frame.messages)
  }

  function hangUp() {
    line?.hangUp()
    line = undefined
  }

  function dial(): Promise<void> {
    line = dialDemo('/demo/im', take, () => {
      line = undefined
      events.onLost()
    })
    return line.opened
  }

  return {
    async login(userID, userSig) {
      // A user stays logged in until the log-out, even if another one logs in.
      if (line)
        return
      account = userID
      await dial()
      await call('login', { userID, userSig }).catch((error) => {
        hangUp()
        throw error
      })
    },
    logout() {
      loggedIn()
      hangUp()
      return Promise.resolve()
    },
    updateProfile: profile => call('updateProfile', profile),
    unreadCount: () => unread,
    serverTime: () => Date.now(),
    markAllRead: () => call('markAllRead'),
    send: async (message, options) => call('send', { ...options, ...message, ...'path' in message && { path: await uploadToDemo(message.path, account) } }),
    history: (peer, cursor, count) => call('history', { peer, cursor, count }),
  }
}
