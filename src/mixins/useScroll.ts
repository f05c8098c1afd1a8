import { onPageScroll } from '@dcloudio/uni-app'
import { onUnmounted } from 'vue'
import { last } from '@/models/common/lists'
import { onPhone } from '@/platform/runtime'

/**
 * Tells how far the page on top has scrolled. The browser's runtime tells it the first page instead of one that was
 * opened by its address.
 */
export function useScroll(scrolled: (top: number) => void) {
  if (onPhone)
    return onPageScroll(({ scrollTop }) => scrolled(scrollTop))
  const page = last(getCurrentPages())
  const follow = () => last(getCurrentPages()) === page && scrolled(window.scrollY)
  document.addEventListener('scroll', follow, { passive: true })
  onUnmounted(() => document.removeEventListener('scroll', follow))
}
