import type { Product } from '@/models/product'
import { api } from '@/config/http.api'
import { relation } from '@/models/role'
import { store } from '@/store'
import { getSaleCity } from '@/utils/user'
import { usePagedList } from './usePagedList'

/** Goods that are recommended to the present buyer. */
export function useRecommended() {
  return usePagedList<Product>((current, size) =>
    api.findWebChartPageListNew({ current, size, search: { ...relation(store.chooseRole), saleCity: getSaleCity() } }))
}
