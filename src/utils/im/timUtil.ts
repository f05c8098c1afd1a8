import type { ImReadyReason } from '@/models/chat/wire/contract'
import type { ImLogin } from '@/models/chat/wire/imAccount'
import type { ImMessage, ImMessageEvent, ImPage } from '@/models/chat/wire/imMessage'
import type { ImKit, KitEvents, Outgoing, SendOptions } from '@/platform/im/kit'
import { config } from '@/config'
import { kickReason } from '@/models/chat/wire/imAccount'
import { decodeMessage, isFromPeer, isGrowing } from '@/models/chat/wire/imMessage'
import { recordOf, textOf } from '@/models/common/json'
import { sleep } from '@/models/common/throttle'
import { loadKit } from '@/platform/im'
import { $storeAccess } from '@/store'
import { playMsgNotifySound } from './notifySound'

interface Handlers {
  onReadyChange?: (ready: boolean, reason?: ImReadyReason) => void
  onUserSigExpired?: () => void
  onMessage?: (event: ImMessageEvent) => void
}

type ChatMode = 'desk' | 'c2c'

const LONGEST_WAIT = 30_000
const PAGE_SIZE = 15
const MARK_EVERY = 1200
const NOT_LOGGED_IN = 2024

/** The app's one connection to the IM service, over which it talks to one peer. */
class ImClient {
  ready = false
  /** The desk has been told that the user is there. */
  sessionActivated = false
  private kit?: ImKit
  private handlers: Handlers = {}
  /** Absent after `destroy`: nothing connects by itself then. */
  private login?: ImLogin
  private chatMode: ChatMode = config.im.chatMode === 'c2c' ? 'c2c' : 'desk'
  private c2cTargetID = config.im.c2cTargetID
  private reconnectTimer?: ReturnType<typeof setTimeout>
  private reconnectCount = 0
  private markTimer?: ReturnType<typeof setTimeout>
  /** The account is in use elsewhere, or its signature is too old: the app must not log in again by itself. */
  private kickedOut = false
  /** The kit's last log-in or log-out. The kit takes one at a time, and a new user only after the former one's log-out. */
  private turn: Promise<unknown> = Promise.resolve()

  get userID(): string {
    return this.login?.userID ?? ''
  }

  get peer(): string {
    return (this.chatMode === 'c2c' && this.c2cTargetID) || config.im.customerServiceID
  }

  setHandlers(handlers: Handlers) {
    Object.assign(this.handlers, handlers)
  }

  getChatMode(): ChatMode {
    return this.chatMode
  }

  setChatMode(mode: ChatMode, peer?: string) {
    this.c2cTargetID = peer || this.c2cTargetID
    if (mode !== 'desk' && mode !== 'c2c')
      console.warn('[IM] 不支持的聊天模式:', mode)
    else if (mode === 'c2c' && !this.c2cTargetID)
      console.warn('[IM] c2c 模式未配置对端账号（im.c2cTargetID），忽略切换')
    else
      this.chatMode = mode
  }

  async init(options: ImLogin) {
    const SDKAppID = options.SDKAppID || config.im.SDKAppID
    if (!SDKAppID)
      throw new Error('缺少腾讯云 IM SDKAppID')
    if (this.ready)
      return
    this.cancelReconnect()
    const login = this.login = { ...options, SDKAppID }
    await this.logIn(login)
  }

  async manualReconnect() {
    if (!this.login?.userSig)
      throw new Error('缺少登录凭证，请重新进入页面')
    this.kickedOut = false
    this.reconnectCount = 0
    this.scheduleReconnect()
  }

  destroy() {
    this.cancelReconnect()
    this.ready = this.kickedOut = false
    this.login = undefined
    attempt('退出失败', () => this.inTurn(() => this.kit?.logout()))
  }

  /** Waits a moment, because the service refuses this more than once a second. */
  markAllRead() {
    this.markTimer ??= setTimeout(() => {
      this.markTimer = undefined
      if (this.ready)
        attempt('标记已读失败', () => this.kit!.markAllRead())
    }, MARK_EVERY)
  }

  /** A page of what was said with the peer, in all conversations; without a cursor the newest. */
  async getHistoryMessages(cursor = '', count = PAGE_SIZE): Promise<ImPage> {
    return this.readyKit().history(this.peer, cursor, Math.min(count || PAGE_SIZE, PAGE_SIZE))
  }

  async send(message: Outgoing, options: Omit<SendOptions, 'to'>) {
    const kit = this.readyKit()
    try {
      await kit.send(message, { ...options, to: this.peer })
    }
    catch (error) {
      const { code, message } = recordOf(error)
      if (code === NOT_LOGGED_IN || textOf(message).includes('未登录'))
        this.lose()
      throw error
    }
  }

  /** Fails while nothing can be sent. */
  readyKit(): ImKit {
    if (!this.ready)
      throw new Error('IM 未就绪')
    return this.kit!
  }

  private async logIn(login: ImLogin) {
    if (!login.userSig)
      throw new Error('缺少 userSig')
    const createKit = await loadKit()
    const kit = this.kit ??= createKit(login.SDKAppID!, this.kitEvents())
    const steps = [
      () => this.inTurn(() => this.login === login ? kit.login(login.userID, login.userSig) : undefined),
      () => attempt('更新资料失败', () => kit.updateProfile({ nick: login.nickName, avatar: login.avatar })),
      () => sleep(300),
    ]
    for (const step of steps) {
      await step()
      if (this.login !== login)
        throw new Error('IM 登录已取消')
    }
    this.ready = true
    this.kickedOut = this.sessionActivated = false
    this.reconnectCount = 0
    $storeAccess('imUnreadCount', Number(kit.unreadCount()) || 0)
    this.handlers.onReadyChange?.(true)
  }

  private inTurn(step: () => Promise<void> | undefined) {
    return this.turn = this.turn.catch(() => {}).then(step)
  }

  private kitEvents(): KitEvents {
    const whileLoggedIn = <Args extends unknown[]>(act: (...args: Args) => void) => (...args: Args) => this.login && act(...args)
    return {
      onReceived: whileLoggedIn((messages) => {
        const ours = this.fromPeer(messages)
        if (ours.length)
          playMsgNotifySound()
        ours.forEach(message => this.deliver(message))
      }),
      onModified: whileLoggedIn(messages => this.fromPeer(messages).filter(isGrowing).forEach(message => this.deliver(message))),
      onLost: whileLoggedIn(() => this.lose()),
      onKicked: whileLoggedIn(type => this.lose(kickReason(type))),
      onUnread: whileLoggedIn(count => $storeAccess('imUnreadCount', count)),
    }
  }

  private fromPeer(messages: ImMessage[] = []): ImMessage[] {
    return messages.filter(message => isFromPeer(message, this.peer, this.userID))
  }

  private deliver(message: ImMessage) {
    const decoded = decodeMessage(message)
    if (decoded?.source === 'desk' && decoded.payload.kind === 'sessionEnd')
      this.sessionActivated = false
    if (decoded)
      this.handlers.onMessage?.({ ...decoded, message, age: this.kit!.serverTime() - Number(message.time) * 1000 })
  }

  private lose(kick?: ImReadyReason) {
    this.ready = false
    if (kick && kick.reason !== 'kickedOut') {
      this.kickedOut = true
      this.cancelReconnect()
    }
    this.handlers.onReadyChange?.(false, kick)
    if (kick?.reason === 'userSigExpired')
      this.handlers.onUserSigExpired?.()
    this.scheduleReconnect()
  }

  private scheduleReconnect() {
    const { login } = this
    if (!login || this.kickedOut || this.reconnectTimer)
      return
    this.reconnectTimer = setTimeout(() => {
      this.reconnectTimer = undefined
      this.logIn(login).catch((error) => {
        warn('重连失败')(error)
        if (this.login === login)
          this.scheduleReconnect()
      })
    }, Math.min(1000 * 2 ** this.reconnectCount++, LONGEST_WAIT))
  }

  private cancelReconnect() {
    clearTimeout(this.reconnectTimer)
    this.reconnectTimer = undefined
  }
}

/** Makes a call whose failure is only logged. For some calls, the kit throws at once and returns no failed promise. */
async function attempt(what: string, call: () => Promise<unknown>) {
  try {
    await call()
  }
  catch (error) {
    warn(what)(error)
  }
}

/** Only the text of an error is logged: the kit's errors hold the message, and with it the token. */
export function warn(what: string) {
  return (error: unknown) => console.warn(`[IM] ${what}:`, recordOf(error).message)
}

export const timUtil = new ImClient()
