import type { ImMessageEvent } from '@/models/chat/wire/imMessage'
import { activateSession, confirmTransfer, endHumanService, requestRating, transferToHuman } from './deskSignals'
import { timUtil } from './timUtil'

const MOCKS = {
  queuing: { kind: 'seatStatus', status: 'queuing' },
  inSeat: { kind: 'seatStatus', status: 'inSeat' },
  outSeat: { kind: 'seatStatus', status: 'outSeat' },
  inBot: { kind: 'botStatus', status: 'inBot' },
  sessionEnd: { kind: 'sessionEnd', src: '19' },
  tip: { kind: 'tip', content: '模拟提示：您长时间未回复，会话即将结束' },
}

/** Makes an object available in the developer's console. */
export function publish(name: string, value: object) {
  if (!(name in globalThis))
    Object.defineProperty(globalThis, name, { value })
}

export function installImHandle(fanOut: (event: ImMessageEvent) => void, lastError: () => unknown) {
  publish('__im', {
    getStatus: () => ({ ready: timUtil.ready, chatMode: timUtil.getChatMode(), targetID: timUtil.peer, lastError: lastError() }),
    transferToHuman,
    confirmTransfer,
    endHumanService,
    requestRating,
    activateSession,
    setChatMode: timUtil.setChatMode.bind(timUtil),
    mockDeskStatus(name: keyof typeof MOCKS, waitingQueueLength?: number) {
      if (name in MOCKS)
        fanOut({ source: 'desk', payload: { ...MOCKS[name], waitingQueueLength } })
      else
        console.warn('[__im] 未知状态:', name, Object.keys(MOCKS).join('/'))
    },
    mockStream: (text: string, finished?: boolean | 1) => fanOut({
      source: 'stream',
      payload: { chunks: [text], isFinished: Boolean(finished), messageID: 'mock-stream' },
    }),
  })
}
