import type { Json } from '../../common/json'
import { unlessEmpty } from '../../common/json'

export const AGENT_ID = 'kelvar'
/** The error of a request that a newer one has replaced; nobody is told of it. */
export const REPLACED = '已被新请求覆盖'

export const TRANSPORT_STATE = {
  IDLE: 'idle',
  CONNECTING: 'connecting',
  CONNECTED: 'connected',
  RECONNECTING: 'reconnecting',
  DISCONNECTED: 'disconnected',
} as const

export type TransportState = typeof TRANSPORT_STATE[keyof typeof TRANSPORT_STATE]

export interface ChatFile {
  name: string
  url: string
  type: string
}

export interface ConnectParams {
  appId?: string
  /** The user's code. */
  openId?: string
}

export interface RequestParams extends ConnectParams {
  content?: string
  conversationId?: string
  sessionId?: string
  toOpenId?: string
  role?: string
  relationCode?: string | number
  relationName?: string
  restGroupId?: string | number
  shopName?: string
  token?: string
  pictures?: string[]
  images?: string[]
  fileList?: ChatFile[]
  /** `url` is the recording's local path, `duration` whole seconds. */
  audio?: { url: string, duration: number, fileSize: number }
  isRag?: boolean
  onlineSearch?: boolean
  enableThinking?: boolean
  ragId?: string | number | null
  otherParam?: unknown
  topK?: number
}

export interface ChatPiece {
  /** "content", "reasoning", or a kind of the server's. */
  type: string
  /** Text to be appended to the answer. */
  content: string
  data: Json
}

export interface ChatCompletion {
  content: string
  done: true
  isStreamEnd: true
  conversationId?: string
  /** As in a push. */
  isLate?: boolean
  data?: Json
}

export interface ChatRequest extends RequestParams {
  /** For IM: the request ends once it is sent, and the answer arrives as pushes. */
  noStreamWait?: boolean
  onMessage?: (piece: ChatPiece) => void
  onComplete?: (completion: ChatCompletion) => void
  onError?: (error: Error) => void
}

/** A message that belongs to no request. */
export interface ChatPush {
  /** The message's id, the same as in the history. */
  id?: string
  /** The message arrived long after it was sent, or may answer a question that the user has given up: it starts no payment or call and opens no page by itself. */
  isLate?: boolean
  /** It may answer a question that the user has given up: it ends neither the wait for another answer nor the talk with a person. */
  answersFormer?: boolean
  type: string
  content: string
  data: Json
  /** Empty when the message names none. */
  conversationId: string
  /** "seat" is a human agent. */
  role?: string
  messageType?: string
}

export interface ImReadyReason {
  reason: 'userSigExpired' | 'kickedOutMulti' | 'kickedOutApi' | 'kickedOut'
  /** The IM kit's name for the reason. */
  type: string
  text: string
}

export type StateListener = (state: TransportState, previous: TransportState) => void
export type Unsubscribe = () => void

/** What carries the assistant's requests and answers. */
export interface ChatClient {
  /** What a request may bring beside text and pictures. */
  readonly carries: { audio: boolean, fileList: boolean }
  /** Fails with the error that `onError` received. */
  sendMessage: (request: ChatRequest) => Promise<ChatCompletion | undefined>
  /** Abandons the requests under way: their callbacks are no longer called, and their promises never settle. */
  close: () => void
  /** Closes, and ignores the rest of the answer. */
  stop?: () => void
  /** Closes, and hands on the rest of the answer as pushes. */
  leave?: () => void
  disconnect: () => void
  /** The client will not be used again. */
  dispose?: () => void
  connect?: (params: ConnectParams) => Promise<unknown>
  checkConnection?: (params: ConnectParams) => Promise<unknown>
  getState?: () => TransportState
  onStateChange?: (listener: StateListener) => Unsubscribe
  onPushMessage?: (listener: (push: ChatPush) => void) => Unsubscribe
  getImErrorInfo?: () => ImReadyReason | null
}

export function piece(type: string, content: string, frame: Json = {}): ChatPiece {
  return { type, content, data: { ...frame, content: frame.content ?? content, ...type === 'reasoning' && { reasoningContent: content } } }
}

export function completion(content = '', more: Pick<ChatCompletion, 'conversationId' | 'isLate' | 'data'> = {}): ChatCompletion {
  return { content, done: true, isStreamEnd: true, ...more }
}

/** The body of the streamed POST. */
export function streamBody(request: RequestParams) {
  const { appId, openId, conversationId, relationCode, restGroupId, content, sessionId, enableThinking = false, onlineSearch, isRag, token } = request
  const attachments = { pictures: unlessEmpty(request.pictures), fileList: unlessEmpty(request.fileList) }
  return {
    appId,
    openId,
    conversationId,
    relationCode,
    restGroupId,
    content,
    sessionId: conversationId || sessionId,
    enableThinking,
    onlineSearch,
    isRag,
    token,
    ...attachments,
  }
}

/** A request on the websocket. */
export function requestFrame(request: RequestParams) {
  return {
    appId: request.appId || AGENT_ID,
    openId: request.openId || '',
    role: request.role || 'USER',
    content: request.content || '',
    conversationId: request.conversationId || '',
    relationCode: request.relationCode || '',
    token: request.token || '',
    isRag: request.isRag === true,
    enableThinking: request.enableThinking === true,
    onlineSearch: request.onlineSearch === true,
    restGroupId: request.restGroupId || '',
    toOpenId: request.toOpenId || undefined,
    ragId: request.ragId ?? undefined,
    otherParam: request.otherParam || undefined,
    topK: request.topK && request.topK > 0 ? request.topK : undefined,
    pictures: unlessEmpty(request.pictures),
  }
}

/** A request as the payload of a custom IM message. */
export function vchatPayload(request: RequestParams) {
  return { vchat: 1, kind: 'chat', ...requestFrame(request), fileList: unlessEmpty(request.fileList), audio: request.audio?.url ? request.audio : undefined }
}

/** The custom data of the texts, pictures and recordings that go to the service desk. It carries no token. */
export function deskContext(request: RequestParams): string {
  const { appId, openId, role, conversationId, relationCode, restGroupId, content, pictures, fileList, audio } = vchatPayload(request)
  return JSON.stringify({
    appId,
    openId,
    role,
    conversationId,
    customConversationId: conversationId,
    relationCode,
    restGroupId,
    relationName: request.relationName || '',
    shopName: request.shopName || '',
    ...pictures && { pictures, images: pictures, content: content || undefined },
    fileList,
    audio,
  })
}
