/*
 * Creates an inbox and fills it with two conversations. The messages go through `receive` like
 * live ones, so unread counts and session order come about in the usual way. The sound that some
 * of them refer to is generated here and put among the world's files. No socket is set yet, so the
 * app learns of all this from the roster that follows its login.
 */
import type { World } from '../../world'
import type { Said } from './inbox'
import { Buffer } from 'node:buffer'
import { wavFile } from '../../../src/models/common/wav'
import { SubType } from '../../../src/models/message/nimMessage'
import { Bytes } from '../../answer'
import { MINUTE } from '../../clock'
import { HEADQUARTERS, Inbox, people, SERVICE_TEAM } from './inbox'

const COUPONS = [
  { discountType: '1', discountValue: '12.00', title: '满200可用', description: '周末备货券', remark: '全场通用' },
  { discountType: '2', discountValue: '95', title: '满100可用', description: '蔬菜折扣券', remark: '限蔬菜类商品' },
]

/** A service team and a driver have written, between them in every kind of message. */
export function seedInbox(world: World, account: string, host?: string): Inbox {
  // 24,000 samples at 8,000 a second last three seconds, which is the `duration` of the audio
  // message below. Dividing by 10 keeps the tone quiet.
  const tone = Float32Array.from({ length: 24_000 }, (_, n) => Math.sin(n / 3) / 10)
  world.files.set('/nim/tone.wav', new Bytes('audio/wav', Buffer.from(wavFile(tone, 8000))))
  // The host comes from the request that opened the socket, so the address leads back to the
  // server the app has reached.
  const sound = `http://${host}/nim/tone.wav`
  // `Number` makes sure that 50 is added: to a price held as text, "1200", it would be appended as
  // "120050".
  const products = world.goods.slice(0, 2).map(({ id, productName, picUrl, normWeChartVo: [{ id: skuId, truePrice }] }) =>
    ({ productId: id, productName, productThumbnailPic: picUrl, shopName: '平台自营', skuList: [{ skuId, truePrice, originalPrice: Number(truePrice) + 50 }] }))

  // Keys are session ids. Each list runs from oldest to newest, because `receive` puts every
  // message in front of those before it.
  const conversations: Record<string, Said[]> = {
    [`team-${SERVICE_TEAM.teamId}`]: [
      { type: 'notification', attach: { type: 'addTeamMembers', accounts: [HEADQUARTERS], users: people } },
      { type: 'custom', attach: { subType: SubType.Notice, body: JSON.stringify({ contentMessage: '您好，有问题随时在这里找我。' }) } },
      { type: 'file', attach: { name: '本周报价单.xlsx', ext: 'xlsx', size: 48_230 } },
      { type: 'custom', attach: { subType: SubType.NewProducts, body: JSON.stringify(products) } },
      { type: 'custom', attach: { subType: SubType.Coupons, body: JSON.stringify(COUPONS) } },
    ],
    [`p2p-${people.at(-1)!.account}`]: [
      { type: 'custom', subType: SubType.VoiceCall, body: '通话时长', ext: JSON.stringify({ duration: 42_000 }) },
      { type: 'audio', attach: { url: sound }, ext: JSON.stringify({ duration: 3 }) },
      { type: 'video', attach: { url: sound, poster: 'pictures/articulated-lorry.svg' } },
      { type: 'image', attach: { url: 'pictures/package.svg' } },
      { type: 'text', body: '货放在后厨门口了。要我打给您，就回复“回电”。' },
    ],
  }
  const inbox = new Inbox(world, account)
  // The first message of a conversation is 60 minutes old and each next one 6 minutes younger, so
  // the fifth is 36 minutes old. A twelfth would lie in the future.
  for (const [sessionId, messages] of Object.entries(conversations))
    messages.forEach((said, n) => inbox.receive(sessionId, { ...said, time: world.now() - (60 - n * 6) * MINUTE }))
  return inbox
}
