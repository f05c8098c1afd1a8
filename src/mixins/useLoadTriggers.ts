import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onUnmounted, watch } from 'vue'
import { getDay } from '@/models/common/dates'
import { app } from '@/platform/runtime'

export interface LoadTriggers {
  /** The values that the call depends on: when they change, it is made again. */
  query?: () => unknown
  /** "mount" loads once, "show" also on each return to the page. Without it the screen starts the first load itself. */
  loadOn?: 'mount' | 'show'
}

/**
 * Makes `useLoad` and `usePagedList` load by themselves. They call the returned function at every load: it notes the
 * query, so that the same one isn't sent twice, and returns whether the query has changed.
 */
export function useLoadTriggers({ query, loadOn }: LoadTriggers, load: (reason: 'mount' | 'return' | 'query') => unknown) {
  const currentQuery = () => JSON.stringify([query?.()])
  let askedQuery: string | undefined

  if (query)
    watch(currentQuery, now => askedQuery !== undefined && now !== askedQuery && load('query'))
  if (loadOn)
    onMounted(() => load('mount'))
  if (loadOn === 'show')
    onShowAgain(() => load('return'))

  return () => {
    const before = askedQuery
    askedQuery = currentQuery()
    return before !== undefined && before !== askedQuery
  }
}

/** Each time the user comes back from another page. After a call or a photo they go on where they were, unless another day has begun. */
export function onReturn(action: () => unknown) {
  onShowAgain((wasPaused) => {
    if (!wasPaused)
      action()
  })
}

/** Each time the page shows again, but not the first time. It was paused when the whole app was away, and came back on the same day. */
export function onShowAgain(action: (wasPaused: boolean) => unknown) {
  let left: { withApp: boolean, day: string } | undefined
  let mounted = true
  onHide(() => left = { withApp: !app.inFront, day: getDay(0) })
  onShow(() => {
    if (left && mounted)
      action(left.withApp && left.day === getDay(0))
    left = undefined
  })
  // The page keeps the hooks of a component that has left it.
  onUnmounted(() => mounted = false)
}
