import type { Reply } from './callError'
import type { Call } from './httpRequest'
import { isPersonal } from '@/models/account/role'
import { throttle } from '@/models/common/throttle'
import { notice, toast } from '@/platform/dialogs'
import { systemName } from '@/platform/runtime'
import { store } from '@/store'
import { isLost } from './callError'
import { HttpRequest } from './httpRequest'
import { config } from './index'

/** What the request layer asks of the running app. */
export interface AppOperations {
  tokenRenew: () => Promise<string>
  redirectToLogin: () => void
  offerLogin: () => void
  logData: (title: string, content?: Record<string, unknown>) => void
}

export const http = new HttpRequest()

/** Phones would wait ten minutes: their runtime heeds the manifest's limit for uploads and downloads only. */
const ANSWER_LIMIT = 60_000

export const SYSTEM_ERROR = '亲，系统异常，请稍后再试'

export function install(app: AppOperations) {
  const platform = systemName()
  uni.addInterceptor('request', { invoke: (request: UniNamespace.RequestOptions) => void (request.timeout ??= ANSWER_LIMIT) })
  http.setConfig({ baseUrl: config.host })
  http.install({
    headers: call => headers(call, platform),
    standardFields: () => ({ switchXENoRest: store.hideProductPrice ? 1 : 0, appVersion: store.$appVersion }),
    renewSession: app.tokenRenew,
    onSessionEnd: (call) => {
      if (!isMarketing(call))
        app.offerLogin()
    },
    onFailure: (reply, call) => responseError(reply, call, app),
  })
}

/** The marketing service may refuse a session that the backend still knows. */
function isMarketing({ url }: Call): boolean {
  return url.includes(config.marketingHost)
}

function headers({ url }: Call, platform: string): Record<string, string> {
  const token = store.tokenData?.token ?? ''
  if (config.agentHostMarks.some(mark => url.includes(mark)))
    return { Authorization: token && `Bearer ${token}`, Clientid: store.aiClientid ?? '' }
  const shopList = url.includes('getUserRestaurantList')
  return {
    platform,
    'X-Access-Token': token,
    ...((shopList || !store.chooseRole || !isPersonal(store.chooseRole)) && { channelId: config.channelId }),
    ...(config.devHostMarks.some(mark => config.host.includes(mark)) && { VERSION: '1.3' }),
  }
}

const run = (action: () => unknown) => action()
const limited = { 401: throttle(run, 1000), 404: throttle(run, 2000), other: throttle(run, 2000) }
const onceNetwork = oneAtATime()

function responseError(reply: Reply, call: Call, app: AppOperations) {
  const { statusCode, data: body } = reply
  console.warn('请求失败', call.url, reply)
  if (call.once && isLost(reply)) {
    const read = notice('网络异常，暂时无法确认操作是否成功。请先核对，以免重复操作')
    // What else fails meanwhile does so for the same reason.
    onceNetwork(() => read)
  }
  else if (statusCode === 200) {
    if (body?.code === 401 && !isMarketing(call)) {
      app.logData('用户接口返回401了11', { ...expiredRecord(reply, call), funcName: 'responseError' })
      app.redirectToLogin()
    }
    else {
      toast(body?.desc || SYSTEM_ERROR, { duration: 2500 })
    }
  }
  else if (statusCode === 401) {
    limited[401](() => app.logData('用户接口返回401了22', expiredRecord(reply, call)))
  }
  else if (statusCode === 404) {
    limited[404](() => notice(`亲，地址("${body?.path ?? ''}")找不到了，请稍后再试！`))
  }
  else if (statusCode === 503) {
    notice('亲，程序服务异常，请稍后再试')
  }
  else if (body) {
    limited.other(() => notice(body.desc || SYSTEM_ERROR))
  }
  else {
    onceNetwork(async () => notice(networkText(reply.errMsg, await networkType())))
  }
}

function expiredRecord({ statusCode }: Reply, { method, url, data }: Call) {
  const { userInfo, tokenData, lastLoginDate } = store
  return { userInfo, tokenData, options: { method, url, data }, statusCode, lastLoginDate }
}

function networkText(errMsg: string | undefined, network: string): string {
  if (['none', '2g', '3g'].includes(network))
    return '亲，您的网络异常，请检查当前网络设置后再试'
  if (errMsg?.includes('request:fail'))
    return '亲，网络连接超时，请稍候重试!'
  // The runtime calls every reply "ok", also a failure without a text.
  return errMsg && errMsg !== 'request:ok' ? errMsg : '接口访问错误'
}

function networkType(): Promise<string> {
  return new Promise(resolve => uni.getNetworkType({ success: ({ networkType }) => resolve(networkType), fail: () => resolve('') }))
}

/** Drops actions while an earlier one is still under way. */
function oneAtATime() {
  let open = false
  return async (action: () => Promise<unknown>) => {
    if (open)
      return
    open = true
    await action()
    open = false
  }
}
