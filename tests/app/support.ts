import type { Page } from '@playwright/test'
import type { Trouble } from '../../demo/server'
import type { CallName } from '../../src/config/callTable'
import type { ShopRecord } from '../../src/models/account/role'
import type { TokenData, UserInfo } from '../../src/models/account/session'
import type { StoreState } from '../../src/store/state'
import { test as base } from '@playwright/test'
import { SMS_CODE } from '../../demo/areas/account/people'
import { startDemo } from '../../demo/index'
import { callTables } from '../../src/config/callTable'
import { personalRole, shopRole } from '../../src/models/account/role'

export { expect } from '@playwright/test'

/** The demo backend of one test, which also serves the built app. */
class Backend {
  constructor(readonly url: string) {}

  /** Every call that arrived, in order. */
  log = (): Promise<{ name: Trouble['name'], data: any, headers: Record<string, string> }[]> => this.control('log')

  /** What the calls by this name brought along. */
  async calls(name: Trouble['name']): Promise<any[]> {
    return (await this.log()).filter(call => call.name === name).map(({ data }) => data)
  }

  /** Makes the next calls by a name fail or wait. */
  trouble = (trouble: Trouble) => this.control('trouble', trouble)

  /** Ends every session: the next call of each has to renew it. */
  expire = () => this.control('expire')

  private async control(operation: string, data?: unknown) {
    return (await fetch(`${this.url}/demo/${operation}`, { method: 'POST', body: JSON.stringify(data) })).json()
  }
}

export const test = base.extend<{ backend: Backend }>({
  // eslint-disable-next-line no-empty-pattern
  backend: async ({}, use) => {
    const demo = await startDemo({ app: process.env.UNI_OUTPUT_DIR || 'dist/test' })
    await use(new Backend(demo.url))
    demo.stop()
  },
  baseURL: ({ backend }, use) => use(backend.url),
})

const callTable: Record<string, string> = Object.assign({}, ...callTables)

/** Puts a fresh session into the app's storage, as the buyer of the user's first shop if there is one. Open a page next. */
export async function loginAs(page: Page, mobile: string) {
  let tokenData: TokenData = {}
  async function call<T>(name: CallName, data: object = {}): Promise<T> {
    const [method, path] = callTable[name].split(' ')
    const reply = await page.request.fetch(path, { method, headers: { 'X-Access-Token': tokenData.token ?? '' }, ...(method === 'POST' ? { data } : { params: { ...data } }) })
    const { code, data: payload, desc } = await reply.json()
    if (code !== 0)
      throw new Error(`${name}: ${desc}`)
    return payload
  }

  tokenData = await call('login', { mobile, captchaCode: SMS_CODE, loginSource: 2 })
  const userInfo = await call<UserInfo>('personInfo')
  const [shop] = await call<ShopRecord[]>('getUserRestaurantList', { auditState: 8, page: 1, pageSize: 100 })
  if (shop)
    tokenData = await call('switchRestaurant', { restaurantCode: shop.restaurantCode, mobile })

  const session: Partial<StoreState> = {
    tokenData,
    userInfo,
    loginRole: userInfo.roleCode ?? 3,
    autoLogin: true,
    chooseRole: shop ? shopRole(shop, userInfo) : personalRole(),
    hideProductPrice: !shop,
    // The home page asks a personal user once, with a dialog.
    locationAuthInited: false,
  }
  // Any answer of the server will do: storage belongs to the address.
  await page.goto('/demo/log')
  await page.evaluate(data => localStorage.setItem('lifeData', JSON.stringify({ type: 'object', data })), session)
}

/** What the running app's store holds; the checkout's record lives nowhere else. */
export function storeState(page: Page): Promise<StoreState> {
  return page.evaluate(() => Object.values((document.querySelector('#app') as any).__vue_app__.config.globalProperties.$pinia.state.value)[0] as StoreState)
}
