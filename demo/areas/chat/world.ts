import type { HistoryRow } from '../../../src/models/chat/history'
import type { Session } from '../../../src/models/chat/sessions'
import type { World } from '../../world'
import type { Buyer, User } from '../account/world'
import { DAY, timeText } from '../../clock'
import { part } from '../../part'
import { buyerOf } from '../account/world'

export interface Talk extends Session {
  conversationId: string
  userCode: string
  /** Oldest first. */
  rows: HistoryRow[]
}

/** A question, whichever transport has brought it. */
export interface Question {
  user: User
  buyer: Buyer
  conversationId: string
  content: string
  /** What came with the text. */
  attached?: 'picture' | 'voice' | 'file'
  pictures?: string[]
  enableThinking?: boolean
}

export const agentOf = part(world => ({
  talks: world.users.flatMap(user => pastTalks(world, user)),
  /** Milliseconds before the first piece of an answer, and between two. */
  pace: { first: 400, next: 25 },
  /** A test's own answer to every question. */
  script: undefined as string | undefined,
}))

const PAST = [
  { daysAgo: 2, question: '叶菜怎么存放更新鲜？', answer: '叶菜**不要洗**，用厨房纸包好后竖着放进 0~4℃ 的冷藏柜，一般能放 3~5 天。' },
  { daysAgo: 12, question: '几点前下单第二天能送到？', answer: '每天 **23:00** 前下单，次日上午送达。' },
]

function pastTalks(world: World, { info: { userCode } }: User): Talk[] {
  return PAST.map(({ daysAgo, question, answer }) => ({
    ...newTalk(world, userCode, `${userCode}_${daysAgo}`, question),
    createTime: timeText(world.now() - daysAgo * DAY),
    rows: [{ id: world.nextId(), type: 'USER', content: question }, { id: world.nextId(), type: 'ASSISTANT', content: answer }],
  }))
}

function newTalk(world: World, userCode: string, conversationId: string, title: string): Talk {
  return { id: world.nextId(), conversationId, userCode, title: undefined, sessionTitle: title.slice(0, 20) || undefined, createTime: timeText(world.now()), rows: [] }
}

/** The user's conversations, the latest first. */
export function talksOf(world: World, { info }: User): Talk[] {
  return agentOf(world).talks.filter(({ userCode }) => userCode === info.userCode)
}

export function record(world: World, { user, conversationId, content }: Question, row: Omit<HistoryRow, 'id'>) {
  let talk = talksOf(world, user).find(each => each.conversationId === conversationId)
  if (!talk)
    agentOf(world).talks.unshift(talk = newTalk(world, user.info.userCode, conversationId, content))
  talk.rows.push({ id: world.nextId(), ...row })
}

export function userOfToken(world: World, token: unknown): User | undefined {
  const session = world.sessions.get(String(token))
  return world.users.find(({ info }) => info.userCode === session?.userCode)
}

/** Reads the fields that all transports send. */
export function questionOf(user: User, fields: Record<string, any>): Question {
  const { relationCode, conversationId, content = '', pictures, audio, fileList, enableThinking } = fields
  const isUnit = user.teams.some(({ id }) => String(id) === String(relationCode))
  const buyer = buyerOf({ relationCode, roleCode: isUnit ? 1 : undefined }, user)
  const attached = pictures ? 'picture' : audio ? 'voice' : fileList ? 'file' : undefined
  return { user, buyer, conversationId, content, attached, pictures, enableThinking }
}
