import type { Ref } from 'vue'
import type { Page } from '@/models/common/paging'
import { computed, ref, shallowRef } from 'vue'
import { reportBug } from '@/config/callError'

/** How far a list is: a page under way, more to come, all there, none at all, or a page that failed. */
export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed'

/**
 * A list that pages: page 1 replaces, later pages append. The page number rises only on success,
 * a failed page is asked for again, and answers to an older question are dropped.
 */
export function usePagedList<T>(fetchPage: (current: number, size: number) => Promise<Page<T>>, size = 10) {
  const records: Ref<T[]> = shallowRef([])
  const total = ref(0)
  const loading = ref(false)
  const failed = ref(false)
  const ended = ref(false)
  /** The last page that arrived. */
  const page = ref(0)
  let question = 0

  const state = computed<ListState>(() => {
    if (failed.value)
      return 'failed'
    if (loading.value || !page.value)
      return 'loading'
    if (!records.value.length)
      return 'empty'
    return ended.value ? 'end' : 'more'
  })

  async function ask(current: number) {
    const asked = ++question
    loading.value = true
    failed.value = false
    try {
      const answer = await fetchPage(current, size)
      if (asked !== question)
        return
      const rows = answer.records ?? []
      records.value = current === 1 ? rows : [...records.value, ...rows]
      total.value = answer.total ?? records.value.length
      ended.value = typeof answer.total !== 'number' ? rows.length < size : records.value.length >= answer.total || !rows.length
      page.value = current
    }
    catch (error) {
      if (asked === question)
        failed.value = true
      reportBug(error)
    }
    finally {
      if (asked === question)
        loading.value = false
    }
  }

  /** Starts again at page 1; with `clear` the old rows leave at once, as for a new selection. */
  function reload({ clear = false } = {}) {
    if (clear) {
      records.value = []
      ended.value = false
    }
    page.value = 0
    return ask(1)
  }

  /** The next page; the failed one when the last one failed. */
  async function loadMore() {
    if (!loading.value && (!ended.value || failed.value))
      await ask(page.value + 1)
  }

  return { records, total, state, loading, reload, loadMore }
}
