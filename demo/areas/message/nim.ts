/*
 * Plays the chat server and the people at the other end of it. A connection starts with `login` as
 * its only operation; a successful login replaces that with the chat and call operations for the
 * user's inbox. A sent message is stored at once and answered a little later, and that answer can
 * start a call through `ring`. The inbox outlives the connection, while the current call belongs
 * to the connection alone.
 */
import type { WebSocket } from 'ws'
import type { NimMessageRecord } from '../../../src/models/message/nimMessage'
import type { OpenAsk } from '../../answer'
import type { World } from '../../world'
import type { Inbox } from './inbox'
import { contentOf, isTeamSession, peerOf, SubType } from '../../../src/models/message/nimMessage'
import { found, need, Refusal } from '../../answer'
import { answerCalls } from '../../line'
import { inboxesOf, people } from './inbox'
import { seedInbox } from './inboxSeed'

type Operations = Record<string, (data: any) => unknown>

/**
 * By the kind that `contentOf` finds in a message; any other kind gets the general reply in
 * `answer`.
 */
const REPLIES: Partial<Record<string, string>> = {
  picture: '照片看到了。',
  voice: '语音听到了。',
  order: '这一单我看到了，马上帮您确认。',
  product: '这个商品有货，放心下单。',
}

/**
 * The delay lets an operation return its result before the other side reacts.
 */
const soon = (action: () => void) => setTimeout(action, 800)

function knownPerson(account: string) {
  return found(people.find(person => person.account === account), '用户不存在')
}

/** Whoever is written to reads and answers; "回电" makes them call. */
function chatting(world: World, inbox: Inbox, ring: (account: string) => void): Operations {
  // The count is removed before the roster goes out, so the app sees the session as read.
  function markRead({ sessionId }: { sessionId: string }) {
    inbox.unread.delete(sessionId)
    inbox.tellRoster()
  }

  function answer(message: NimMessageRecord) {
    const { sessionId, idClient, time, body } = message
    // This is the very object stored in the inbox, so `history` shows the new status from now on.
    message.status = 'read'
    // Team receipts have an event of their own. Those of a private session travel with the roster,
    // so they are stored before `receive` sends one.
    if (isTeamSession(sessionId))
      inbox.tell({ event: 'teamReceipts', receipts: [{ idClient, read: 1 }] })
    else
      inbox.receipts[sessionId] = Math.max(time, world.now())
    // If the account has been blocked since the message was sent, `receive` drops this reply.
    inbox.receive(sessionId, { type: 'text', body: REPLIES[contentOf(message)?.kind ?? ''] ?? '好的，收到。' })
    if (body === '回电' && !isTeamSession(sessionId))
      ring(peerOf(sessionId))
  }

  return {
    markRead,
    history(data) {
      // Opening a conversation counts as reading it.
      markRead(data)
      return inbox.messages.filter(({ sessionId }) => sessionId === data.sessionId)
    },
    // `prevIdClient` is split off so that it isn't stored with the message.
    send({ prevIdClient, ...sent }) {
      need(sent, 'idClient', 'sessionId', 'type')
      if (inbox.blocked.has(peerOf(sent.sessionId)))
        throw new Refusal('对方在黑名单中')
      const message = inbox.add(sent.sessionId, sent)
      soon(() => answer(message))
      return message
    },
    deleteSession(data) {
      // The messages go first, so the roster that `markRead` sends no longer lists the session.
      inbox.messages = inbox.messages.filter(({ sessionId }) => sessionId !== data.sessionId)
      markRead(data)
    },
    blacklist: () => people.filter(({ account }) => inbox.blocked.has(account)),
    setBlocked({ account, blocked }) {
      // An unknown account is refused both when blocking and when unblocking.
      inbox.blocked[blocked ? 'add' : 'delete'](knownPerson(account).account)
      inbox.tellRoster()
    },
    report(report) {
      need(report, 'account')
      inbox.reports.push(report)
    },
  }
}

/** Everybody takes a call. */
function calling(world: World, inbox: Inbox) {
  // There is one call at a time, and opening another replaces it. `since` is missing until the
  // other side has joined.
  let call: { peer: string, type: number, channelId: string, requestId: string, since?: number } | undefined

  // `requestId` comes from whoever starts the call: the app in `callAndInvite`, this server in
  // `ring`.
  function open(peer: string, type: number, requestId: string) {
    call = { peer, type, requestId, channelId: String(world.nextId()) }
    return { channelId: call.channelId, name: `call-${call.channelId}` }
  }

  function checkInvitation(ids: { channelId: string, requestId: string }) {
    // Both ids must be those of the current call, so an invitation to a replaced call is refused.
    if (ids.channelId !== call?.channelId || ids.requestId !== call.requestId)
      throw new Refusal('邀请不存在')
  }

  function finish(body: string) {
    // A call that has already ended leaves no second message.
    if (!call)
      return
    // Milliseconds since the other side joined, or 0 for a call that was never taken up.
    const ext = JSON.stringify({ duration: call.since ? world.now() - call.since : 0 })
    // `add` only stores the message and renews the roster, so the message itself is told
    // separately. It counts as sent by the account, whoever called.
    inbox.tell({ event: 'message', message: inbox.add(`p2p-${call.peer}`, { type: 'custom', subType: call.type, body, ext }) })
    call = undefined
  }

  function ring(fromAccid: string) {
    const requestId = String(world.nextId())
    // The call is opened before the invitation goes out, so that accepting or rejecting it finds
    // matching ids.
    const channelInfo = open(fromAccid, SubType.VoiceCall, requestId)
    inbox.tell({ event: 'invited', invitation: { fromAccid, requestId, metaData: { channelInfo, ext: JSON.stringify({ voiveType: SubType.VoiceCall }) } } })
  }

  const operations: Operations = {
    callAndInvite: ({ toAccid, type, requestId }) => ({ channelInfo: open(knownPerson(toAccid).account, type, requestId) }),
    joinAndAccept: checkInvitation,
    rejectInvite(ids) {
      checkInvitation(ids)
      finish('已拒绝')
    },
    joinChannel() {
      // The call is held on to here, so that the delayed step below can tell whether it is still
      // the current one and doesn't announce a partner who belongs to an ended call.
      const joined = found(call, '通话已结束')
      soon(() => {
        joined.since = world.now()
        if (call === joined)
          inbox.tell({ event: 'peerJoined', userID: joined.peer })
      })
    },
    // A call that was taken up ends with its duration, one that wasn't as cancelled.
    leaveChannel: () => finish(call?.since ? '通话时长' : '已取消'),
  }
  return { ring, operations }
}

/** The server to which the app's `demoProvider.ts` connects. */
export function nimSocket(socket: WebSocket, { world, headers }: OpenAsk) {
  let operations: Operations = { login }

  function login({ token }: { token: string }) {
    const user = world.users.find(({ info }) => info.userCode === world.sessions.get(token)?.userCode)
    const account = found(user, '用户未登录').info.userId!
    // An account is seeded at its first login only; later logins find their messages as they left
    // them.
    const inbox = inboxesOf(world).get(account) ?? seedInbox(world, account, headers.host)
    const calls = calling(world, inbox)
    inboxesOf(world).set(account, inbox)
    operations = { ...chatting(world, inbox, calls.ring), ...calls.operations }
    // The newest connection takes over the inbox's events. It must be set before the roster is
    // told, or the app wouldn't get it.
    inbox.socket = socket
    inbox.tellRoster()
    return account
  }

  // `operations` is looked up at each call, so the set put in place by `login` takes effect on the
  // same socket.
  answerCalls(socket, (name, data) => found(operations[name], '用户未登录')(data))
}
