import type { Ref } from 'vue'
import type { LoadTriggers } from './useLoadTriggers'
import { computed, ref, shallowRef } from 'vue'
import { reportBug } from '@/config/callError'
import { requests } from '@/models/common/latest'
import { useLoadTriggers } from './useLoadTriggers'

export type LoadState = 'loading' | 'ready' | 'empty' | 'failed'

export type Loaded<T> = ReturnType<typeof useLoad<T>>

/** One value from the backend; the latest answer wins. It stays while it is loaded again, but not for another query. */
export function useLoad<T>(fetch: () => Promise<T>, triggers: LoadTriggers = {}) {
  const data: Ref<T | undefined> = shallowRef()
  const loading = ref(false)
  const failed = ref(false)
  const answered = ref(false)
  const newRequest = requests()
  const noteQuery = useLoadTriggers(triggers, () => load())

  const state = computed<LoadState>(() => {
    if (failed.value)
      return 'failed'
    if (!isNothing(data.value))
      return 'ready'
    return answered.value && !loading.value ? 'empty' : 'loading'
  })

  /** Never fails: `state` tells what came of it. */
  async function load({ clear = false } = {}): Promise<void> {
    const isLatest = newRequest()
    if (noteQuery() || clear)
      data.value = undefined
    loading.value = true
    failed.value = false
    try {
      const answer = await fetch()
      if (isLatest()) {
        data.value = answer
        answered.value = true
      }
    }
    catch (error) {
      if (isLatest())
        failed.value = true
      reportBug(error)
    }
    finally {
      if (isLatest())
        loading.value = false
    }
  }

  return { data, state, loading, load }
}

function isNothing(value: unknown): boolean {
  return Array.isArray(value) ? !value.length : value === undefined || value === null
}
