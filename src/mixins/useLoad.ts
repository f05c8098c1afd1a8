import type { Ref } from 'vue'
import type { LoadTriggers } from './useLoadTriggers'
import { computed, shallowRef, watch } from 'vue'
import { doubts } from '@/config/doubts'
import { onNewSession, useLoadTriggers } from './useLoadTriggers'
import { useQuestion } from './useQuestion'

export type LoadState = 'loading' | 'ready' | 'empty' | 'failed'

export type Loaded<T> = ReturnType<typeof useLoad<T>>

/** One value from the backend; the latest answer wins. It stays while it is loaded again, but not for another query. */
export function useLoad<T>(fetch: () => Promise<T>, triggers: LoadTriggers = {}) {
  const data: Ref<T | undefined> = shallowRef()
  const isThere = computed(() => !isNothing(data.value))
  const { loading, failed, answered, load: ask, drop } = useQuestion(fetch, answer => data.value = answer)
  const noteQuery = useLoadTriggers(triggers, () => load())
  // What is loaded once may fill a form, and would replace what has been typed since.
  if (triggers.loadOn === 'show')
    watch(doubts, () => load())
  onNewSession(() => failed.value && !isThere.value && load())

  const state = computed<LoadState>(() => {
    if (failed.value)
      return 'failed'
    if (isThere.value)
      return 'ready'
    return answered.value ? 'empty' : 'loading'
  })

  /** Never fails: `state` tells what came of it. */
  function load({ clear = false } = {}): Promise<void> {
    if (noteQuery() || clear) {
      drop()
      data.value = undefined
    }
    return ask()
  }

  /** Shows a change that the backend has taken. */
  function update(changed: T) {
    data.value = changed
    // An answer that is under way may still have it as it was, and one that failed is asked for again.
    if (loading.value || failed.value)
      load()
  }

  return { data, isThere, state, loading, failed, load, update }
}

function isNothing(value: unknown): boolean {
  return Array.isArray(value) ? !value.length : value === undefined || value === null
}
