import type { Answers, Area, Ask } from '../../answer'
import { found, need, paged } from '../../answer'
import { imSocket, imUpload, userSig } from './imService'
import { overHttp, overSocket } from './streaming'
import { agentOf, talksOf } from './world'

function rowsPage<Row>(all: Row[], { pageNum, pageSize }: Ask['data']) {
  const { records: rows, total } = paged(all, { current: pageNum, size: pageSize })
  return { code: 200, data: { rows, total } }
}

function ownTalk({ world, user, data }: Ask) {
  return found(talksOf(world, user).find(({ id }) => String(id) === data.id), '会话不存在')
}

const answers: Answers = {
  getHistorySessions({ world, user, data }) {
    need(data, 'appId', 'openId')
    const talks = talksOf(world, user).filter(({ sessionTitle }) => (sessionTitle ?? '').includes(data.sessionTitle ?? ''))
    return rowsPage(talks.map(({ rows, ...session }) => session), data)
  },
  getChatHistory({ world, user, data }) {
    need(data, 'conversationId')
    const { rows = [] } = talksOf(world, user).find(({ conversationId }) => conversationId === data.conversationId) ?? {}
    return rowsPage([...rows].reverse(), data)
  },
  sessionInfo(ask) {
    const { rows, ...session } = ownTalk(ask)
    return { code: 200, data: session }
  },
  deleteSession(ask) {
    const { talks } = agentOf(ask.world)
    talks.splice(talks.indexOf(ownTalk(ask)), 1)
    return { code: 200 }
  },
}

/** The assistant's agent service, and the IM service with its desk. */
export const chat: Area = {
  answers,
  services: {
    sendMessage: { at: 'POST /starter/agent/chat/stream', answer: overHttp },
    userSig: { at: 'GET /starter/tencentIm/userSig', answer: userSig },
    imUpload: { at: 'POST /demo/im/upload', answer: imUpload },
  },
  sockets: { '/ws/chat': overSocket, '/demo/im': imSocket },
}
