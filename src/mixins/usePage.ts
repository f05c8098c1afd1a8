import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose, ref } from 'vue'
import { goBack } from '@/utils/navigation'

export type GoOn = ReturnType<typeof usePage>['goOn']

/** True while a page is hidden only because the whole app goes to the background: the user is still on it. */
let withApp = false

/** The runtime hides the page right after the app. */
export function noteAppHidden() {
  withApp = true
  Promise.resolve().then(() => withApp = false)
}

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
  onHide(() => isShown = withApp)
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
