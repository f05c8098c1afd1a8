import type { UserInfo } from '@/models/account/session'
import type { ImLogin } from '@/models/chat/wire/imAccount'
import { config } from '@/config'
import { IM_APP_ID, nickOf, readSignature } from '@/models/chat/wire/imAccount'
import { store } from '@/store'

export function agentToken(): string {
  return store.aiToken || store.tokenData?.token || ''
}

/** Asks the agent service for the signature with which the user logs into IM. The address holds the token: it goes into no log. */
export async function getImUserSig(user: UserInfo): Promise<ImLogin> {
  const token = agentToken()
  const { statusCode, data } = await new Promise<UniNamespace.RequestSuccessCallbackResult>((resolve, reject) => uni.request({
    url: `${config.sockHost}/tencentIm/userSig`,
    header: { Authorization: token && `Bearer ${token}`, Clientid: store.aiClientid ?? '' },
    data: {
      nick: store.chooseRole?.name || nickOf(user),
      faceUrl: user.headImg || '',
      userId: user.userCode || '',
      relationCode: store.chooseRole?.id || '',
      appId: IM_APP_ID,
      token,
      phone: user.phone || user.mobile || '',
    },
    success: resolve,
    fail: ({ errMsg = '' }) => reject(new Error(`userSig 接口请求失败: ${errMsg.replace(/https?:\S+/g, '')}`)),
  }))
  if (statusCode !== 200)
    throw new Error(`userSig 接口请求失败，statusCode=${statusCode}`)
  return readSignature(data)
}
