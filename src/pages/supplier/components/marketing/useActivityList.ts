import type { LoadTriggers } from '@/mixins/useLoadTriggers'
import type { Choice } from '@/models/common/choices'
import type { Code } from '@/models/common/codes'
import type { Page } from '@/models/common/paging'
import { computed, reactive } from 'vue'
import { usePagedList } from '@/mixins/usePagedList'

interface Query {
  current: number
  size: number
  state: Code
  /** The chosen days, from their first second to their last. */
  from?: string
  to?: string
}

/** Activities by tab and by days. `counted` lists the tabs that show their last known total. */
export function useActivityList<Row>(
  fetchPage: (query: Query) => Promise<Page<Row>>,
  { tabs, loadOn, counted = tabs }: { tabs: Choice<Code>[], loadOn: LoadTriggers['loadOn'], counted?: Choice<Code>[] },
) {
  const filter = reactive({ state: String(tabs[0].value) as Code, start: '', end: '' })
  /** By tab and days. */
  const totals = reactive<Record<string, number | null | undefined>>({})
  const keyOf = ({ state, start, end }: typeof filter) => [state, start, end].join()

  const list = usePagedList(async (current, size) => {
    const asked = { ...filter }
    const { state, start, end } = asked
    const page = await fetchPage({ current, size, state, ...start && { from: `${start} 00:00:00`, to: `${end} 23:59:59` } })
    totals[keyOf(asked)] = page.total
    return page
  }, { query: () => filter, loadOn })

  return { filter, list, tabs: computed(() => tabs.map(tab => ({ ...tab, count: (counted.includes(tab) && totals[keyOf({ ...filter, state: tab.value })]) || undefined }))) }
}

export function removalQuestion(name: string, verb: '删除' | '停用') {
  return { ask: { title: `${verb}活动提示`, content: `您好，此操作将${verb}“${name}”活动，是否确定。` }, loading: '加载中', success: `${verb}活动成功！` }
}
