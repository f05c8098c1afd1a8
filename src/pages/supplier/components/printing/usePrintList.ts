import type { Page } from '@/models/common/paging'
import type { PrintFilter } from '@/models/supplier/printing/labelFilter'
import type { PrintCounts, PrintProduct } from '@/models/supplier/printing/printList'
import { computed, ref, shallowRef, watch } from 'vue'
import { ifEmpty } from '@/config/callError'
import { usePrintedLabels, usePrintedLines } from '@/mixins/print/usePrintPage'
import { useLoad } from '@/mixins/useLoad'
import { usePagedList } from '@/mixins/usePagedList'
import { filterAsSent } from '@/models/supplier/printing/labelFilter'
import { hasLines, PrinterState, withCopies, withoutLines } from '@/models/supplier/printing/printList'
import { linesUnderReport } from '@/utils/print/labels'

interface Source {
  supplierId: number | ''
  filter: PrintFilter
  fetchPage: (request: { current: number, size: number, search: object }) => Promise<Page<PrintProduct>>
  fetchCounts: (search: object) => Promise<PrintCounts>
}

/** The products of the chosen tab and the counts of all three; both follow the filter. */
export function usePrintList({ supplierId, filter, fetchPage, fetchCounts }: Source) {
  const tab = ref(PrinterState.ToPrint)
  const search = computed(() => ({ ...filterAsSent(filter), printerState: tab.value, supplierId }))
  const query = () => search.value

  const products = usePagedList(async (current, size) => {
    const asked = search.value
    const page = await fetchPage({ current, size, search: asked })
    const records = (page.records ?? []).map(product => withCopies(product, asked.printerState))
    return { ...page, records: asked.printerState === PrinterState.ToPrint ? withoutLines(records, linesUnderReport()) : records }
  }, { query, loadOn: 'mount', key: 'productId' })

  const counting = useLoad(() => ifEmpty(fetchCounts(search.value), {}), { query, loadOn: 'show' })
  /** The tabs keep their figures until new ones are there. */
  const counts = shallowRef<PrintCounts>()
  watch(counting.data, latest => counts.value = latest ?? counts.value)

  const getCount = () => counting.load()
  const refreshData = () => Promise.all([products.reload({ clear: true }), getCount()])

  usePrintedLines((voucherIds) => {
    if (tab.value === PrinterState.ToPrint)
      products.records.value = withoutLines(products.records.value, voucherIds)
  })
  usePrintedLabels((voucherIds) => {
    // Reprinted lines stay as they are: read anew, each would ask for the added copies too.
    const isReprint = tab.value === PrinterState.Printed && hasLines(products.records.value, voucherIds)
    return isReprint || Promise.all([products.refresh(), getCount()])
  })

  return { tab, products, counts, getCount, refreshData }
}
