import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose, ref } from 'vue'
import { app } from '@/platform/runtime'
import { goBack } from '@/utils/navigation'

export type GoOn = ReturnType<typeof usePage>['goOn']

/**
 * The page on which this code stands. After a wait the user may have gone elsewhere: what opens or closes a page then
 * goes through `goOn` or `leave`, which a lint rule asks for.
 */
export function usePage() {
  const leaving = ref(false)
  let isOpen = true
  let isShown = true
  let depth = 0
  let whenBack: (() => void) | undefined

  const noteDepth = () => depth = getCurrentPages().length
  onMounted(noteDepth)
  onHide(() => isShown = !app.inFront)
  onShow(() => {
    isShown = true
    noteDepth()
    whenBack?.()
    whenBack = undefined
  })
  onScopeDispose(() => isOpen = false)

  const isInFront = () => isOpen && isShown

  /** Goes on after a wait: nothing happens once the user has gone elsewhere. */
  function goOn(step: () => unknown) {
    if (isInFront())
      step()
  }

  /** Ends the page when its work is done: the pages opened above it close first. Nothing happens when the user has left it already. */
  function leave(step: () => void) {
    if (!isOpen)
      return
    leaving.value = true
    const above = getCurrentPages().length - depth
    if (above <= 0)
      return step()
    whenBack = step
    goBack(above)
  }

  return { isOpen: () => isOpen, isInFront, goOn, leaving, leave }
}
