import type { Plugin } from 'vite'

/** Where the runtime's code changes: each text becomes the one beside it. */
const CHANGES = [
  ['function removeCurrentPages(', `function leaveTabPage(page) {
  // The entry below may be the same page again, which then stays on the screen.
  if (page.$page.id === getStateId())
    return
  page.$.__isActive = page.$.__isVisible = false
  invokeHook(page, ON_HIDE)
}
function comeBack(instance) {
  const { proxy } = instance
  if (instance.__isUnload) {
    instance.__isUnload = instance.__isVisible = false
    currentPagesMap.set(normalizeRouteKey(proxy.$page.path, proxy.$page.id), proxy)
  }
  if (instance.__isTabBar)
    currentPagesMap.forEach(({ $ }) => $.__isActive = $ === instance)
}
$&`],
  ['const end = start - delta', 'const end = Math.max(start - delta, -1)'],
  ['removePage(normalizeRouteKey(page.path, page.id), false)', 'keys[i].$.__isTabBar ? leaveTabPage(keys[i]) : $&'],
  ['onBeforeActivate(() => {', '$& comeBack(instance2)'],
]

/**
 * A browser's back button leaves pages that the runtime keeps, but strikes off the open ones: they would come back
 * without their events, and a further step back would fail. Here a tab page is only hidden, as by a switch to another
 * tab, and any other page that comes back is open again.
 */
export function keptPages(): Plugin {
  return {
    name: 'kept-pages',
    enforce: 'pre',
    transform(code, id) {
      if (!id.includes('uni-h5.es.js'))
        return
      for (const [before, after] of CHANGES) {
        if (code.split(before).length !== 2)
          this.error(`The runtime has changed: "${before}" is not there once.`)
        code = code.replace(before, after)
      }
      return code
    },
  }
}
