import { onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose, ref } from 'vue'
import { goBack } from '@/utils/navigation'

/** Lets a page go on to another one after an answer has come: the pages opened above it close first. Nothing happens when the user has left the page already. */
export function useLeaving() {
  const leaving = ref(false)
  let isOpen = true
  let depth = 0
  let goOn: (() => void) | undefined

  const noteDepth = () => depth = getCurrentPages().length
  onMounted(noteDepth)
  onShow(() => {
    noteDepth()
    goOn?.()
    goOn = undefined
  })
  onScopeDispose(() => isOpen = false)

  function leave(go: () => void) {
    if (!isOpen)
      return
    leaving.value = true
    const above = getCurrentPages().length - depth
    if (above <= 0)
      return go()
    goOn = go
    goBack(above)
  }

  return { leaving, isOpen: () => isOpen, leave }
}
