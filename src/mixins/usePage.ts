import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose, ref } from 'vue'
import { sleep } from '@/models/common/throttle'
import { app } from '@/platform/runtime'
import { goBack, isLeaving } from '@/utils/navigation'

export type GoOn = ReturnType<typeof usePage>['goOn']

/**
 * The page on which this code stands. After a wait the user may have gone elsewhere: what opens or closes a page then
 * goes through `goOn` or `leave`, which a lint rule asks for.
 */
export function usePage() {
  const leaving = ref(false)
  let isOpen = true
  let isShown = true
  let isVisible = true
  let depth = 0
  let whenBack: (() => void) | undefined

  const noteDepth = () => depth = getCurrentPages().length
  onMounted(noteDepth)
  onHide(() => {
    // A page that is hidden with the whole app still has its user, until a notification opens another one.
    isShown = isVisible && !app.inFront
    isVisible = false
  })
  onShow(() => {
    isShown = isVisible = true
    noteDepth()
    whenBack?.()
    whenBack = undefined
  })
  onScopeDispose(() => isOpen = false)

  const isInFront = () => isOpen && isShown

  /** Goes on after a wait: nothing happens once the user has gone elsewhere, or is on the way there. */
  function goOn<T>(step: () => T): T | undefined {
    return isInFront() && !isLeaving() ? step() : undefined
  }

  /** Ends the page when its work is done: after a delay if a message is to be read first, and below another page once the user comes back to it. */
  async function leave(step: () => void, delay?: number) {
    leaving.value = true
    if (delay)
      await sleep(delay)
    if (isInFront())
      step()
    else if (isOpen)
      whenBack = step
  }

  /** Closes the pages above this one. */
  function uncover() {
    if (isOpen && !isShown && getCurrentPages().length > depth)
      goBack(getCurrentPages().length - depth)
  }

  return { isOpen: () => isOpen, isInFront, goOn, leaving, leave, uncover }
}
