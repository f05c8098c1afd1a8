import type { ComponentInternalInstance } from 'vue'
import { getCurrentInstance, onScopeDispose, watch } from 'vue'
import { last } from '@/models/common/lists'
import { decline } from '@/platform/dialogs'
import { onPhone, systemName } from '@/platform/runtime'

interface Layer {
  page: ComponentInternalInstance
  tapMask?: () => void
}

/** The open layers of all pages; the latest lies on top. */
const openLayers = new Set<Layer>()

/** Makes a sheet, a dialog or a pop-up known to the phone's back key, which does what a tap on the topmost mask does: nothing without `tapMask`. */
export function useLayer(isShown: () => boolean | undefined, tapMask?: () => void) {
  if (!onPhone)
    return
  const layer = { page: getCurrentInstance()!.root, tapMask }
  function note(shown?: boolean) {
    if (Boolean(shown) === openLayers.has(layer))
      return
    if (shown)
      openLayers.add(layer)
    else
      openLayers.delete(layer)
    setSwipe(layer.page)
  }
  watch(isShown, note, { immediate: true })
  onScopeDispose(note)
}

/** On an iPhone, a swipe from the edge would close the page under its layers. The first page has no such swipe. */
function setSwipe(page: ComponentInternalInstance) {
  const { $page, $getAppWebview } = page.proxy as any
  if (systemName() === 'ios' && !$page.meta.isQuit)
    $getAppWebview()?.setStyle({ popGesture: [...openLayers].some(layer => layer.page === page) ? 'none' : 'close' })
}

/** A phone's back key leaves a page only when no layer lies over it. A browser's can't be held: the page's question, which would stay open, is declined. */
export function installBackKey() {
  if (!onPhone)
    return window.addEventListener('popstate', decline)
  uni.addInterceptor('navigateBack', {
    invoke({ from }: { from?: string }) {
      const page = last(getCurrentPages())?.$vm.$
      const top = from === 'backbutton' ? last([...openLayers].filter(layer => layer.page === page)) : undefined
      top?.tapMask?.()
      return !top
    },
  })
}
