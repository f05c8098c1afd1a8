import { onHide, onShow } from '@dcloudio/uni-app'
import { onMounted, onUnmounted, watch } from 'vue'

export interface LoadTriggers {
  /** What the call depends on: a change loads anew. */
  query?: () => unknown
  /** "mount" loads once, "show" also on each return to the page. Without it the screen starts the first load itself. */
  loadOn?: 'mount' | 'show'
}

/**
 * When `useLoad` and `usePagedList` load by themselves. They call what is returned with every load, so that no query is
 * asked twice; it answers whether the query is another one than before.
 */
export function useLoadTriggers({ query, loadOn }: LoadTriggers, load: (reason: 'mount' | 'return' | 'query') => unknown) {
  const currentQuery = () => JSON.stringify([query?.()])
  let askedQuery: string | undefined

  if (query)
    watch(currentQuery, now => askedQuery !== undefined && now !== askedQuery && load('query'))
  if (loadOn)
    onMounted(() => load('mount'))
  if (loadOn === 'show')
    onReturn(() => load('return'))

  return () => {
    const before = askedQuery
    askedQuery = currentQuery()
    return before !== undefined && before !== askedQuery
  }
}

/** Each time the page shows again, but not the first time. */
export function onReturn(action: () => unknown) {
  let away = false
  let mounted = true
  onHide(() => away = true)
  onShow(() => {
    if (away && mounted)
      action()
    away = false
  })
  // The page keeps the hooks of a component that has left it.
  onUnmounted(() => mounted = false)
}
