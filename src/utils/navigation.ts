import type { PageAddress } from '@/config/pageTable'
import type { RouteParams } from '@/models/common/route'
import { pageTable } from '@/config/pageTable'
import { last } from '@/models/common/lists'
import { buildRoute, isWebAddress, routePath } from '@/models/common/route'
import { sleep } from '@/models/common/throttle'
import { repeatToast, toast } from '@/platform/dialogs'
import { onPhone } from '@/platform/runtime'
import { ofPhone } from '@/store/stored'

/** No page takes so long to open: what hasn't opened by then holds up nothing more. */
const STEP_LIMIT = 10_000

/** The latest step to another page that is still on its way, and the page that it leaves. */
let latest: { name: string, url: unknown, from: unknown, end: Promise<unknown> } | undefined

/**
 * While a phone opens a page, its runtime takes one further step and drops the next without a word. So each step waits
 * for the one before; a second one to the same page is none, and neither is a tap on a page that is being covered.
 */
export function queueSteps() {
  if (!onPhone)
    return
  /** True while the app handles a tap that came from a page that is being left. */
  let isInVain = false
  UniServiceJSBridge.subscribe('vdSync', (_, page) => {
    isInVain = isLeaving() || currentPage()?.$page.id !== Number(page)
    Promise.resolve().then(() => isInVain = false)
  })
  function queue(name: string, options: UniNamespace.NavigateToOptions) {
    const before = latest
    const { url, complete } = options
    if ((before?.name === name && before.url === url) || isInVain)
      return false
    const opened = new Promise(resolve => options.complete = result => resolve(complete?.(result)))
    const step = latest = { name, url, from: currentPage(), end: Promise.race([opened, sleep(STEP_LIMIT)]) }
    step.end.then(() => latest = latest === step ? undefined : latest)
    return before?.end.then(() => options)
  }
  for (const name of ['navigateTo', 'redirectTo', 'switchTab', 'reLaunch'])
    uni.addInterceptor(name, { invoke: (options: UniNamespace.NavigateToOptions) => queue(name, options) })
  // Who comes straight back can tap again at once.
  uni.addInterceptor('navigateBack', {
    invoke() {
      isInVain = false
      if (latest)
        latest.url = latest.from = undefined
    },
  })
}

/** Whether another page is about to take the place of the one on top. */
export function isLeaving(): boolean {
  return latest !== undefined && latest.from === currentPage()
}

/** Opens a page on top of the current one; a tab page is switched to, and takes no parameters. */
export function openPage(route: PageAddress, params?: RouteParams) {
  return isTabPage(route) ? switchTo(route) : uni.navigateTo(address(route, params))
}

/** Puts a page in place of the current one. */
export function replacePage(route: PageAddress, params?: RouteParams) {
  return isTabPage(route) ? switchTo(route) : uni.redirectTo(address(route, params))
}

/** To a browser, a tab page that is switched to itself is hidden from then on. */
function switchTo(route: PageAddress) {
  const path = routePath(route)
  if (path !== `/${currentRoute()}`)
    return uni.switchTab(address(path))
}

/** Closes every page and opens this one. */
export function relaunch(route: PageAddress, params?: RouteParams) {
  return uni.reLaunch(address(route, params))
}

/** Closes the page; a message that it has just shown stays on the screen. */
export function goBack(delta = 1) {
  if (getCurrentPages().length > 1)
    uni.navigateBack({ delta, success: repeatToast })
  // In a browser, the page below may not be open any more.
  else if (!onPhone && history.state.__type__ === 'navigateTo')
    history.go(-delta)
  else
    relaunch('/pages/index/index')
}

/** Goes back and lets the page below load anew, without parameters. */
export async function goBackAndReload() {
  const below: any = last(getCurrentPages(), 2)
  if (!below)
    return goBack()
  await uni.navigateBack()
  below.$vm.$.onLoad?.forEach((load: (params: object) => void) => load({}))
}

/** Opens a page that hands something back when the user has chosen. */
export function openForResult<T>(route: PageAddress, params: RouteParams, onResult: (result: T) => void) {
  uni.navigateTo({ ...address(route, params), events: { result: onResult } })
}

/** Returns to the page below with what the user has chosen. */
export function handBack(result: unknown) {
  currentPage()?.getOpenerEventChannel().emit('result', result)
  goBack()
}

/** True for what the page table lists: nothing else from outside is ever opened as a page. */
export function isPage(address: unknown): address is PageAddress {
  return typeof address === 'string' && routePath(address) in pageTable
}

export function isTabPage(route: string): boolean {
  return pageTable[routePath(route)]?.tab === true
}

/** Opens an address that came from outside: a route of the page table, or a web page. */
export function openAddress(address: unknown) {
  if (isPage(address))
    openPage(address)
  else if (isWebAddress(address))
    openPage('/pages/otherModule/webview', { url: address })
  else
    tellUnopened(address)
}

/** Opens a page of the app that an outside service names, except those that show a web page. */
export function openRoute(address: unknown) {
  if (isPage(address) && !pageTable[routePath(address)].web)
    openPage(address)
  else
    tellUnopened(address)
}

/** Opens the catalogue, at a first-level category if one is given. */
export function openCategory(id?: number | string | null) {
  if (id)
    ofPhone.goodsPageParams.write({ id })
  openPage('/pages/goods/goods')
}

/** The route of the page on top, without its leading slash. */
export function currentRoute(): string {
  return currentPage()?.route ?? ''
}

/** The same once there is a page: a phone's logic starts some seconds before the first one stands. */
export async function awaitRoute(): Promise<string> {
  while (!currentRoute())
    await sleep(100)
  return currentRoute()
}

function currentPage(): any {
  return last(getCurrentPages())
}

function address(route: string, params?: RouteParams) {
  // A second tap on the way to the same page fails as "locked".
  const fail = ({ errMsg }: { errMsg?: string }) => errMsg?.includes('locked') || tellUnopened(route)
  return { url: buildRoute(route.replace(/^\/?/, '/'), params), fail }
}

/** Says that a page can't be opened; the user stays where they are. */
function tellUnopened(address: unknown) {
  console.warn('页面打不开', address)
  toast('该页面暂时无法打开')
}
