/*
 * Keeps the chat state of one account and pushes changes to its socket as JSON events. A message
 * from somebody else goes through `receive`, which counts it as unread and hands it to `add`;
 * `add` stores it and sends a new roster. The roster is built afresh each time from the messages,
 * unread counts, receipts and blocked accounts. State is kept even while no socket is set, and
 * events are then dropped.
 */
import type { WebSocket } from 'ws'
import type { NimMessageRecord, UserCard } from '../../../src/models/message/nimMessage'
import type { Report, Roster } from '../../../src/models/message/sessions'
import type { NimEvent } from '../../../src/platform/nim/provider'
import type { World } from '../../world'
import { isTeamSession, peerOf } from '../../../src/models/message/nimMessage'
import { part } from '../../part'
import { advisers } from '../account/people'
import { drivers } from '../order/records'

export const HEADQUARTERS = 'customer-service'
/**
 * `teamId` is bare here, while session ids and the key in `userTeamData` put "team-" in front of
 * it.
 */
export const SERVICE_TEAM = { teamId: '9001', name: '总部客服', owner: HEADQUARTERS, serverExt: JSON.stringify([{ mainUserId: HEADQUARTERS, type: 1 }]) }

/**
 * A driver must stay last, because the seed takes the last card as the partner of its private
 * conversation.
 */
export const people: (UserCard & { account: string })[] = [
  { account: HEADQUARTERS, nick: '客服小满', avatar: 'pictures/headphone.svg' },
  ...advisers.map(({ mainUserId, bdName, bdIcon }) => ({ account: mainUserId, nick: bdName, avatar: bdIcon })),
  ...drivers.map(({ mobile, name }) => ({ account: `driver-${mobile}`, nick: `司机-${name}`, avatar: 'pictures/delivery-truck.svg' })),
]

export type Said = Partial<NimMessageRecord> & { type: string }

/** What the older chat service keeps for one account. */
export class Inbox {
  /** The newest first. */
  messages: NimMessageRecord[] = []
  /**
   * Accounts, not session ids.
   */
  readonly blocked = new Set<string>()
  readonly reports: Report[] = []
  /**
   * By session id; a session that has been read has no entry.
   */
  readonly unread = new Map<string, number>()
  /**
   * By session id, the time up to which the other side has read.
   */
  readonly receipts: Record<string, number> = {}
  socket?: WebSocket

  constructor(private readonly world: World, readonly account: string) {}

  tell(event: NimEvent) {
    this.socket?.send(JSON.stringify(event))
  }

  /** Keeps a message without sending it to the app. */
  add(sessionId: string, said: Said): NimMessageRecord {
    // The defaults stand before `said`, so a message can bring its own `idClient`, sender, flow
    // and time. The session, server id and status come after it and can't be overridden.
    const id = String(this.world.nextId())
    const message = { idClient: id, from: this.account, flow: 'out', time: this.world.now(), ...said, sessionId, idServer: id, status: 'sent' }
    this.messages.unshift(message)
    this.tellRoster()
    return message
  }

  receive(sessionId: string, said: Said) {
    // Whatever arrives in a team session counts as written by headquarters, so blocking that
    // account silences the team too.
    const from = isTeamSession(sessionId) ? HEADQUARTERS : peerOf(sessionId)
    if (this.blocked.has(from))
      return
    // The count goes up before `add` runs, because the roster that `add` sends already reports it.
    this.unread.set(sessionId, (this.unread.get(sessionId) ?? 0) + 1)
    // `add` runs first, as part of the argument, so the roster event leaves before the message
    // event.
    this.tell({ event: 'message', message: this.add(sessionId, { from, flow: 'in', ...said }) })
  }

  tellRoster() {
    // Messages are newest first and a set keeps the order of first appearance, so the session with
    // the latest message leads. Sessions with blocked accounts are left out, but their messages
    // are kept.
    const sessionIds = [...new Set(this.messages.map(({ sessionId }) => sessionId))].filter(id => !this.blocked.has(peerOf(id)))
    const roster: Roster = {
      nimAccountInfo: { account: this.account },
      sessionList: sessionIds.map(id => ({ id, sessionId: id, to: peerOf(id), unread: this.unread.get(id), lastMsg: this.messages.find(({ sessionId }) => sessionId === id) })),
      sessionName: {},
      imUserListData: Object.fromEntries(people.map(card => [card.account, card])),
      serviceTeamList: [SERVICE_TEAM],
      serviceTeamData: { [SERVICE_TEAM.teamId]: SERVICE_TEAM },
      userTeamList: [SERVICE_TEAM],
      userTeamData: { [`team-${SERVICE_TEAM.teamId}`]: SERVICE_TEAM },
      receiptsMsgs: this.receipts,
    }
    this.tell({ event: 'roster', roster })
  }
}

/** Inboxes by account. */
export const inboxesOf = part(() => new Map<string, Inbox>())
