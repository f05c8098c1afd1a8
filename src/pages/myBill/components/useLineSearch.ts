import type { Page } from '@/models/common/paging'
import { usePagedList } from '@/mixins/usePagedList'
import { BILL_PAGE_SIZE } from '@/models/order/bill'
import { store } from '@/store'

export interface LineFilter {
  keyWord?: string
  startBookTime?: string
  endBookTime?: string
  /** The amounts as they were typed, in yuan. */
  startPayPrice?: string
  endPayPrice?: string
}

/** A list below `LineSearch`: all its pages are asked with the filter of the last search. */
export function useLineSearch<Row>(fetchPage: (query: object) => Promise<Page<Row>>, fixed: object = {}) {
  let filter: LineFilter = { startPayPrice: '', endPayPrice: '' }

  const list = usePagedList(
    (current, size) => fetchPage({ current, size, search: { ...filter, ...fixed, relationCode: store.chooseRole?.id } }),
    { size: BILL_PAGE_SIZE, loadOn: 'mount' },
  )

  function search(chosen: LineFilter) {
    filter = chosen
    list.reload({ clear: true })
  }

  return { list, search }
}
