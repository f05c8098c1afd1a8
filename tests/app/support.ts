import type { APIRequestContext, Page, Request } from '@playwright/test'
import type { Demo } from '../../demo/index'
import type { Trouble } from '../../demo/server'
import type { CallName } from '../../src/config/callTable'
import type { Endpoint } from '../../src/config/endpoint'
import type { ShopRecord } from '../../src/models/account/role'
import type { TokenData, UserInfo } from '../../src/models/account/session'
import type { StoreState } from '../../src/store/state'
import { test as base, expect } from '@playwright/test'
import { SMS_CODE } from '../../demo/areas/account/people'
import { startDemo } from '../../demo/index'
import { isNamed } from '../../demo/routes'
import { callTables } from '../../src/config/callTable'
import { personalRole, shopRole } from '../../src/models/account/role'

export { expect }

/** The demo backend of one test, which also serves the built app. */
export class Backend {
  constructor(private readonly demo: Demo) {}

  get url() {
    return this.demo.url
  }

  /** The backend's records and its clock. */
  get world() {
    return this.demo.world
  }

  /** Every call that arrived, in order. */
  log = async () => [...this.demo.log]

  /** What the calls by this name brought along. */
  calls = async (name: Trouble['name']): Promise<any[]> => this.demo.log.filter(call => isNamed(call, name)).map(({ data }) => data)

  /** Makes the next calls by a name fail or wait. */
  trouble = async (trouble: Trouble) => this.demo.trouble(trouble)

  /** Holds every answer of a call back, or only the next ones, until the returned function is called. With a body, that is the answer. */
  async hold(name: Trouble['name'], times = Infinity, body?: unknown): Promise<() => void> {
    let letGo!: () => void
    await this.trouble({ name, times, body, delay: new Promise<void>(resolve => letGo = resolve) })
    return letGo
  }

  /** Makes every call answer with this body from now on; without one, as usual again. */
  troubleAll = async (body?: unknown) => this.demo.troubleAll(body)

  /** Ends every session: the next call of each has to renew it. */
  expire = async () => this.world.sessions.forEach(session => session.expires = 0)
}

const underWay = new WeakMap<Page, Set<Request>>()

/** The page's requests that have no answer yet. */
export const requestsOf = (page: Page) => underWay.get(page)!

/** Waits until the screen has all its answers, and none of them has led to another call. */
export async function rest(page: Page) {
  let calmLooks = 0
  await expect.poll(async () => {
    await page.evaluate(() => {})
    return calmLooks = requestsOf(page).size ? 0 : calmLooks + 1
  }, { message: 'the calls come to rest', intervals: [50] }).toBe(3)
}

export const test = base.extend<{ backend: Backend, noBugs: void }>({
  context: async ({ context }, use) => {
    // A dialog grows from a dot: a tap that found its button there would go beside it.
    await context.addInitScript(() => {
      const styles = new CSSStyleSheet()
      styles.replaceSync('.wd-popup.wd-popup--center.is-deep.wd-zoom-in-enter { transform: translate3d(-50%, -50%, 0) !important }')
      document.adoptedStyleSheets.push(styles)
    })
    await use(context)
  },
  page: ({ page }, use) => {
    const requests = new Set<Request>()
    const end = (request: Request) => requests.delete(request)
    underWay.set(page, requests)
    // The browser may not report how the requests of the former document end.
    page.on('response', response => response.request().isNavigationRequest() && requests.clear())
    return use(page.on('request', request => requests.add(request)).on('requestfinished', end).on('requestfailed', end))
  },
  // eslint-disable-next-line no-empty-pattern
  backend: async ({}, use) => {
    const demo = await startDemo({ app: 'dist/test' })
    // In the evening a supplier's reminder of open duties would cover the page.
    demo.trouble({ name: 'supplierReply_findAppSupplierStockRepurPromptNotice', times: Infinity, body: { code: 0, data: null } })
    await use(new Backend(demo))
    demo.stop()
    expect(demo.faults, 'calls that the demo backend could not answer').toEqual([])
  },
  baseURL: ({ backend }, use) => use(backend.url),
  noBugs: [async ({ context }, use) => {
    const bugs: string[] = []
    context.on('weberror', error => bugs.push(error.error().stack || error.error().message))
    // The browser reports failed requests as errors too, without arguments.
    context.on('console', message => message.type() === 'error' && message.args().length && bugs.push(message.text()))
    await use()
    expect(bugs, 'errors in the app').toEqual([])
  }, { auto: true }],
})

const endpoints: Record<string, Endpoint> = Object.assign({}, ...callTables)

export const isCall = (request: Request, name: string) => request.url().includes(endpoints[name].at.split(' ')[1])

/** What the app has saved after a fresh login, as the buyer of the user's first shop if there is one. */
export async function sessionOf(request: APIRequestContext, mobile: string): Promise<Partial<StoreState>> {
  let tokenData: TokenData = {}
  async function call<T>(name: CallName, data: object = {}): Promise<T> {
    const [method, path] = endpoints[name].at.split(' ')
    const reply = await request.fetch(path, { method, headers: { 'X-Access-Token': tokenData.token ?? '' }, ...(method === 'POST' ? { data } : { params: { ...data } }) })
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

  return {
    tokenData,
    userInfo,
    loginRole: userInfo.roleCode ?? 3,
    autoLogin: true,
    chooseRole: shop ? shopRole(shop, userInfo) : personalRole(),
    hideProductPrice: !shop,
    // The home page asks a personal user once, with a dialog.
    locationAuthInited: false,
  }
}

/** Puts a fresh session into the app's storage. Open a page next. */
export async function loginAs(page: Page, mobile: string) {
  const session = await sessionOf(page.request, mobile)
  // Any answer of the server will do: storage belongs to the address.
  await page.goto('/demo/blank')
  await page.evaluate(data => localStorage.setItem('lifeData', JSON.stringify({ type: 'object', data })), session)
}

/** What the running app's store holds; the checkout's record lives nowhere else. */
export function storeState(page: Page): Promise<StoreState> {
  return page.evaluate(() => Object.values((document.querySelector('#app') as any).__vue_app__.config.globalProperties.$pinia.state.value)[0] as StoreState)
}
