import type { Page, RowsReply } from '@/models/common/paging'
import dayjs from 'dayjs'

/** A past conversation, as the agent service lists it. */
export interface Session {
  id: number | string
  conversationId?: string | null
  title?: string | null
  sessionTitle?: string | null
  time?: number | string | null
  createTime?: number | string | null
  updateTime?: number | string | null
}

/** The agent service answers a list as a page inside `data`, as a page, or as a plain array. */
export type AgentPage<Row> = (RowsReply<Row> & { code?: number, data?: RowsReply<Row> | Row[] | null }) | Row[]

export function pageOf<Row>(answer: AgentPage<Row>): Page<Row> {
  if (Array.isArray(answer))
    return { records: answer, total: answer.length }
  const { rows, total } = answer.data && !Array.isArray(answer.data) ? answer.data : answer
  return { records: Array.isArray(rows) ? rows : [], total }
}

export function conversationIdOf({ conversationId, id }: Session): string {
  return conversationId || String(id)
}

export function isSessionOf({ conversationId, id }: Session, chatId: string): boolean {
  return chatId !== '' && (conversationId === chatId || String(id) === chatId)
}

export function sessionName({ title, sessionTitle }: Session): string {
  return title || sessionTitle || '新会话'
}

/** Past conversations in groups by age, without the empty groups. */
export function groupedSessions(sessions: Session[], now: number) {
  const today = dayjs(now).startOf('day')
  const groupOf = (session: Session) => {
    const time = getSessionTime(session)
    if (time >= today.valueOf())
      return '今天'
    return time >= today.subtract(7, 'day').valueOf() ? '最近一周' : '更早'
  }
  return (['今天', '最近一周', '更早'] as const)
    .map(title => ({ title, sessions: sessions.filter(session => groupOf(session) === title) }))
    .filter(group => group.sessions.length)
}

/** NaN when it has none. */
function getSessionTime({ time, createTime, updateTime }: Session): number {
  const given = time || createTime || updateTime || ''
  return typeof given === 'number' ? given : new Date(given.includes('T') ? given : given.replace(/-/g, '/')).getTime()
}
