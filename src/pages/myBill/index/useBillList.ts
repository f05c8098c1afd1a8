import type { Page } from '@/models/common/paging'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { BILL_PAGE_SIZE } from '@/models/order/bill'
import { store } from '@/store'

/** The rows of a tab and their totals, which follow each first page. */
export function useBillList<Row>(fetchPage: (query: { current: number, size: number, search: object }) => Promise<Page<Row>>, filter: object) {
  const search = () => ({ ...filter, relationCode: store.chooseRole?.id })
  const totals = useLoad(() => ifEmpty(api.findRestaurantAccountTotalStaVo(search())), { loadOn: 'mount' })

  const list = usePagedList(async (current, size) => {
    const page = await fetchPage({ current, size, search: search() })
    if (current === 1)
      totals.load()
    return page
  }, { size: BILL_PAGE_SIZE, query: search, loadOn: 'mount' })

  return { list, totals }
}
