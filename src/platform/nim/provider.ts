import type { MessageExt, NimMessageRecord, UserCard } from '@/models/message/nimMessage'
import type { Report, Roster } from '@/models/message/sessions'

/** An error of the chat service. `msg` is the text message that could not be sent. */
export class NimError extends Error {
  constructor(message: string, readonly msg?: NimMessageRecord) {
    super(message)
  }
}

export type Outgoing
  = | { type: 'text', body: string }
    | { type: 'image' | 'audio' | 'video', path: string }
    | { type: 'custom', subType: number, body: string }

export interface ChannelInfo {
  channelId: string
  name: string
}

export interface Invitation {
  fromAccid: string
  requestId: string
  /** `ext` holds the caller's parameters as JSON text. */
  metaData: { channelInfo: ChannelInfo, ext?: string }
}

export type NimEvent
  = | { event: 'roster', roster: Roster }
    | { event: 'message', message: NimMessageRecord }
    | { event: 'teamReceipts', receipts: { idClient?: string, read: number }[] }
    | { event: 'invited', invitation: Invitation }
    | { event: 'peerJoined', userID: string }
    | { event: 'voiceFinish', sessionId: string }

/** Carries the sound and the picture of one call. */
export interface CallEngine {
  joinChannel: (channelName: string, userID: string) => Promise<void>
  /** Leaves the channel too; the service then writes the record of the call. */
  destroy: () => void
  set: (devices: { microphone: boolean, speaker: boolean, camera: boolean, frontCamera: boolean }) => void
}

/** The service of the older chat, for one user. */
export interface Nim {
  /** The messages, the newest first; loading them marks them as read. */
  history: (sessionId: string) => Promise<NimMessageRecord[]>
  markRead: (sessionId: string) => Promise<void>
  send: (sessionId: string, content: Outgoing, ext: MessageExt) => Promise<NimMessageRecord>
  resend: (msg: NimMessageRecord) => Promise<NimMessageRecord>
  deleteSession: (sessionId: string) => Promise<void>
  blacklist: () => Promise<UserCard[]>
  setBlocked: (account: string, blocked: boolean) => Promise<void>
  report: (account: string, report: Report) => Promise<void>

  callAndInvite: (call: { toAccid: string, type: number, requestId: string, ext: string, attachExt: string }) => Promise<{ channelInfo: ChannelInfo }>
  joinAndAccept: (channelId: string, fromAccid: string, requestId: string) => Promise<void>
  rejectInvite: (channelId: string, fromAccid: string, requestId: string) => Promise<void>
  createEngine: (isVideo: boolean) => CallEngine

  close: () => void
}

/** Completes after the first "roster" event. */
export type ConnectNim = (token: string, onEvent: (event: NimEvent) => void, onLost: () => void) => Promise<Nim>
