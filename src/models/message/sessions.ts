/*
 * Turns the conversations of the messaging service into rows of a list: their order, whether they
 * are shown, and their title, picture and preview. A `Roster` is handed in as the shared state and
 * is only read. `peerOf` cuts the account or team id out of a session id, and that id is the key
 * to the user cards and service teams, whereas `userTeamData` is keyed by the whole session id.
 * Order and filter go by `sessionId`; title and picture go by `rowIdOf`, which has more fallbacks.
 */
import type { Code } from '../common/codes'
import type { Attachment, NimMessageRecord, UserCard } from './nimMessage'
import { sameCode } from '../common/codes'
import { recordOf, textOf } from '../common/json'
import { isMobile } from '../common/texts'
import { extOf, isTeamSession, peerOf, SubType } from './nimMessage'

export interface LegacySession {
  id?: string | null
  sessionId?: string | null
  to?: string | null
  teamId?: string | null
  unread?: number | null
  /** The user's remarks on the peer, mostly as JSON text. */
  ext?: string | object | null
  lastMsg?: NimMessageRecord | null
  lastMsgInfo?: { lastMsg?: NimMessageRecord | null } | null
  /** Takes the place of the last message's `type`. */
  type?: string | null
  attach?: Attachment | null
}

export interface Team {
  teamId?: string | null
  tid?: string | null
  name?: string | null
  intro?: string | null
  owner?: string | null
  ext?: string | null
  /** The team's `TeamRole`s as JSON text. */
  serverExt?: string | null
}

export interface TeamRole {
  mainUserId?: Code
  /** 1 the platform's service, 2 a sales adviser. */
  type?: Code
}

/** What the messaging service knows of a user's contacts. */
export interface Roster {
  nimAccountInfo: { account?: string }
  sessionList: LegacySession[]
  sessionName: Record<string, string>
  /** The users' cards by account. */
  imUserListData: Partial<Record<string, UserCard>>
  serviceTeamList: Team[]
  /** The service teams by team id. */
  serviceTeamData: Partial<Record<string, Team>>
  userTeamList: Team[]
  /** The user's teams by session id. */
  userTeamData: Partial<Record<string, Team>>
  /** When the peer last read, by session id. */
  receiptsMsgs: Partial<Record<string, number>>
}

export interface Report {
  list: string[]
  comment: string
}

/**
 * An empty id counts as missing, so the search goes on to `sessionId` and at last to the id within
 * the remarks.
 */
export const rowIdOf = (session: LegacySession) => session.id || session.sessionId || textOf(recordOf(session.ext).id)
export const lastMessageOf = (session: LegacySession): Partial<NimMessageRecord> => session.lastMsg || session.lastMsgInfo?.lastMsg || {}

export function isServiceSession(sessionId: string, { serviceTeamData }: Pick<Roster, 'serviceTeamData'>): boolean {
  return isTeamSession(sessionId) && peerOf(sessionId) in serviceTeamData
}

/** Service teams come first: their conversations, or else a row for each team to start one from. */
export function orderedSessions({ sessionList, serviceTeamData, serviceTeamList }: Roster): LegacySession[] {
  const isService = ({ sessionId }: LegacySession) => peerOf(sessionId ?? '') in serviceTeamData
  // One service conversation is enough to leave out the placeholders for all service teams. The
  // other rows keep their order behind it, but those without a `sessionId` drop out.
  if (sessionList.some(isService))
    return [...sessionList.filter(isService), ...sessionList.filter(session => session.sessionId && !isService(session))]
  // The id has the form of a real team session: team 12 becomes "team-12", from which `peerOf`
  // gets "12" back, so that `isServiceSession` can recognise the row.
  const placeholders = serviceTeamList.map(({ teamId, tid, ext }) => ({ id: `team-${teamId ?? tid}`, sessionId: `team-${teamId ?? tid}`, ext, unread: 0 }))
  return [...placeholders, ...sessionList]
}

export function isListed(session: LegacySession, roster: Roster, keyword: string): boolean {
  const sessionId = session.sessionId ?? ''
  const team = roster.userTeamData[sessionId]
  // A null is turned into undefined because `JSON.stringify` would make it the text "null", which
  // a keyword could match.
  const remarks = typeof session.ext === 'string' ? session.ext : JSON.stringify(session.ext ?? undefined)
  const texts = [remarks, team?.name, roster.imUserListData[peerOf(sessionId)]?.nick]
  // A team conversation needs an entry in `userTeamData`, whatever the keyword; an empty keyword
  // lets through the rest.
  return (!isTeamSession(sessionId) || !!team) && (!keyword || texts.some(text => text?.includes(keyword)))
}

/** Empty for a conversation that is not shown. */
export function sessionTitle(session: LegacySession, roster: Roster, { appName, userId }: { appName: string, userId?: string | null }): string {
  const id = rowIdOf(session)
  if (isServiceSession(id, roster))
    return `${appName}总部客服`
  // A conversation of the user with their own account gets no title.
  if (sameCode(peerOf(id), userId))
    return ''
  const team = isTeamSession(id) ? roster.userTeamList.find(({ teamId }) => sameCode(teamId, peerOf(id))) : undefined
  // The name stored under the row's id goes before the session id, in which the prefix gives way
  // to `appName`. Without `session.id` neither is used.
  const storedName = session.id && (roster.sessionName[session.id] || session.sessionId?.replace('p2p-tqyx', appName))
  // For a team that was found only `intro` counts, even if it is empty. In other cases the peer's
  // name comes first and the stored name second.
  const title = (team ? team.intro : peerName(session, roster) || storedName) ?? ''
  // The fourth to seventh digits of a mobile number are hidden, so 11 digits leave the first three
  // and the last four in view.
  if (isMobile(title))
    return `${title.slice(0, 3)}***${title.slice(7)}`
  // A missing name may arrive as the word "null", which must not show as a title.
  return title === 'null' ? '' : title
}

function peerName(session: LegacySession, { imUserListData }: Roster): string {
  const remarks = recordOf(session.ext)
  const sender = extOf(lastMessageOf(session))
  // An empty result makes `sessionTitle` go on to the stored name.
  return textOf(imUserListData[peerOf(rowIdOf(session))]?.nick, remarks.remarkName, sender.title, remarks.userName, sender.userName)
}

/** Remarks and messages may carry the user's own picture, which is not the peer's. */
export function sessionAvatar(session: LegacySession, { imUserListData }: Roster, ownAvatar?: string | null): string | undefined {
  const known = textOf(imUserListData[peerOf(rowIdOf(session))]?.avatar, recordOf(session.ext).avatar)
  // A picture equal to the user's own is passed over here, and the last message is asked instead.
  if (known && known !== ownAvatar)
    return known
  const message = lastMessageOf(session)
  const { avatar } = extOf(message)
  // A received message brings its sender's picture, so it is taken even if it equals the user's
  // own. In other messages an equal picture is dropped.
  return message.flow === 'in' || avatar !== ownAvatar ? avatar : undefined
}

const MEDIA: Partial<Record<string, string>> = { audio: '[语音]', image: '[图片]', video: '[视频]', file: '[文件]' }
const CUSTOM: Partial<Record<Code, string>> = {
  [SubType.VoiceCall]: '[语音通话]',
  [SubType.VideoCall]: '[视频通话]',
  [SubType.Product]: '[商品咨询]',
  [SubType.Order]: '[订单咨询]',
  [SubType.Coupons]: '[新的优惠券]',
  [SubType.NewProducts]: '[商品消息]',
}

export function sessionPreview(session: LegacySession, isService: boolean): string {
  const message = lastMessageOf(session)
  const type = session.type ?? message.type ?? ''
  if (type === 'text')
    return message.body ?? ''
  // The message's own `subType` goes before the attachment's, and the session's attachment
  // replaces the message's as a whole. A kind that `CUSTOM` lacks, such as `SubType.Notice`, reads
  // as a service notice in a service conversation and stays empty elsewhere.
  if (type === 'custom')
    return CUSTOM[message.subType ?? (session.attach ?? message.attach)?.subType ?? ''] ?? (isService ? '[服务通知]' : '')
  return MEDIA[type] ?? (isService ? '[客服消息]' : '')
}
