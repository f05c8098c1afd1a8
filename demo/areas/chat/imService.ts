import type { WebSocket } from 'ws'
import type { ImPage } from '../../../src/models/chat/wire/imMessage'
import type { Json } from '../../../src/models/common/json'
import type { Outgoing, SendOptions } from '../../../src/platform/im/kit'
import type { OpenAsk } from '../../answer'
import type { World } from '../../world'
import type { Mailbox } from './mailbox'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { Bytes, EXPIRED, need, Refusal } from '../../answer'
import { answerCalls } from '../../line'
import { onMessage, onSignal } from './desk'
import { DESK, mailboxOf } from './mailbox'

export function userSig({ world, user, data }: OpenAsk) {
  need(data, 'userId', 'appId', 'nick')
  if (!user || user.info.userCode !== data.userId)
    return EXPIRED
  return { code: 200, data: { userId: data.userId, userSig: mailboxOf(world, data.userId).userSig, sdkAppId: 1400000000, nick: data.nick } }
}

export async function imUpload({ world, data, headers }: OpenAsk) {
  const file = data.file as File
  const path = `/im/${world.nextId()}`
  world.files.set(path, new Bytes(file.type, Buffer.from(await file.arrayBuffer())))
  return { url: `http://${headers.host}${path}` }
}

/** The server to which the app's `demoKit.ts` connects. */
export function imSocket(socket: WebSocket, { world, headers }: OpenAsk) {
  let mailbox: Mailbox | undefined

  function perform(name: string, data: any): unknown {
    if (name === 'login') {
      if (mailboxOf(world, data.userID).userSig !== data.userSig)
        throw new Refusal('UserSig 无效')
      mailbox = mailboxOf(world, data.userID)
      mailbox.host = headers.host
      return mailbox.logIn(socket)
    }
    if (mailbox?.socket !== socket)
      throw new Refusal('用户未登录')
    if (name === 'markAllRead')
      return mailbox.markRead()
    if (name === 'history')
      return history(mailbox, data)
    if (name === 'send')
      return accept(world, mailbox, data)
  }

  answerCalls(socket, perform)
}

function history({ messages }: Mailbox, { cursor, count }: { cursor: string, count: number }): ImPage {
  const end = cursor ? messages.findIndex(({ ID }) => ID === cursor) : messages.length
  const start = Math.max(0, end - count)
  return { messageList: messages.slice(start, end), nextReqMessageID: start ? messages[start].ID : '', isCompleted: !start }
}

function accept(world: World, mailbox: Mailbox, message: Outgoing & SendOptions) {
  if (message.to !== DESK)
    throw new Refusal('接收方不存在')
  const custom = message.kind === 'custom' ? JSON.parse(message.data) : {}
  if (!message.onlineUserOnly)
    mailbox.keep('out', ...stored(message), message.cloudCustomData)
  if (custom.customerServicePlugin === 0)
    return onSignal(mailbox, custom)
  const context = { ...JSON.parse(message.cloudCustomData), ...custom, ...message.kind === 'text' && { content: message.text } }
  // A question may come as several messages; it is answered after the last one.
  const parts = (context.pictures?.length ?? 0) + (context.audio ? 1 : 0)
  const arrived = mailbox.messages.filter(({ cloudCustomData }) => cloudCustomData === message.cloudCustomData).length
  if (message.kind === 'custom' || arrived % (parts || 1) === 0)
    onMessage(world, mailbox, context)
}

function stored(message: Outgoing): [type: string, payload: Json] {
  switch (message.kind) {
    case 'text':
      return [ImType.Text, { text: message.text }]
    case 'custom':
      return [ImType.Custom, { data: message.data }]
    case 'image':
      return [ImType.Image, { imageInfoArray: [{ imageUrl: message.path }] }]
    case 'audio':
      return [ImType.Audio, { url: message.path, second: message.milliseconds / 1000 }]
    case 'file':
      return [ImType.File, { fileUrl: message.path, fileName: message.name }]
  }
}
