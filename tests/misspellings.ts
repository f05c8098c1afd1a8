// Never run: the type check fails when one of these mistakes is no longer an error.
import { api } from '@/config/http.api'
import { openPage } from '@/utils/navigation'

export async function misspellings() {
  const product = await api.findWebChartById()
  const [line] = await api.validPage()
  // @ts-expect-error: the route is not in the page table
  openPage('/pages/suplier/nowhere')
  return [
    // @ts-expect-error: it is minPrice
    product.minPrcie,
    // @ts-expect-error: it is truePrice
    line.truePrcie,
    // @ts-expect-error: the list may be null
    product.tagList.length,
  ]
}
