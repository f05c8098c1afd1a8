import type { ChosenRole } from '@/models/account/role'
import type { GoodsTabs } from '@/models/goods/homeFeed'
import type { Product } from '@/models/goods/product'
import { ref } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { useRecommended } from '@/mixins/goods/useRecommended'
import { usePagedList } from '@/mixins/usePagedList'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { getSaleCity } from '@/utils/account/user'

/** Goods that the cart offers besides its lines: often bought, collected, recommended. */
export function useGoods() {
  const goodsTabs = ref<GoodsTabs>({ frequentlyPurchaseId: '34', collectionnavigationId: '22' })

  const navigationGoods = (id: () => unknown) => usePagedList<Product>((current, size) => {
    const { restaurantType = '' } = store.chooseRole ?? {} as ChosenRole
    return api.findWebChartPageIndexNavigationList({ current, size, search: { navigationId: id(), ...relation(store.chooseRole), restaurantType, saleCity: getSaleCity() } })
  })

  const often = navigationGoods(() => goodsTabs.value.frequentlyPurchaseId)
  const collected = navigationGoods(() => goodsTabs.value.collectionnavigationId)

  const recommended = useRecommended()

  async function loadGoodsTabs() {
    const { roleCode } = relation(store.chooseRole)
    // An answer without content fails, like a lost connection; only the first means that there are no such tabs.
    goodsTabs.value = await api.findFrequentlyPurchaseId({ roleCode }).catch(error => failedCall(error).isEmpty ? {} : goodsTabs.value)
  }

  return { goodsTabs, often, collected, recommended, loadGoodsTabs }
}
