import type { ImReadyReason } from './contract'
import type { UserInfo } from '@/models/account/session'
import { isRecord, textOf } from '../../common/json'

export const IM_APP_ID = 'kelvar'

export interface ImLogin {
  SDKAppID?: number
  userID: string
  userSig: string
  nickName: string
  avatar: string
}

const NICK_POOL = '星辰大海云山川湖明月清风春雨秋雪冬松夏荷晨曦暮霭锦绣琉璃安然静好知足常乐向阳花开心怀感恩行者无疆岁月如歌烟雨江南塞北孤鸿青竹白鹭'

export function buildDefaultNick(user?: UserInfo): string {
  const word = Array.from({ length: 4 }, () => NICK_POOL[Math.floor(Math.random() * NICK_POOL.length)]).join('')
  return word + textOf(user?.phone, user?.mobile, user?.userPhone, user?.tel).slice(-4)
}

export function nickOf(user?: UserInfo): string {
  return user?.userName || user?.userCode || buildDefaultNick(user)
}

/** Reads the body of the signature service's reply. */
export function readSignature(body: unknown): ImLogin {
  const record = isRecord(body) && (body.code === 0 || body.code === 200) && body.data ? body.data : body
  if (!isRecord(record))
    throw new Error('userSig 接口返回数据格式异常')
  const userID = textOf(record.userID, record.userId, record.userid)
  const userSig = textOf(record.userSig, record.sig, record.usersig)
  if (!userID || !userSig)
    throw new Error('userSig 接口未返回有效凭证（userID/userSig 缺失）')
  const SDKAppID = Number(record.SDKAppID || record.sdkAppId) || undefined
  return { userID, userSig, SDKAppID, nickName: textOf(record.nickName, record.nick), avatar: textOf(record.avatar, record.faceUrl) }
}

export function kickReason(type: string): ImReadyReason {
  if (type === 'userSigExpired')
    return { type, reason: 'userSigExpired', text: '登录凭证过期' }
  if (type === 'multipleAccount' || type === 'multipleDevice')
    return { type, reason: 'kickedOutMulti', text: '账号在其他设备登录，当前连接已断开' }
  if (type === 'REST_API_Kick')
    return { type, reason: 'kickedOutApi', text: '账号被管理员强制下线' }
  return { type, reason: 'kickedOut', text: '连接已断开' }
}
