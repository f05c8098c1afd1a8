import { onShow } from '@dcloudio/uni-app'
import { onMounted, onScopeDispose, ref } from 'vue'
import { goBack } from '@/utils/navigation'

/** How a page ends when an answer has come: first the pages above it close. One that the user has left already does nothing. */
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
