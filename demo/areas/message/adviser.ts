/*
 * Runs the adviser chat over a WebSocket, with canned replies in the adviser's name. adviserSocket
 * handles one connection: it logs in by session token, opens a Talk and then takes history and
 * message packets for it. Talks are kept by visitor and shop in adviserTalksOf, so they outlive a
 * connection, and opening one again points it at the new socket. Talk.say stores an entry and
 * sends it in one step.
 */
import type { WebSocket } from 'ws'
import type { PurchaseCard, TalkEntry } from '../../../src/models/message/adviserTalk'
import type { OpenAsk } from '../../answer'
import type { World } from '../../world'
import { sum } from '../../../src/models/common/lists'
import { Pid, TalkType } from '../../../src/models/message/adviserTalk'
import { HOUR } from '../../clock'
import { part } from '../../part'
import { helpOrder } from './helpOrder'

const BATCH = 20

/** A chat between a shop's user and the shop's adviser. */
export class Talk {
  /** The oldest first. */
  readonly entries: TalkEntry[] = []
  readTime = 0
  socket?: WebSocket

  constructor(private readonly world: World, readonly talkId: number, readonly adviser: string) {}

  /**
   * Without a socket the packet is dropped. JSON.stringify leaves out serNO when it is undefined.
   */
  tell(pid: number, data: object, serNO?: number) {
    this.socket?.send(JSON.stringify({ pid, data, serNO }))
  }

  /**
   * push returns the new length, which equals the serNO just stored, so the third entry is also
   * sent as number 3. Numbers stay gapless as long as entries are never removed.
   */
  say(type: number, content: string, fromUserCode = this.adviser, time = this.world.now()) {
    const message = { talkId: this.talkId, type, content, fromUserCode, time }
    this.tell(Pid.Message, message, this.entries.push({ ...message, serNO: this.entries.length + 1 }))
  }
}

/** Chats by user and shop. */
export const adviserTalksOf = part(() => new Map<string, Talk>())

function newTalk(world: World, adviser: string, relationCode: string): Talk {
  const talk = new Talk(world, world.nextId(), adviser)
  const orderCode = `H${relationCode}`
  const lines = helpOrder(world, orderCode)
  const card: PurchaseCard = {
    orderCode,
    title: '采买清单',
    desc: lines.map(({ goods }) => goods.productName).join('、'),
    price: sum(lines.map(({ pack, amount }) => Number(pack.truePrice) * amount)),
    remark: '数量可以自己改',
  }
  // No socket is attached yet, so these two lines are only stored; the client gets them by asking
  // for history.
  talk.say(TalkType.Text, '老板您好，我按您上周的用量配了一份清单，您看看。', adviser, world.now() - HOUR)
  talk.say(TalkType.Purchase, JSON.stringify(card), adviser, world.now() - HOUR)
  return talk
}

/** The first frame is the login; packets follow. */
export function adviserSocket(socket: WebSocket, { world }: OpenAsk) {
  let visitorCode: string | undefined
  let talk: Talk | undefined

  // Sets visitorCode only for a known token; otherwise the socket is closed.
  function logIn(token: string) {
    visitorCode = world.sessions.get(token)?.userCode
    return visitorCode ? socket.send(JSON.stringify({ pid: Pid.Ready })) : socket.close()
  }

  function open({ customerCode, relationCode }: { customerCode: string, relationCode: string }) {
    const key = `${visitorCode} ${relationCode}`
    talk = adviserTalksOf(world).get(key) ?? newTalk(world, customerCode, relationCode)
    adviserTalksOf(world).set(key, talk)
    talk.socket = socket
    // Milliseconds are rounded up to whole seconds, so 1500 becomes 2 and the time never falls
    // before the actual reading.
    talk.tell(Pid.Open, { talkId: talk.talkId, visitorCode, customerLastReadTime: Math.ceil(talk.readTime / 1000) })
  }

  // The talk comes as an argument, so a delayed reply goes to the chat it belongs to even if the
  // visitor has opened another meanwhile.
  function answer(talk: Talk, type: number) {
    // A message carries the client's time, which may be ahead of the world's clock; the maximum
    // makes sure it counts as read.
    talk.readTime = Math.max(world.now(), talk.entries.at(-1)!.time)
    talk.tell(Pid.Read, { fromUserCode: talk.adviser, time: talk.readTime })
    talk.say(TalkType.Text, type === TalkType.Picture ? '照片看到了，我帮您问问仓库。' : '收到，我马上帮您看看。')
  }

  socket.on('message', (text) => {
    const { token, pid, data } = JSON.parse(String(text))
    if (!visitorCode)
      return logIn(token)
    if (pid === Pid.Open)
      return open(data)
    if (!talk || data.talkId !== talk.talkId)
      return
    if (pid === Pid.History) {
      // Sends a batch before lastSerNO, the latest first. Out of 45 entries, a request without
      // lastSerNO gets 45 down to 26, and one with 26 gets 25 down to 6.
      const earlier = talk.entries.filter(({ serNO }) => serNO < (data.lastSerNO ?? Infinity)).slice(-BATCH).reverse()
      talk.tell(Pid.History, { result: earlier.map(({ serNO, ...message }) => ({ serNO, data: JSON.stringify(message) })) })
    }
    if (pid === Pid.Message) {
      // Goes through say, so the visitor gets the message back with its serNO. An undefined time
      // falls back to the world's clock.
      talk.say(data.type, data.content, visitorCode, data.time)
      setTimeout(answer, 800, talk, data.type)
    }
  })
}
