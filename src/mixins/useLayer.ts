import type { ComponentInternalInstance } from 'vue'
import { getCurrentInstance, onScopeDispose, watch } from 'vue'
import { onPhone } from '@/platform/runtime'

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
  const forget = () => openLayers.delete(layer)
  watch(isShown, shown => shown ? openLayers.add(layer) : forget(), { immediate: true })
  onScopeDispose(forget)
}

/** The back key leaves a page only when no layer lies over it. */
export function installBackKey() {
  if (!onPhone)
    return
  uni.addInterceptor('navigateBack', {
    invoke({ from }: { from?: string }) {
      const page = getCurrentPages().at(-1)?.$vm.$
      const top = from === 'backbutton' ? [...openLayers].filter(layer => layer.page === page).at(-1) : undefined
      top?.tapMask?.()
      return !top
    },
  })
}
