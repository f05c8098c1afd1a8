import type { ChatClient, ChatRequest, ConnectParams } from '@/models/chat/wire/contract'
import type { Socket } from '@/platform/socket'
import { config } from '@/config'
import { AGENT_ID, completion, requestFrame, TRANSPORT_STATE } from '@/models/chat/wire/contract'
import { frameKind, framePieces, framePush, isLastFrame, isPong } from '@/models/chat/wire/frames'
import { isRecord, textOf } from '@/models/common/json'
import { buildRoute } from '@/models/common/route'
import { parseJson } from '@/models/common/texts'
import { openSocket } from '@/platform/socket'
import { store } from '@/store'
import { Pending } from './pending'
import { StatefulClient } from './statefulClient'

const { CONNECTED, CONNECTING, DISCONNECTED, RECONNECTING } = TRANSPORT_STATE
const BACK_OFF = [1, 2, 5, 10, 15, 20, 30, 30, 60, 60].map(seconds => seconds * 1000)
const PING_EVERY = 45_000
const MOST_UNANSWERED = 3

/** One standing websocket, which several requests share. */
export class WSChatClient extends StatefulClient implements ChatClient {
  readonly carries = { audio: false, fileList: false }
  private socket?: Socket
  private waiters: { resolve: () => void, reject: (error: Error) => void }[] = []
  /** In the order of sending. An abandoned request stays until its answer has ended; otherwise the next one would get that answer. */
  private readonly requests = new Map<string, Pending>()
  private readonly unsent = new Set<Pending>()
  private sequence = 0
  private attempts = 0
  private reconnectTimer?: ReturnType<typeof setTimeout>
  private heartbeat?: ReturnType<typeof setInterval>
  private unansweredPings = 0
  private appId?: string

  sendMessage(request: ChatRequest) {
    if (this.state === DISCONNECTED)
      this.attempts = 0
    const pending = new Pending(request)
    this.unsent.add(pending)
    this.connect(request)
      .then(() => this.transmit(pending))
      .catch(error => pending.fail(error))
      .finally(() => this.unsent.delete(pending))
    return pending.result
  }

  async connect({ appId }: ConnectParams) {
    this.appId ??= appId
    if (this.state === CONNECTED)
      return
    const opened = new Promise<void>((resolve, reject) => this.waiters.push({ resolve, reject }))
    if (!this.isOpening())
      this.open(CONNECTING)
    await opened
  }

  /** In the background a socket may break unnoticed, so a new one is opened. */
  async checkConnection({ appId, openId }: ConnectParams) {
    if (appId || openId)
      this.appId = appId || this.appId || AGENT_ID
    if (this.isOpening())
      return
    this.hangUp('App 切回前台，连接已重置')
    this.attempts = 0
    this.state = TRANSPORT_STATE.IDLE
    await this.connect({})
  }

  close() {
    for (const pending of [...this.requests.values(), ...this.unsent])
      pending.abandon()
  }

  disconnect() {
    this.close()
    this.hangUp('WebSocket 连接已关闭')
    this.failWaiters('WebSocket 连接已关闭')
    this.attempts = 0
    this.setState(DISCONNECTED)
  }

  private isOpening() {
    return this.state === CONNECTING || this.state === RECONNECTING
  }

  private async transmit(pending: Pending) {
    if (!pending.live)
      return
    const id = `req_${++this.sequence}_${Date.now()}`
    this.requests.set(id, pending)
    await this.socket!.send(JSON.stringify(requestFrame(pending.request))).catch((error) => {
      this.requests.delete(id)
      throw error
    })
  }

  /** The address names the user who is logged in, so it is built for each connection. */
  private address(): string {
    const base = config.chatWsUrl || `${config.sockHost.replace(/^http/i, 'ws').replace(/\/$/, '')}/ai-client/agent/chat/stream`
    const handshake = {
      appId: this.appId,
      openId: store.userInfo?.userCode,
      authorization: store.aiToken && `Bearer ${store.aiToken}`,
      clientid: store.aiClientid,
    }
    return buildRoute(base, Object.fromEntries(Object.entries(handshake).filter(([, value]) => value)))
  }

  private open(state: typeof CONNECTING | typeof RECONNECTING) {
    this.setState(state)
    this.socket = openSocket(this.address(), {
      onOpen: () => {
        this.attempts = this.unansweredPings = 0
        this.heartbeat = setInterval(() => this.ping(), PING_EVERY)
        this.setState(CONNECTED)
        this.waiters.splice(0).forEach(({ resolve }) => resolve())
      },
      onText: text => this.take(text),
      onEnd: () => this.reconnect(),
    })
  }

  private hangUp(reason: string) {
    clearInterval(this.heartbeat)
    clearTimeout(this.reconnectTimer)
    this.socket?.close()
    this.socket = undefined
    const cut = [...this.requests.values()]
    this.requests.clear()
    cut.forEach(pending => pending.fail(reason))
  }

  private reconnect() {
    this.hangUp('WebSocket 连接已关闭')
    const isGivenUp = this.attempts >= BACK_OFF.length
    this.setState(isGivenUp ? DISCONNECTED : RECONNECTING)
    this.failWaiters(isGivenUp ? 'WebSocket 重连次数已达上限' : 'WebSocket 错误')
    if (!isGivenUp)
      this.reconnectTimer = setTimeout(() => this.open(RECONNECTING), BACK_OFF[this.attempts++])
  }

  private failWaiters(reason: string) {
    this.waiters.splice(0).forEach(({ reject }) => reject(new Error(reason)))
  }

  private ping() {
    const { socket } = this
    if (this.unansweredPings++ >= MOST_UNANSWERED)
      this.reconnect()
    else
      socket?.send('ping').catch(() => this.socket === socket && this.reconnect())
  }

  private take(text: string) {
    const frame = text === 'pong' ? { type: text } : parseJson(text)
    if (!isRecord(frame))
      return
    if (isPong(frame)) {
      this.unansweredPings = 0
      return
    }
    const named = textOf(frame.requestId, frame.request_id)
    const [id] = this.requests.has(named) ? [named] : this.requests.keys()
    const pending = this.requests.get(id)
    if (!pending)
      return this.pushListeners.tell(framePush(frame))

    if (isLastFrame(frame)) {
      const content = textOf(frame.content, frame.message)
      this.requests.delete(id)
      pending.complete(completion(content, { data: { ...completion(content), ...frame } }))
    }
    else if (frameKind(frame) === 'error') {
      this.requests.delete(id)
      pending.fail(textOf(frame.message, frame.content, 'WebSocket 错误'))
    }
    else {
      pending.deliver(framePieces(frame))
    }
  }
}
