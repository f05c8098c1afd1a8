import type { Reply } from '@/config/callError'
import type { PageAddress } from '@/config/pageTable'
import type { RouteParams } from '@/models/common/route'
import { config } from '@/config'
import { CallError, orElse } from '@/config/callError'
import { sameCode } from '@/models/common/codes'
import { getAllUrlParams } from '@/models/common/route'
import { sleep } from '@/models/common/throttle'
import { choose, toast } from '@/platform/dialogs'
import { $storeAccess, store } from '@/store'
import { getCurrentBdTel } from './account/adviser'
import { call_phone } from './device/phone'
import { isPage, isTabPage, openAddress, openPage } from './navigation'

/** Milliseconds that the choice of phone numbers waits for the adviser's. */
const ADVISER_WITHIN = 1000

/** Opens a page. Tab pages take no parameters: they find them in the store when they show. */
export function jumpTo(route: PageAddress, params: RouteParams = {}) {
  if (!isTabPage(route))
    return openPage(route, params)
  $storeAccess('tabbarSwitchParams', { ...getAllUrlParams(route), ...params })
  setTimeout(() => openPage(route), 200)
}

/** Follows the link of an advert or a notice: to a page of the app or a web page, and nowhere else. */
export function followLink(address: string) {
  if (isPage(address))
    jumpTo(address)
  else
    openAddress(address)
}

/** Lets the user call the customer service, the operations or their sales adviser. */
export async function contactTap() {
  const adviser = await Promise.race([getCurrentBdTel().catch(orElse()), sleep(ADVISER_WITHIN)])
  const items = [`呼叫官方客服 ${config.hotline}`, '呼叫运营客服', ...adviser ? ['呼叫销售顾问'] : []]
  const phone = [config.hotline, config.operationsTel, adviser][await choose(items) ?? -1]
  if (phone)
    await call_phone(phone)
}

/** Opens the chat with another user. */
export function chatWith(userId: number | string, name: string, kind = 'p2p') {
  if (sameCode(userId, store.userInfo?.userId))
    return toast('不能联系自己！')
  const id = `${kind}-${userId}`
  $storeAccess('selectedSession', id)
  jumpTo('/pages/msg/chat/chat', { id, shopname: name, title: name })
}

export interface DictionaryItem {
  dictCode: number | string
  dictValue: string
  dictLabel: string
}

/** A dictionary of the marketing service, such as "shop_type" or "problem_type". It fails as a call does. */
export async function getMarketDataByDict(type: string): Promise<DictionaryItem[]> {
  const { token = '' } = store.tokenData ?? {}
  const reply: Reply = await uni.request({
    url: `${config.marketDictUrl}/${type}`,
    header: { 'X-Access-Token': token, 'Authorization': `Bearer ${token}` },
  }).catch(failure => failure)
  const { statusCode, data: body } = reply
  // A success may come without a code.
  if (statusCode !== 200 || ![0, 200].includes(Number(body?.code ?? 0)))
    throw new CallError(reply)
  return body?.data ?? []
}
