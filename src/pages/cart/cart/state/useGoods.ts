import type { TabId } from './useTabs'
import type { ChosenRole } from '@/models/account/role'
import type { GoodsTabs } from '@/models/goods/homeFeed'
import type { Product } from '@/models/goods/product'
import { ref } from 'vue'
import { ifEmpty, orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { useRecommended } from '@/mixins/goods/useRecommended'
import { usePagedList } from '@/mixins/usePagedList'
import { relation } from '@/models/account/role'
import { store } from '@/store'
import { buyerKey } from '@/utils/account/roles'
import { getSaleCity } from '@/utils/account/user'

/** Goods that the cart offers besides its lines: often bought, collected, recommended. */
export function useGoods() {
  const tabIds = ref<GoodsTabs>({ frequentlyPurchaseId: '34', collectionnavigationId: '22' })
  let tabsLoadedFor: string | undefined

  const navigationGoods = (id: () => unknown) => usePagedList<Product>((current, size) => {
    const { restaurantType = '' } = store.chooseRole ?? {} as ChosenRole
    return api.findWebChartPageIndexNavigationList({
      current,
      size,
      search: { navigationId: id(), ...relation(store.chooseRole), restaurantType, saleCity: getSaleCity() },
    })
  })

  const often = navigationGoods(() => tabIds.value.frequentlyPurchaseId)
  const collected = navigationGoods(() => tabIds.value.collectionnavigationId)

  const recommended = useRecommended()

  /** The lists behind the two tabs are read once for their counts. On a return, goods may have been collected; the others are read anew only while they show. */
  async function loadTabs(shown: TabId) {
    const buyer = buyerKey()
    if (tabsLoadedFor === buyer)
      return void await Promise.all([collected.refresh(), shown === 'often' && often.refresh()])
    const { roleCode } = relation(store.chooseRole)
    const found = await ifEmpty(api.findFrequentlyPurchaseId({ roleCode }), {}).catch(orElse())
    tabIds.value = found ?? tabIds.value
    await Promise.all([often, collected].map(({ reload }) => reload({ clear: true })))
    if (found && often.state.value !== 'failed' && collected.state.value !== 'failed')
      tabsLoadedFor = buyer
  }

  return { tabIds, often, collected, recommended, loadTabs }
}

export type Goods = ReturnType<typeof useGoods>
