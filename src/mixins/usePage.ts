import { onShow } from '@dcloudio/uni-app'
import { getCurrentInstance, onScopeDispose, ref } from 'vue'
import { sleep } from '@/models/common/throttle'
import { goBack } from '@/utils/navigation'

export type GoOn = ReturnType<typeof usePage>['goOn']

/**
 * The page on which this code stands. After a wait the user may have gone elsewhere: what opens or closes a page then
 * goes through `goOn` or `leave`, which a lint rule asks for.
 */
export function usePage() {
  const { $pageInstance, root } = getCurrentInstance() as any
  /** In a browser, all pages have the same root. */
  const page = $pageInstance ?? root
  const leaving = ref(false)
  let isOpen = true
  let whenBack: (() => void) | undefined

  onShow(() => {
    whenBack?.()
    whenBack = undefined
  })
  onScopeDispose(() => isOpen = false)

  const isInFront = () => isOpen && getCurrentPages().at(-1)?.$vm.$ === page

  /** Goes on after a wait: nothing happens once the user has gone elsewhere. */
  function goOn<T>(step: () => T): T | undefined {
    return isInFront() ? step() : undefined
  }

  /** Ends the page when its work is done: after a delay if a message is to be read first, and below another page once the user comes back to it. */
  async function leave(step: () => void, delay?: number) {
    leaving.value = true
    if (delay)
      await sleep(delay)
    if (isInFront())
      step()
    else
      whenBack = step
  }

  /** Closes the pages above this one. */
  function uncover() {
    const pages = getCurrentPages()
    const above = pages.length - 1 - pages.findIndex(({ $vm }) => $vm.$ === page)
    if (above > 0 && above < pages.length)
      goBack(above)
  }

  return { isOpen: () => isOpen, isInFront, goOn, leaving, leave, uncover }
}
