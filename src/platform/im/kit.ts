import type { ImMessage, ImPage } from '@/models/chat/wire/imMessage'

export type Outgoing
  = | { kind: 'text', text: string }
    | { kind: 'custom', data: string }
    | { kind: 'image', path: string, size: number }
    | { kind: 'file', path: string, name: string }
    | { kind: 'audio', path: string, milliseconds: number, size: number }

export interface SendOptions {
  to: string
  cloudCustomData: string
  /** Reaches the peer only while it is online, and is not kept. */
  onlineUserOnly?: boolean
}

export interface KitEvents {
  onReceived: (messages: ImMessage[]) => void
  /** A message has changed in place: a streamed one has grown. */
  onModified: (messages: ImMessage[]) => void
  /** The network is gone, or the kit is no longer ready. */
  onLost: () => void
  onKicked: (type: string) => void
  onUnread: (count: number) => void
}

/** What the app needs of the IM service. All messages are one-to-one. */
export interface ImKit {
  /** Completes when messages can be sent. */
  login: (userID: string, userSig: string) => Promise<void>
  logout: () => Promise<void>
  updateProfile: (profile: { nick: string, avatar: string }) => Promise<void>
  unreadCount: () => number
  /** In milliseconds. */
  serverTime: () => number
  markAllRead: () => Promise<void>
  send: (message: Outgoing, options: SendOptions) => Promise<void>
  history: (peer: string, cursor: string, count: number) => Promise<ImPage>
}

export type CreateKit = (SDKAppID: number, events: KitEvents) => ImKit
