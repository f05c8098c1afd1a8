import type { Product } from '@/models/goods/product'
import { api } from '@/config/http.api'
import { usePagedList } from '@/mixins/usePagedList'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { getSaleCity } from '@/utils/account/user'

/** Goods that are recommended to the present buyer. */
export function useRecommended() {
  return usePagedList<Product>((current, size) =>
    api.findWebChartPageListNew({ current, size, search: { ...relation(store.chooseRole), saleCity: getSaleCity() } }))
}
