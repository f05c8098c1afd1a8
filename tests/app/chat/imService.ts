import type { Page } from '@playwright/test'
import { Buffer } from 'node:buffer'

const DESK = '@customer_service_account'

const now = () => Math.floor(Date.now() / 1000)
const bodyOf = (record: object) => [{ MsgType: 'TIMCustomElem', MsgContent: { Data: JSON.stringify(record) } }]

/** Plays the IM service at the level of its packets. */
export class ImService {
  /** Sends a packet to the app. */
  transmit: (text: string) => void = () => {}
  /** Without a network nothing arrives, and a new connection is neither opened nor refused. */
  isReachable = true
  private readonly packets: { command: string, body: any }[] = []
  /** Oldest first. */
  private readonly kept: any[] = []
  private user = ''
  private serial = 0

  named = (command: string) => this.packets.filter(packet => packet.command === command).map(({ body }) => body)
  /** The messages of all users, without the signals to the desk. */
  sent = () => this.named('sendmsg').filter(({ MsgLifeTime }) => MsgLifeTime !== 0)

  take(text: string) {
    const { head, body } = JSON.parse(text)
    const command = head.servcmd.split('.').pop()
    this.packets.push({ command, body })
    // A reconnection doesn't name the user again.
    if (command === 'wslogin')
      this.user = head.identifier ?? this.user
    if (command === 'sendmsg' && body.MsgLifeTime !== 0)
      this.kept.push({ ...body, MsgTimeStamp: now(), TinyId: '1' })
    this.transmit(JSON.stringify({ head: { servcmd: head.servcmd, seq: head.seq }, body: { ActionStatus: 'OK', ErrorCode: 0, ...this.answerTo(command, body) } }))
  }

  /** Sends a message from the desk to the user who is logged in. */
  say(record: object) {
    const { CloudCustomData } = this.sent().at(-1)
    const time = now()
    const message = { From_Account: DESK, To_Account: this.user, TinyId: '2', MsgSeq: ++this.serial, MsgRandom: 1000 + this.serial, MsgTimeStamp: time, MsgClientTime: time, MsgLifeTime: 9999, MsgVersion: 0, MsgBody: bodyOf(record), CloudCustomData }
    this.kept.push(message)
    this.push('im_open_push.msg_push', { Event: 10, C2cMsgArray: [message] })
    return message
  }

  change(message: ReturnType<ImService['say']>, record: object) {
    Object.assign(message, { MsgBody: bodyOf(record), MsgVersion: message.MsgVersion + 1 })
    this.push('im_open_push.msg_push', { C2cMsgModNotifys: [message] })
  }

  /** The account has logged in on another device. */
  kick() {
    this.push('im_open_status.stat_forceoffline', { C2cNotifyMsgArray: [{ KickoutMsgNotify: { KickType: 2, Instid: 7 } }] })
  }

  private push(servcmd: string, event: object) {
    this.transmit(JSON.stringify({ head: { servcmd, seq: ++this.serial }, body: { EventArray: [event] } }))
  }

  private answerTo(command: string, body: any): object {
    switch (command) {
      case 'wslogin':
        return { A2Key: 'a2', TinyId: '1', InstId: 7, HelloInterval: 120, TimeStamp: now() }
      case 'sendmsg':
        return { MsgTime: now() }
      case 'getmsg':
        return { SyncFlag: 2, Cookie: 'c', MsgList: [], EventArray: [], C2cRemainingUnreadList: [], C2cPairUnreadList: [] }
      case 'simple_sig':
        return { rpt_pre_sig: [{ str_upload_url: 'https://files.test/upload', str_download_url: 'https://files.test/im/1.jpg' }] }
      case 'get_imageinfo':
        return { rpt_msg_image_info: [1, 2, 3].map(uint32_image_type => ({ uint32_image_type, str_url: 'https://files.test/im/1.jpg', uint32_width: 9, uint32_height: 9 })) }
      case 'page_get':
        return { CompleteFlag: 1, SessionItem: [] }
      case 'getroammsg':
        return { Complete: 1, MsgList: this.kept.filter(({ From_Account, To_Account }) => [From_Account, To_Account].includes(this.user)) }
      case 'read_all_unread_msg':
        return { C2CReadAllMsg: body.C2CReadAllMsg, GroupReadInfoArray: [] }
      default:
        return { GroupIdList: [], TotalCount: 0, UserProfileItem: [], MuteNotificationsList: [], PeerReadTime: [0], str_cloud_config: '[]', str_purchase_bits: '0' }
    }
  }
}

const isElsewhere = ({ hostname }: URL) => hostname !== '127.0.0.1'

/** The code as it would be built with an IM application id. */
export const withAppId = (code: string) => code.replace(/im:\{SDKAppID:Number\([^)]*\)/, 'im:{SDKAppID:1400000000')

/** Lets the app use the service's own SDK, which then talks to an `ImService` instead. Call it before the page opens. */
export async function withRealSdk(page: Page) {
  const im = new ImService()
  // The SDK would open its socket in a worker, out of a test's reach.
  await page.addInitScript('delete window.Worker')
  await page.route(isElsewhere, route => route.fulfill({ headers: { 'access-control-allow-origin': '*' }, body: '' }))
  await page.route('**/assets/start*.js', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: withAppId(await response.text()) })
  })
  await page.routeWebSocket(isElsewhere, (socket) => {
    if (!im.isReachable)
      return new Promise(() => {})
    im.transmit = text => socket.send(Buffer.from(text))
    socket.onMessage(data => im.isReachable && im.take(String(data)))
  })
  return im
}
