import { config } from '@/config'
import { recordOf, textOf } from '@/models/common/json'
import { buildRoute } from '@/models/common/route'

const THIRTY_DAYS = 2_592_000

/** Gives the speech service's access token for these credentials. It lives in memory only, until it expires. */
export function speechToken({ apiKey, secretKey }: { apiKey: string, secretKey: string }) {
  let token: Promise<string> | undefined
  let expires = 0

  async function request(): Promise<string> {
    const { data } = await uni.request({
      url: buildRoute(config.baiduASR.tokenUrl, { grant_type: 'client_credentials', client_id: apiKey, client_secret: secretKey }),
      method: 'POST',
      header: { 'Content-Type': 'application/json', 'Accept': 'application/json' },
    })
    const reply = recordOf(data)
    if (!reply.access_token)
      throw new Error(textOf(reply.error_description, '获取语音 Token 失败'))
    expires = Date.now() + (Number(reply.expires_in) || THIRTY_DAYS) * 1000
    return textOf(reply.access_token)
  }

  return (): Promise<string> => {
    if (!token || expires <= Date.now()) {
      // Whoever asks meanwhile waits for the same request.
      expires = Infinity
      token = request()
      token.catch(() => expires = 0)
    }
    return token
  }
}
