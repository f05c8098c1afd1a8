import type { Reply } from './callError'
import type { None } from './endpoint'
import { isSet } from '@/models/common/codes'
import { sleep } from '@/models/common/throttle'
import { ABANDONED, CallError, failedCall, isExpired } from './callError'
import { REQUIRED } from './endpoint'

export type Method = 'GET' | 'POST' | 'DELETE'

/** The fields that a caller gives with a call. The four below steer the request layer, all others are the backend's. */
export interface CallRecord {
  /** Shows no message, writes no diagnostic record and never opens the login page. */
  noTip?: boolean
  /** A path segment that is not sent as a field. */
  join?: number | string
  /** A path segment that is sent as a field too. */
  joint?: number | string
  /** For an answer that may turn out useless: it is held until this promise settles, and dropped silently on false. Not sent. */
  wanted?: Promise<boolean>
  [field: string]: unknown
}

export interface Call {
  url: string
  method: Method
  data: CallRecord
  header: Record<string, string>
  /** Sending it again would have its effect once more. */
  once?: true
}

export interface RequestHooks {
  /** Sets the headers of a call; runs again for a repetition. */
  headers: (call: Call) => Record<string, string>
  /** The fields that go with every call. */
  standardFields: () => Record<string, string | number>
  onFailure: (reply: Reply, call: Call) => void
  /** Completes when the session has a new token; fails when it can't have one. */
  renewSession: () => Promise<unknown>
  /** The session of a call is over; calls with `noTip` keep it to themselves. */
  onSessionEnd: (call: Call) => void
}

/** What came of a renewal. One that has failed may succeed the next time. */
type Renewal = 'done' | 'refused' | 'failed'

const RENEWAL_HOLD = 2000
/** Every call waits for a renewal: one that hangs must not stop them all. */
const RENEWAL_LIMIT = 10_000

/** Sends calls, unwraps the envelope of their replies and renews an expired session once. */
export class HttpRequest {
  private settings = {
    baseUrl: '',
    header: {} as Record<string, string>,
    showLoading: false,
    loadingText: '加载中...',
    loadingTime: 800,
    loadingMask: true,
  }

  private hooks!: RequestHooks
  private renewal?: Promise<Renewal>
  private loadingTimer?: ReturnType<typeof setTimeout>
  private pending = 0
  /** Counts the logouts. */
  private departures = 0

  setConfig(settings: Partial<HttpRequest['settings']>) {
    Object.assign(this.settings, settings, { header: { ...this.settings.header, ...settings.header } })
  }

  install(hooks: RequestHooks) {
    this.hooks = hooks
  }

  /** Called at a logout: the user's calls under way fail silently, and none is repeated with the next user's token. */
  abandonCalls() {
    this.departures++
  }

  /** Completes with the payload; `none` stands in for it where a success has none. */
  async request<T>({ url, method, data = {}, none, once }: { url: string, method: Method, data?: CallRecord, none?: None<T>, once?: true }): Promise<T> {
    const { wanted, ...fields } = data
    const call: Call = { url, method, data: Array.isArray(data) ? data : fields, header: {}, once }
    const standard = this.hooks.standardFields()
    const address = addressOf(call, this.settings.baseUrl, standard)
    if (method !== 'POST')
      Object.assign(call.data, standard)

    // A held call keeps the token of the moment it started.
    call.header = this.headersOf(call)
    const checkUser = this.userCheck(call)
    if (this.renewal)
      await sleep(RENEWAL_HOLD)
    let reply = await this.send(address, call).finally(checkUser)

    if (isExpired(reply) && !url.includes('tokenRenew')) {
      const renewal = await this.renew(call).finally(checkUser)
      if (renewal === 'refused' && !call.data.noTip)
        this.hooks.onSessionEnd(call)
      if (renewal !== 'done')
        throw new CallError(reply)
      call.header = this.headersOf(call)
      reply = await this.send(address, call).finally(checkUser)
    }
    if (wanted && !await wanted)
      throw new CallError(reply)
    return this.payload(reply, call, none) as T
  }

  /** Returns a check that throws once the user who makes this call has logged out. Calls of guests always pass. */
  private userCheck({ header }: Call) {
    const { departures } = this
    return () => {
      if (tokenOf(header) && departures !== this.departures)
        throw new CallError(ABANDONED)
    }
  }

  private headersOf(call: Call) {
    return { ...this.settings.header, ...this.hooks.headers(call) }
  }

  /** Calls that expire together share one renewal; a call that was sent before the last renewal only takes the new token. */
  async renew(call: Call): Promise<Renewal> {
    if (!this.renewal && this.isRenewed(call))
      return 'done'
    this.renewal ??= Promise.race([this.hooks.renewSession().then(() => 'done' as const, failedRenewal), sleep(RENEWAL_LIMIT)])
      .then(renewal => renewal ?? this.tellHanging(call))
      .finally(() => this.renewal = undefined)
    const renewal = await this.renewal
    // The app's start renews the session too, and the backend may refuse to do so twice.
    return this.isRenewed(call) ? 'done' : renewal
  }

  /** Whether the session has got a new token since this call was sent. */
  private isRenewed(call: Call): boolean {
    const token = tokenOf(this.headersOf(call))
    return !!token && token !== tokenOf(call.header)
  }

  /** The expired call itself has had no effect. */
  private tellHanging(call: Call): Renewal {
    if (!call.data.noTip)
      this.hooks.onFailure({ errMsg: 'request:fail timeout' }, { ...call, once: undefined })
    return 'failed'
  }

  private async send(url: string, { method, data, header }: Call): Promise<Reply> {
    this.showLoading()
    const reply = await new Promise<Reply>(resolve => uni.request({ url, method, data, header, success: resolve, fail: resolve }))
    this.hideLoading()
    return reply
  }

  private payload(reply: Reply, call: Call, none: unknown) {
    const { statusCode, data: body } = reply
    const succeeded = statusCode === 200 && (body?.code === 0 || body?.code === 200)
    const payload = body?.code === 0 ? body.data : body
    const lacksPayload = succeeded && payload === undefined && none === REQUIRED
    // The text of a successful reply must not be shown as the reason of a failure.
    const failure = lacksPayload ? { statusCode, data: { code: 0 } } : reply
    if ((!succeeded || lacksPayload) && !call.data.noTip)
      this.hooks.onFailure(failure, call)
    if (!succeeded || lacksPayload || payload === null)
      throw new CallError(failure)
    return payload ?? none
  }

  private showLoading() {
    const { showLoading, loadingTime, loadingText, loadingMask } = this.settings
    this.pending++
    if (showLoading)
      this.loadingTimer ??= setTimeout(() => uni.showLoading({ title: loadingText, mask: loadingMask }), loadingTime)
  }

  private hideLoading() {
    if (--this.pending || !this.loadingTimer)
      return
    clearTimeout(this.loadingTimer)
    this.loadingTimer = undefined
    uni.hideLoading()
  }
}

/** The full address of a call; takes `join` out of its record. */
function addressOf(call: Call, baseUrl: string, standard: Record<string, string | number>): string {
  const { join, joint } = call.data
  let address = /^https?:\/\//.test(call.url) ? call.url : baseUrl + (call.url.startsWith('/') ? '' : '/') + call.url
  if (/^\d+$/.test(String(join)))
    address += `/${join}`
  delete call.data.join
  if (joint !== 0 && isSet(joint))
    address += `/${encodeURIComponent(joint!)}`
  return call.method === 'POST'
    ? `${address}?${Object.entries(standard).map(([name, value]) => `${name}=${encodeURIComponent(value)}`).join('&')}`
    : address
}

function failedRenewal(error: unknown): Renewal {
  const { isExpired, isRefusal } = failedCall(error)
  return isExpired || isRefusal ? 'refused' : 'failed'
}

function tokenOf(header: Record<string, string>): string {
  return header['X-Access-Token'] || header.Authorization
}
