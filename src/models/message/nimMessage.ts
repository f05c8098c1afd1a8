import type { Code } from '../common/codes'
import type { ChatOrder, ChatProduct, PackCoupon } from './chatGoods'
import { sameCode } from '../common/codes'
import { listOf, recordOf, textOf } from '../common/json'
import { parseJson } from '../common/texts'

export const SubType = { VoiceCall: 1, VideoCall: 2, Product: 3, Order: 4, Coupons: 5, NewProducts: 6, Notice: 9 } as const

export const SEND_FAILED = 'sendFailed'

export interface UserCard {
  account?: string | null
  nick?: string | null
  avatar?: string | null
}

export interface Attachment {
  url?: string | null
  /** The file's extension. */
  ext?: string | null
  name?: string | null
  fileName?: string | null
  size?: number | null
  poster?: string | null
  subType?: Code | null
  body?: string | object | null
  /** Only in a team notice: what happened, and to whom. */
  type?: string | null
  accounts?: string[] | null
  users?: UserCard[] | null
}

export interface NimMessageRecord {
  /** The id that the sender's app has given. */
  idClient: string
  /** The id that the service gives once it has taken the message. */
  idServer?: string | null
  from: string
  time: number
  sessionId: string
  type: string
  subType?: Code | null
  body?: string | null
  attach?: Attachment | null
  /** A `MessageExt`, mostly as JSON text. */
  ext?: string | MessageExt | null
  status?: string | null
  /** "in" when it was received. */
  flow?: string | null
  /** In a message that waits to be sent again: the `idClient` of the message before it. */
  prevIdClient?: string
}

/** What the sender's app adds to a message about both sides. */
export interface MessageExt {
  avatar?: string
  userName?: string
  /** Seconds of a voice message, milliseconds of a call. */
  duration?: number
  title?: string
  targetName?: string
  targetAvatar?: string
  /** The account of the real author; where present, it counts instead of `from`. */
  creatorAccid?: Code
}

export type Content
  = | { kind: 'text', text: string }
    | { kind: 'voice' | 'picture' | 'video' | 'file', attach: Attachment }
    | { kind: 'call' }
    | { kind: 'product', product: ChatProduct }
    | { kind: 'order', order: ChatOrder }
    | { kind: 'coupons', coupons: PackCoupon[] }
    | { kind: 'newProducts', products: ChatProduct[] }

export const isTeamSession = (sessionId: string) => sessionId.includes('team')

/** The account or the team id in "p2p-…" or "team-…". */
export const peerOf = (sessionId: string) => sessionId.includes('-') ? sessionId.slice(sessionId.indexOf('-') + 1) : ''

/** Accounts may be written as numbers of 19 digits, which only a text holds exactly. */
export function parseExact(json: string): unknown {
  const isTooLarge = (token: string) => /^-?\d+$/.test(token) && !Number.isSafeInteger(Number(token))
  return parseJson(json.replace(/"(?:\\.|[^"\\])*"|-?\d[\d.e+-]*/gi, token => isTooLarge(token) ? `"${token}"` : token))
}

export function extOf({ ext }: Pick<NimMessageRecord, 'ext'>): MessageExt {
  return recordOf(typeof ext === 'string' ? parseExact(ext) : ext)
}

export function isMine(message: NimMessageRecord, account?: string): boolean {
  return sameCode(extOf(message).creatorAccid ?? message.from, account)
}

/** What a bubble shows; nothing for a kind that the app doesn't know. */
export function contentOf(message: NimMessageRecord): Content | undefined {
  const { type, subType, body } = message
  const attach = message.attach ?? {}
  const notice = type === 'custom' ? noticeOf(attach) : ''
  if (type === 'text' || notice)
    return { kind: 'text', text: body || notice }
  if (type === 'audio')
    return { kind: 'voice', attach }
  if (type === 'image' || ['jpg', 'jpeg', 'png', 'gif'].includes(attach.ext ?? ''))
    return { kind: 'picture', attach }
  if (type === 'video')
    return { kind: 'video', attach }
  if (type === 'file' && message.attach)
    return { kind: 'file', attach }
  if (type !== 'custom')
    return undefined
  if (Number(subType ?? Number.NaN) < SubType.Product)
    return { kind: 'call' }
  if (sameCode(subType, SubType.Product))
    return { kind: 'product', product: recordOf(body) }
  if (sameCode(subType, SubType.Order))
    return { kind: 'order', order: recordOf(body) }
  const payload = typeof attach.body === 'string' ? parseJson(attach.body) : attach.body
  if (sameCode(attach.subType, SubType.Coupons))
    return { kind: 'coupons', coupons: listOf(payload).map(recordOf) }
  if (sameCode(attach.subType, SubType.NewProducts) && Array.isArray(payload))
    return { kind: 'newProducts', products: payload.map(recordOf) }
}

function noticeOf({ subType, body }: Attachment): string {
  const isNotice = sameCode(subType, SubType.Notice) || (typeof body === 'string' && body.includes('type'))
  return isNotice ? textOf(recordOf(body).contentMessage) : ''
}

/** Minutes and seconds; a second that has begun counts. */
export function callLength(ms: number): string {
  const seconds = Math.ceil(ms / 1000)
  return [Math.floor(seconds / 60), seconds % 60].map(part => String(part).padStart(2, '0')).join(':')
}

export function callText(message: NimMessageRecord, sentByMe: boolean): string {
  const text = message.body ?? ''
  const length = Number(extOf(message).duration)
  if (text.includes('拒绝'))
    return sentByMe ? text : `对方${text}`
  return length > 0 && !text.includes('取消') ? `${text} ${callLength(length)}` : text
}

const TEAM_NOTICES: Partial<Record<string, string>> = {
  addTeamMembers: '加入当前会话',
  removeTeamMembers: '退出当前会话',
  updateTeam: '更新会话状态',
  updateTeamMember: '更新会话成员',
}

/** The grey line that tells of a change in a team. */
export function teamNotice({ attach }: NimMessageRecord): string | undefined {
  const action = TEAM_NOTICES[attach?.type ?? '']
  if (!attach || !action)
    return undefined
  const names = (attach.accounts ?? [])
    .flatMap(account => attach.users?.find(user => user.account === account)?.nick || [])
    .map(nick => nick.includes('客服') ? nick : `专属客服-${nick}`)
  return `${[...attach.type === 'updateTeam' ? ['系统'] : [], ...names].join('、')} 已${action}`
}

/** Whether a time stands above a message, in a list with the newest first. The newest and the two oldest never have one. */
export function showsTime(messages: { time: number }[], index: number): boolean {
  return index > 0 && index < messages.length - 2 && messages[index].time - messages[index + 1].time > 300_000
}

export function parseFileSize(bytes?: number | null): string {
  const size = bytes ?? 0
  if (size < 1024)
    return `${size}B`
  return size < 1024 ** 2 ? `${(size / 1024).toFixed(1)}KB` : `${(size / 1024 ** 2).toFixed(1)}MB`
}

const FILE_TYPES = {
  audio: /\.(?:mp3|wav|aac|m4a|amr)$/i,
  excel: /\.(?:xlsx?|csv)$/i,
  img: /\.(?:jpe?g|png|gif|webp|bmp)$/i,
  pdf: /\.pdf$/i,
  ppt: /\.pptx?$/i,
  video: /\.(?:mp4|mov|avi)$/i,
  word: /\.docx?$/i,
  zip: /\.(?:zip|rar|7z)$/i,
}

export function getFileType(name: string) {
  return (Object.keys(FILE_TYPES) as (keyof typeof FILE_TYPES)[]).find(type => FILE_TYPES[type].test(name)) ?? 'generic'
}
