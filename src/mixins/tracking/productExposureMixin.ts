import type { Product } from '@/models/goods/product'
import { getCurrentInstance, onBeforeUnmount } from 'vue'
import { sameCode } from '@/models/common/codes'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { watchSight } from '@/platform/sight'
import { pagePosition, trackExposure } from '@/utils/tracking/hotTapUtils'

/** A product's element has this text and the product's id as its id. */
export const EXPOSURE_ID = 'product-exposure-'

/** Elements that come one after the other are watched together. */
const TOGETHER = 100

/** Records each product of the latest list once, when it comes into view. */
export function useProductExposure(fields: () => object) {
  const host = getCurrentInstance()!.proxy!
  const exposed = new Set<string>()
  let exposureList: Product[] = []
  let unwatch: (() => void) | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  function watchElements() {
    timer = undefined
    unwatch?.()
    unwatch = watchSight(host, `[id^="${EXPOSURE_ID}"]`, 0, ({ id, near }) => near && handleExposure(id.slice(EXPOSURE_ID.length)))
  }

  function handleExposure(id: string) {
    const product = exposureList.find(product => sameCode(product.id, id))
    if (!product || exposed.has(id))
      return
    exposed.add(id)
    trackExposure(pagePosition(), { ...getProductParams(product), ...fields() })
  }

  /** Watches an element that is drawn later than the list. */
  function observeElement() {
    timer ??= setTimeout(watchElements, TOGETHER)
  }

  /** Starts afresh: what is in view is recorded again. */
  function resetExposure(products: Product[]) {
    exposureList = products
    exposed.clear()
    observeElement()
  }

  onBeforeUnmount(() => {
    clearTimeout(timer)
    unwatch?.()
  })

  return { observeElement, resetExposure }
}
