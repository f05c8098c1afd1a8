import type { RouteParams } from '@/models/route'
import { onLoad } from '@dcloudio/uni-app'
import { pageTable } from '@/config/pageTable'
import { buildRoute, isWebAddress, readRoute, routePath } from '@/models/route'

type Opener = 'navigateTo' | 'redirectTo' | 'reLaunch' | 'switchTab'

/** Opens a page on top of the current one; a tab page is switched to. */
export const openPage = (route: string, params?: RouteParams) => open(isTabPage(route) ? 'switchTab' : 'navigateTo', route, params)
/** Puts a page in place of the current one. */
export const replacePage = (route: string, params?: RouteParams) => open(isTabPage(route) ? 'switchTab' : 'redirectTo', route, params)
/** Closes every page and opens this one. */
export const relaunch = (route: string, params?: RouteParams) => open('reLaunch', route, params)

export function goBack(delta = 1) {
  if (getCurrentPages().length > 1)
    uni.navigateBack({ delta })
  else
    relaunch('/pages/index/index')
}

/** Opens a page that hands something back when the user has chosen. */
export function openForResult<T>(route: string, params: RouteParams, onResult: (result: T) => void) {
  uni.navigateTo({ url: buildRoute(route, params), events: { result: onResult }, fail: missing(route) })
}

/** Returns to the page below with what the user has chosen. */
export function handBack(result: unknown) {
  currentPage()?.getOpenerEventChannel().emit('result', result)
  goBack()
}

/** True for what the page table lists: nothing else from outside is ever opened as a page. */
export function isPage(address: unknown): address is string {
  return typeof address === 'string' && routePath(address) in pageTable
}

export function isTabPage(route: string): boolean {
  return pageTable[routePath(route)]?.tab === true
}

/** Opens an address that came from outside: a route of the page table, or a web page. */
export function openAddress(address: unknown) {
  if (isPage(address))
    openPage(address.startsWith('/') ? address : `/${address}`)
  else if (isWebAddress(address))
    openPage('/pages/otherModule/webview', { url: address })
  else
    console.warn('不能打开的地址', address)
}

/** Hands over the page's parameters when it loads, decoded once (the runtime would decode them twice). */
export function onPageLoad(load: (params: Record<string, string>) => void) {
  onLoad(() => load(readRoute(currentPage()?.$page?.fullPath ?? '')))
}

/** The route of the page on top, without its leading slash. */
export function currentRoute(): string {
  return currentPage()?.route ?? ''
}

function currentPage(): any {
  return getCurrentPages().at(-1)
}

function open(how: Opener, route: string, params?: RouteParams) {
  const opener = uni[how] as (options: UniNamespace.NavigateToOptions) => void
  return new Promise<boolean>(resolve => opener({
    url: buildRoute(route, params),
    success: () => resolve(true),
    fail: (error: unknown) => {
      missing(route)(error)
      resolve(false)
    },
  }))
}

function missing(route: string) {
  return (error: unknown) => console.warn('页面打不开', route, error)
}
