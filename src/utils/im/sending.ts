import type { Outgoing } from '@/platform/im/kit'
import { config } from '@/config'
import { wholeSeconds } from '@/models/chat/message'
import { IM_APP_ID, nickOf } from '@/models/chat/wire/imAccount'
import { isWebAddress } from '@/models/common/route'
import { onPhone } from '@/platform/runtime'
import { store } from '@/store'
import { ofPhone } from '@/store/stored'
import { agentToken } from './imSigApi'
import { timUtil, warn } from './timUtil'

/** The size of a recording at 48 kbit/s. */
const BYTES_A_SECOND = 6144

let conversationId = ''

export function setConversationId(id = '') {
  conversationId = id
}

/** Tells the peer who writes, for which shop and in which conversation, and lets it act for the user. */
function standardCustomData(): string {
  const { userInfo, chooseRole } = store
  return JSON.stringify({
    ChannelType: config.channelType,
    Source: config.appId,
    ConversationId: conversationId,
    Latitude: ofPhone.latitude.read() || '',
    Longitude: ofPhone.longitude.read() || '',
    nick: nickOf(userInfo),
    faceUrl: userInfo?.headImg || '',
    userId: userInfo?.userCode || '',
    relationCode: chooseRole?.id || '',
    AppId: IM_APP_ID,
    appId: IM_APP_ID,
    token: agentToken(),
  })
}

/** Custom data from the caller replaces all of the standard record. */
function send(message: Outgoing, customData?: string, onlineUserOnly = false) {
  return timUtil.send(message, { cloudCustomData: customData || standardCustomData(), onlineUserOnly })
}

export function sendText(text: string, customData?: string) {
  return send({ kind: 'text', text }, customData)
}

export function sendCustom(payload: object, customData?: string, { onlineUserOnly = false } = {}) {
  return send({ kind: 'custom', data: JSON.stringify(payload) }, customData, onlineUserOnly)
}

export async function sendImageList(list: string[]) {
  if (list.length)
    await sendCustom({ customerServicePlugin: 0, type: 'ImageList', list })
}

export function sendImage(address: string, customData?: string) {
  return sendMedia('图片', address, customData, async path => ({ kind: 'image', path: absolute(path), size: await sizeOf(path) }))
}

export function sendFile(address: string, name?: string) {
  return sendMedia('文件', address, undefined, path => ({ kind: 'file', path, name: name || path.split('/').pop() || 'file' }))
}

export function sendAudio(address: string, seconds = 1, customData?: string, size = 0) {
  const length = wholeSeconds(seconds)
  return sendMedia('语音', address, customData, path => ({
    kind: 'audio',
    path,
    milliseconds: length * 1000,
    size: size > 0 ? Math.floor(size) : length * BYTES_A_SECOND,
  }))
}

/** Sends a local file, or the one at a web address; if the latter fails, the address is sent as a text. */
async function sendMedia(label: string, address: string, customData: string | undefined, message: (path: string) => Outgoing | Promise<Outgoing>) {
  timUtil.readyKit()
  if (!isWebAddress(address))
    return send(await message(address), customData)
  try {
    const { statusCode, tempFilePath } = await uni.downloadFile({ url: address })
    if (statusCode !== 200 || !tempFilePath)
      throw new Error(`${label}下载失败`)
    await send(await message(tempFilePath), customData)
  }
  catch (error) {
    warn(`${label}消息发送失败，降级为文本链接`)(error)
    await sendText(`[${label}] ${address}`, customData)
  }
}

function absolute(path: string): string {
  return (onPhone && plus.io.convertLocalFileSystemURL(path)) || path
}

function sizeOf(filePath: string): Promise<number> {
  return uni.getFileInfo({ filePath }).then(({ size }) => size, () => 0)
}
