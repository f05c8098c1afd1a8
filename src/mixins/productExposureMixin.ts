import type { Product } from '@/models/product'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted } from 'vue'
import { sameCode } from '@/models/codes'
import { getProductParams } from '@/models/trackedProduct'
import { pagePosition, trackExposure } from '@/utils/hotTapUtils'

/** The element of a product has this and the product's id as its own id. */
export const EXPOSURE_ID = 'product-exposure-'

/** Records each product of a list once, when it comes into view. Call `resetExposure` after a change of the list: what is in view then counts again. */
export function useProductExposure(products: () => Product[], fields: () => object) {
  const host = getCurrentInstance()!.proxy
  const exposed = new Set<string>()
  let observer: UniApp.IntersectionObserver | undefined

  function watchElements() {
    observer?.disconnect()
    observer = uni.createIntersectionObserver(host, { observeAll: true }).relativeToViewport()
    observer.observe(`[id^="${EXPOSURE_ID}"]`, ({ id, intersectionRatio }: any) => {
      if (intersectionRatio > 0)
        handleExposure(id.slice(EXPOSURE_ID.length))
    })
  }

  function handleExposure(id: string) {
    const product = products().find(product => sameCode(product.id, id))
    if (!product || exposed.has(id))
      return
    exposed.add(id)
    trackExposure(pagePosition(), { ...getProductParams(product), ...fields() })
  }

  async function resetExposure() {
    if (!observer)
      return
    exposed.clear()
    await nextTick()
    watchElements()
  }

  onMounted(watchElements)
  onBeforeUnmount(() => {
    observer?.disconnect()
    observer = undefined
  })

  return { resetExposure }
}
