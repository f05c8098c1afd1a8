import type { Plugin } from 'vite'

/** Where the runtime's code changes: each text becomes the one beside it. */
const CHANGES = [
  // A step in the history closes what lay above the page that it leads to.
  [`if (info.direction === "back") {
      removeCurrentPages(Math.abs(info.delta));
    }`, `const { meta = {} } = getRouteOptions(_to.split('?')[0], true) || {};
    const target = currentPagesMap.get(normalizeRouteKey('/' + meta.route, getStateId()));
    let left = [...currentPagesMap.values()];
    if (!meta.isTabBar) {
      const open = getCurrentBasePages();
      const place = open.indexOf(target);
      // The list lacks a page that is still being made, and those from before a reload.
      left = open.slice(place >= 0 ? place + 1 : info.delta < 0 ? info.delta : open.length);
    }
    for (const page of left.reverse()) {
      if (page.$.__isTabBar && (page === target || page.route !== meta.route))
        page.$.__isActive = page === target;
      else
        removePage(normalizeRouteKey(page.$page.path, page.$page.id));
    }`],

  // The runtime may fail to destroy the page on the screen: that one goes as soon as another one has taken its place.
  ['removeRouteCaches && removeRouteCache(routeKey);', 'pageVm.$.__isVisible || removeRouteCache(routeKey);'],
  [`if (cPageId && cPageId > pageId) {
      if (__UNI_FEATURE_TABBAR__ && isTabBarVNode(vnode)) {
        return;
      }`, 'if (key2 !== key && !currentPagesMap.has(key2)) {'],
  [`routeCache.pruneCacheEntry(vnode);
      nextTick(() => pruneCurrentPages());`, 'nextTick(() => routeCache.pruneCacheEntry(vnode));'],

  // No id is given out twice, not after a reload either. What the user has typed gets one, too, and nothing lies ahead of it.
  ['return history.state && history.state.__id__ || 1;', `if (!history.state.__id__)
    history.replaceState({ ...history.state, forward: null, __id__: ++id }, '');
  return history.state.__id__;`],
  ['let id = /* @__PURE__ */ getStateId();', 'let id = Date.now();'],

  // A page that comes back can still hand something to the one that opened it.
  ['const currentPagesMap = /* @__PURE__ */ new Map();', 'const currentPagesMap = new Map();\nconst channels = {};'],
  ['const meta = router.currentRoute.value.meta;', 'const meta = channels[state2.__id__] ??= {};'],
  ['const meta = this.$route.meta;', 'const meta = channels[this.$page.id] ??= {};'],

  // A page's arrow leads to the page below also when that one is not open any more. The step home fails where the closing page leads there itself.
  [`if (getCurrentPages().length === 1) {
    uni.reLaunch({
      url: "/"
    });`, `if (getCurrentPages().length < 2) {
    if (history.state.__type__ === 'navigateTo')
      history.back();
    else
      uni.reLaunch({ url: '/', fail() {} });`],

  // A tab page is known by its route, as on phones, also when it was opened with parameters.
  ['url === $page.fullPath || url === "/" && $page.meta.isEntry', 'getRouteOptions(url, true).meta.route === $page.route'],
]

/**
 * Keeps the runtime's open pages true to the browser's history. By itself it strikes off as many pages as the user goes
 * back, also the tab pages that it shows again later: they would ignore every tap, and a page's arrow would lead astray.
 * Here a tab page is only hidden, and closes all others, as on phones.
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
        code = code.replace(before, () => after)
      }
      return code
    },
  }
}
