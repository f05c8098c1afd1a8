import type { Page } from '@/models/common/paging'
import { onMounted } from 'vue'
import { ifEmpty } from '@/config/callError'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'

/** Coupons with the counts of their tabs, which are read with each first page. A changed filter takes effect then too. */
export function useCouponList<Search, Row, Counts>(searchOf: () => Search, fetchPage: (query: object) => Promise<Page<Row>>, fetchCounts: (search: Search) => Promise<Counts>) {
  let search: Search

  const counts = useLoad(() => ifEmpty(fetchCounts(searchOf()), {}))
  const list = usePagedList((current, size) => {
    if (current === 1) {
      search = searchOf()
      counts.load()
    }
    return fetchPage({ current, size, search })
  })

  const refreshData = () => list.reload({ clear: true })

  onMounted(refreshData)

  return { list, counts, refreshData }
}
