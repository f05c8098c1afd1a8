import { onHide, onShow } from '@dcloudio/uni-app'
import { nextTick, onMounted, onScopeDispose, watch } from 'vue'
import { getDay } from '@/models/common/dates'
import { app } from '@/platform/runtime'
import { store } from '@/store'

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

/** Each time the page shows, also the first time, and after a call or a photo: for what takes nothing from the user. */
export const onEachShow = onShow

/** Each time the user comes back from another page. After a call or a photo they go on where they were, unless another day has begun. */
export function onReturn(action: () => unknown) {
  onShowAgain(wasPaused => wasPaused || action())
}

/** Each time the user comes back from a login: for what had failed before it or had come without prices, and isn't already being loaded by the page itself. */
export function onNewSession(action: () => unknown) {
  let token: string | undefined
  onHide(() => token = store.tokenData?.token)
  onReturn(async () => {
    await nextTick()
    if (token !== store.tokenData?.token)
      action()
  })
}

/** Each time the page shows again. It was paused when the whole app was away, and came back on the same day. */
function onShowAgain(action: (wasPaused: boolean) => unknown) {
  let left: { withApp: boolean, day: string } | undefined
  let isOpen = true
  // A page that is left while the app is away, through a notification, has been hidden before.
  onHide(() => left = { withApp: !left && !app.inFront, day: getDay(0) })
  onShow(() => {
    if (left && isOpen)
      action(left.withApp && left.day === getDay(0))
    left = undefined
  })
  // The page keeps the hooks of a component that has left it.
  onScopeDispose(() => isOpen = false)
}
