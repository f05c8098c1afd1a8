import type { ChatSDK } from '@tencentcloud/lite-chat'
import type { CreateKit, Outgoing, SendOptions } from './kit'
import type { ImMessage } from '@/models/chat/wire/imMessage'
import Sdk from '@tencentcloud/lite-chat'
import { config } from '@/config'
import { onPhone } from '../runtime'

const { EVENT, TYPES } = Sdk

/**
 * Without a connection, the SDK tries ever more rarely while the app is away, up to five minutes apart, and goes on so
 * after the return. News of a network make it try at once; while it is connected they do nothing.
 */
function hurryAfterReturn({ notificationCenter }: { notificationCenter: { emitInnerEvent: (name: string, event: object) => void } }) {
  uni.onAppShow(() => notificationCenter.emitInnerEvent('networkStatusChange', { isNetworkOnline: true, networkType: 'online' }))
}

export const createSdkKit: CreateKit = (SDKAppID, events) => {
  const options = { SDKAppID, scene: config.im.scene || undefined }
  const chat = Sdk.create(options)
  chat.setLogLevel(config.develop ? 0 : 1)
  chat.use({ name: 'HurryAfterReturn', install: hurryAfterReturn })

  /** True during a log-out, which the SDK reports like a lost connection. */
  let isLeaving = false
  const on = <Data>(name: string, listener: (data: Data) => void) => chat.on(name, ({ data }: { data: Data }) => listener(data))
  on<ImMessage[]>(EVENT.MESSAGE_RECEIVED, events.onReceived)
  on<ImMessage[]>(EVENT.MESSAGE_MODIFIED, events.onModified)
  on<number>(EVENT.TOTAL_UNREAD_MESSAGE_COUNT_UPDATED, events.onUnread)
  on<{ type: string }>(EVENT.KICKED_OUT, ({ type }) => events.onKicked(type))
  on(EVENT.SDK_NOT_READY, () => isLeaving || events.onLost())

  /** The SDK takes a user's second log-in for done even without a connection. */
  let isConnected = true
  const isReady = () => isConnected && chat.isReady()
  const waiting: (() => void)[] = []
  const resumeIfReady = () => isReady() && waiting.splice(0).forEach(resume => resume())
  on(EVENT.SDK_READY, resumeIfReady)
  on<{ state: string }>(EVENT.NET_STATE_CHANGE, ({ state }) => {
    isConnected = state === TYPES.NET_STATE_CONNECTED
    resumeIfReady()
    if (state === TYPES.NET_STATE_DISCONNECTED)
      events.onLost()
  })

  return {
    async login(userID, userSig) {
      await chat.login({ userID, userSig })
      if (!isReady())
        await new Promise<void>(resolve => waiting.push(resolve))
    },
    async logout() {
      isLeaving = true
      try {
        await chat.logout()
      }
      finally {
        isLeaving = false
      }
    },
    updateProfile: profile => chat.updateMyProfile(profile),
    unreadCount: () => chat.getTotalUnreadMessageCount(),
    serverTime: () => Number(chat.getServerTime()),
    markAllRead: () => chat.setAllMessageRead({ scope: TYPES.READ_ALL_MSG }),
    send: async (message, options) => chat.sendMessage(await created(chat, message, options), options.onlineUserOnly ? { onlineUserOnly: true } : undefined),
    async history(peer, cursor, count) {
      const query = { conversationID: `C2C${peer}`, nextReqMessageID: cursor || undefined, count }
      const reply = await chat.getMessageList(query)
      return reply.data ?? reply
    },
  }
}

async function created(chat: ChatSDK, message: Outgoing, { to, cloudCustomData }: SendOptions) {
  const carrying = (payload: object) => ({ to, conversationType: TYPES.CONV_C2C, cloudCustomData, payload })
  switch (message.kind) {
    case 'text':
      return chat.createTextMessage(carrying({ text: message.text }))
    case 'custom':
      return chat.createCustomMessage(carrying({ data: message.data }))
    case 'image':
      return chat.createImageMessage(carrying({ file: await chosenFile(message) }))
    case 'file':
      return chat.createFileMessage(carrying({ file: await chosenFile(message) }))
    case 'audio': {
      const { path, milliseconds: duration, size: fileSize } = message
      return chat.createAudioMessage(carrying({ file: onPhone ? { tempFilePath: path, duration, fileSize } : Object.assign(await browserFile(path), { duration }) }))
    }
  }
}

/** A local file in the form in which the runtime's choosers give it. */
async function chosenFile({ path, name, size }: { path: string, name?: string, size?: number }) {
  return onPhone ? { tempFilePaths: [path], tempFiles: [{ path, name, size }] } : browserFile(path, name)
}

async function browserFile(path: string, name?: string): Promise<File> {
  const blob = await (await fetch(path)).blob()
  return new File([blob], name ?? `${Date.now()}.${blob.type.split(/[/;]/)[1]}`, { type: blob.type })
}
