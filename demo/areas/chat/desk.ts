import type { ImMessage } from '../../../src/models/chat/wire/imMessage'
import type { Json } from '../../../src/models/common/json'
import type { World } from '../../world'
import type { Mailbox } from './mailbox'
import type { Question } from './world'
import { setTimeout as sleep } from 'node:timers/promises'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { orderState } from '../../../src/models/common/codeTexts'
import { amountsOf, ordersOfBuyer } from '../order/world'
import { BREAKDOWN, BUSY, speak } from './streaming'
import { agentOf, questionOf, record } from './world'

const SEAT = { role: 'seat' }
const RATINGS = ['非常不满意', '不满意', '一般', '满意', '非常满意'].map((content, n) => ({ id: String(101 + n), content }))

const signal = (mailbox: Mailbox, src: string, members: Json = {}, custom?: Json) => mailbox.deliverCustom({ customerServicePlugin: 0, src, ...members }, custom)
const seatStatus = (mailbox: Mailbox, content: string, waitingQueueLength?: number) => signal(mailbox, '26', { content: { command: 'updateSeatStatus', content, waitingQueueLength } })

/** The bot answers until the user asks for a human. */
export function onMessage(world: World, mailbox: Mailbox, context: Json) {
  const question = questionOf(world.users.find(({ info }) => info.userCode === mailbox.userCode)!, context)
  mailbox.conversationId = question.conversationId
  const answer = mailbox.desk !== 'bot' ? asHuman : question.content.includes('人工') ? handOver : asBot
  answer(world, mailbox, question).catch(error => console.error('演示后台', error))
}

export function onSignal(mailbox: Mailbox, payload: Json) {
  mailbox.signals.push(payload)
  if (payload.src === '27' && mailbox.desk !== 'bot') {
    mailbox.desk = 'bot'
    seatStatus(mailbox, 'outSeat')
    askForRating(mailbox)
    signal(mailbox, '19')
  }
  if (payload.src === '24')
    askForRating(mailbox)
  if (payload.src === '10')
    keepRating(mailbox, payload.menuSelected as Json)
}

async function asBot(world: World, mailbox: Mailbox, question: Question) {
  const custom = { conversationId: question.conversationId }
  if (question.content === BREAKDOWN)
    return void mailbox.deliverCustom({ vchat: 1, kind: 'error', message: BUSY }, custom)
  let stream: ImMessage | undefined
  let markdown = ''
  for await (const { type, text } of speak(world, question)) {
    if (type === 'reasoning') {
      mailbox.deliverCustom({ vchat: 1, kind: 'reasoning', content: text }, custom)
      continue
    }
    markdown += text
    if (stream)
      mailbox.modify(stream, { markdown })
    else
      stream = mailbox.deliver(ImType.Stream, { markdown }, custom)
  }
  if (stream)
    mailbox.modify(stream, { markdown, isStreamEnded: true })
  mailbox.deliverCustom({ vchat: 1, kind: 'end', content: markdown }, custom)
}

async function handOver(world: World, mailbox: Mailbox, question: Question) {
  const { pace } = agentOf(world)
  record(world, question, { type: 'USER', content: question.content })
  mailbox.desk = 'queue'
  for (const place of [2, 1]) {
    seatStatus(mailbox, 'queuing', place)
    await sleep(pace.first * 3)
  }
  mailbox.desk = 'seat'
  seatStatus(mailbox, 'inSeat')
  mailbox.deliver(ImType.Text, { text: '您好，我是客服小林，请问有什么可以帮您？' }, SEAT)
}

async function asHuman(world: World, mailbox: Mailbox, { content, buyer }: Question) {
  await sleep(agentOf(world).pace.first)
  if (mailbox.desk === 'queue')
    return void signal(mailbox, '37', { content: '客服正在接待其他顾客，请稍候' })
  const [order] = ordersOfBuyer(world, buyer)
  if (!order || !content.includes('订单'))
    return void mailbox.deliver(ImType.Text, { text: '好的，已经帮您记下了，我马上处理。' }, SEAT)
  const [{ goods }] = order.lines
  const customField = [
    { name: '订单号', value: order.bookCode },
    { name: '订单状态', value: orderState(order.state), customValue: order.state },
    { name: '订单金额', value: `¥${(amountsOf(order).bookPrice / 100).toFixed(2)}` },
  ]
  signal(mailbox, '28', { content: { guide: '您要咨询的是这个订单吗？', name: goods.productName, desc: `共${order.lines.length}种商品`, pic: `http://${mailbox.host}/${goods.picUrl}`, orderId: order.id, customField } }, SEAT)
}

function askForRating(mailbox: Mailbox) {
  signal(mailbox, '9', { menuContent: { head: '请对本次服务做出评价', tail: '感谢您的评价，祝您生意兴隆！', menu: RATINGS, sessionId: `session-${mailbox.messages.length}` } })
}

/** Marks the rating as given in the message that asked for it, so that the history shows it. */
function keepRating({ messages }: Mailbox, menuSelected: Json) {
  for (const { payload } of messages.filter(({ type }) => type === ImType.Custom)) {
    const asked = JSON.parse(String(payload.data))
    if (asked.menuContent?.sessionId === menuSelected.sessionId)
      payload.data = JSON.stringify({ ...asked, menuContent: { ...asked.menuContent, menuSelected } })
  }
}
