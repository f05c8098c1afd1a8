import type { Ref } from 'vue'
import type { LoadTriggers } from './useLoadTriggers'
import type { Page } from '@/models/common/paging'
import { computed, nextTick, ref, shallowRef, watch } from 'vue'
import { doubts, unanswered } from '@/config/doubts'
import { isSet, sameCode } from '@/models/common/codes'
import { requests } from '@/models/common/latest'
import { chunks } from '@/models/common/lists'
import { isLastPage, repeatsPage } from '@/models/common/paging'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { buyerKey } from '@/utils/account/roles'
import { onNewSession, onReturn, useLoadTriggers } from './useLoadTriggers'
import { usePage } from './usePage'
import { areCurrent, PATIENCE, useQuestion } from './useQuestion'

/** How far a list is: a page under way, more to come, all there, none at all, or a page that failed. */
export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed'

export type PagedRows<Row> = ReturnType<typeof usePagedList<Row>>

/** How many pages are asked for at the same time. */
const AT_ONCE = 3

/** While the compiler infers the row's type, it checks the options with an unknown one: any text passes then. */
type KeyOf<Row> = unknown extends Row ? string : keyof Row

interface Options<Row> extends LoadTriggers {
  size?: number
  /** The member that tells rows apart: a row that a later page brings again is shown once. */
  key?: KeyOf<Row>
  /** For whom the rows are, when that isn't the present buyer: for another one the list starts anew. */
  buyer?: () => string
}

/**
 * A list that pages: page 1 replaces, later pages append; a plain array is the whole list. The page number rises only
 * on success, what failed is asked for again, and answers to an older request are dropped.
 */
export function usePagedList<Row>(fetchPage: (current: number, size: number) => Promise<Page<Row> | Row[]>, options: Options<NoInfer<Row>> = {}) {
  const { size = 10, buyer = buyerKey } = options
  const key = options.key as keyof Row | undefined
  const records: Ref<Row[]> = shallowRef([])
  const total = ref(0)
  const ended = ref(false)
  /** The last page that arrived. */
  const page = ref(0)
  /** The pages of the latest question. */
  const asked = shallowRef({ first: 1, last: 1 })
  const { loading, failed, answered, load, drop } = useQuestion(fetchAsked, takeAsked)
  /** When the latest question was asked, or last brought some of its pages. */
  let heard = 0
  let received = 0
  /** Shown rows have left the list for the backend: its further pages have moved up. */
  let hasMovedUp = false
  /** The buyer for whom the rows were asked, and the session in which. */
  let askedFor = ''
  let askedIn: string | undefined
  const newTap = requests()
  const { goOn } = usePage()
  const noteQuery = useLoadTriggers(options, reason => reason === 'return' ? refresh() : reload())
  const isInUse = () => page.value || loading.value
  watch(doubts, () => isInUse() && refresh())
  // Prices and goods are the buyer's, who may have changed on another page.
  onReturn(async () => {
    await nextTick()
    if (isInUse() && askedFor !== buyer())
      refresh()
  })
  // An ended session may have brought rows without prices, or may still do so.
  onNewSession(() => (failed.value || isInUse()) && askedIn !== store.tokenData?.token && refresh())

  const state = computed<ListState>(() => {
    if (failed.value)
      return 'failed'
    if (!records.value.length)
      return answered.value ? 'empty' : 'loading'
    if (loading.value)
      return 'loading'
    return ended.value ? 'end' : 'more'
  })

  function ask(first: number, last = first): Promise<void> {
    asked.value = { first, last }
    heard = Date.now()
    if (first === 1) {
      askedFor = buyer()
      askedIn = store.tokenData?.token
    }
    return load()
  }

  /** A refresh of a long list sends no burst of calls, and stops at the next question. */
  async function fetchAsked() {
    const mine = asked.value
    const pages = Array.from({ length: mine.last - mine.first + 1 }, (_, n) => mine.first + n)
    const answers: (Page<Row> | Row[])[] = []
    for (const some of chunks(pages, AT_ONCE)) {
      answers.push(...await Promise.all(some.map(current => fetchPage(current, size))))
      if (asked.value !== mine)
        break
      heard = Date.now()
    }
    return answers
  }

  function takeAsked(answers: (Page<Row> | Row[])[]) {
    const { first } = asked.value
    const before = first === 1 && page.value ? records.value : []
    answers.forEach((answer, n) => take(Array.isArray(answer) ? { records: answer, total: answer.length } : answer, first + n))
    records.value = keepUnchanged(before, records.value)
  }

  function take(answer: Page<Row>, current: number) {
    const rows = answer.records ?? []
    const earlier = current === 1 ? [] : records.value
    const added = rows.length >= size && repeatsPage(rows, earlier) ? [] : rows.filter(row => !earlier.some(shown => isSame(shown, row)))
    received = (current === 1 ? 0 : received) + rows.length
    records.value = [...earlier, ...added]
    total.value = answer.total || records.value.length
    ended.value = isLastPage(answer, { current, size, received, added: added.length })
    page.value = current
    hasMovedUp &&= current !== 1
  }

  /** Rows that lack the key are never the same row. */
  function isSame(a: Row, b: Row) {
    return a === b || (!!key && sameCode(a[key], b[key]))
  }

  /** Starts again at page 1. The old rows are removed at once when the query has changed, or with `clear`. */
  function reload({ clear = false } = {}): Promise<void> {
    if (noteQuery() || clear) {
      records.value = []
      ended.value = false
    }
    drop()
    page.value = 0
    return ask(1)
  }

  /** Reads the shown pages anew; the user stays where they are. Another buyer doesn't see them. */
  function refresh(): Promise<void> {
    const clear = askedFor !== buyer()
    return page.value && !clear ? ask(1, page.value) : reload({ clear })
  }

  /** The next page, or what has failed. */
  async function loadMore() {
    if (failed.value)
      await ask(hasMovedUp ? 1 : asked.value.first, asked.value.last)
    else if (!loading.value && !ended.value)
      await ask(hasMovedUp ? 1 : page.value + 1, page.value + 1)
  }

  /** The shown rows as a question, which a further page doesn't concern. A save whose page was left may be changing them: its answer has them read anew. */
  const asksAnew = computed(() => asked.value.first === 1)
  const isRefreshing = computed(() => loading.value && asksAnew.value)
  const shownRows = {
    loading: computed(() => unanswered.value > 0 || isRefreshing.value),
    failed: computed(() => failed.value && asksAnew.value),
    /** A long refresh may take longer than a tap waits: while it gets on, it isn't begun anew. */
    load: async () => isRefreshing.value && Date.now() < heard + PATIENCE ? undefined : refresh(),
  }

  /**
   * For whatever fills a form from a row: acts on the row once the list is up to date, as saving former values would
   * bring them back. Nothing happens when the list can't be read, or when the user has gone elsewhere.
   */
  async function withCurrent(row: Row, act: (row: Row) => unknown) {
    const isLatest = newTap()
    if (!await areCurrent(shownRows) || !isLatest())
      return
    const current = records.value.find(shown => isSame(shown, row))
    goOn(() => current ? act(current) : toast('数据已更新，请重新选择'))
  }

  /** Shows a change that the backend has taken. A row that `leaves` the list by it stays until a further page is read. */
  function update(row: Row, changes: Partial<Row>, { leaves = false } = {}) {
    hasMovedUp ||= leaves
    records.value = records.value.map(shown => isSame(shown, row) ? { ...shown, ...changes } : shown)
    // An answer that is under way may still have the row as it was, also beside a further page.
    if (loading.value)
      refresh()
  }

  const keyOf = (row: Row, index: number) => key && isSet(row[key]) ? String(row[key]) : `row ${index}`

  return { records, total, state, loading, failed, reload, refresh, loadMore, withCurrent, update, keyOf }
}

/** Rows that have not changed stay the same objects, and with them their ticks. */
function keepUnchanged<Row>(before: Row[], now: Row[]): Row[] {
  const known = new Map(before.map(row => [JSON.stringify(row), row]))
  return known.size ? now.map(row => known.get(JSON.stringify(row)) ?? row) : now
}
