import { orElse } from '@/config/callError'
import type { Ref } from 'vue'
import type { useGoods } from './useGoods'
import type { Lines } from './useLines'
import type { useSideLists } from './useSideLists'
import { computed } from 'vue'
import { isShop } from '@/models/account/role'
import { countText } from '@/models/cart/cartTexts'
import { store } from '@/store'
import { trackClick } from '@/utils/tracking/hotTapUtils'

/** The cart itself, lines marked as often bought, lines that wait to be merged, and two lists of goods. */
export type TabId = 'cart' | 'oftenLines' | 'waiting' | 'often' | 'collected'

/** The tabs that a buyer has; without the chosen one, the cart shows. */
export function useTabs(chosen: Ref<TabId>, { lists, loadCart, loadOften }: Lines, sides: ReturnType<typeof useSideLists>, goods: ReturnType<typeof useGoods>, mergesLines: Ref<boolean>) {
  const tabs = computed(() => {
    const entry = (id: TabId, name: string, count: number) => ({ id, text: `${name}(${countText(count)})` })
    const { frequentlyPurchaseId, collectionnavigationId } = goods.goodsTabs.value
    const cart = { id: 'cart' as const, text: `购物车(${lists.cartList.length})` }
    if (!isShop(store.chooseRole))
      return [cart, ...lists.cartOftenList.length ? [entry('oftenLines', '常购买', lists.cartOftenList.length)] : []]
    return [
      cart,
      ...frequentlyPurchaseId ? [entry('often', '常购买', goods.often.total.value)] : [],
      ...collectionnavigationId ? [entry('collected', '已收藏', goods.collected.total.value)] : [],
      ...mergesLines.value ? [entry('waiting', '待整合', sides.waiting.value.length)] : [],
    ]
  })

  const tab = computed(() => tabs.value.some(({ id }) => id === chosen.value) ? chosen.value : 'cart')

  /** The list of goods that the tab shows, if it is one of those. */
  const shownGoods = computed(() => tab.value === 'often' || tab.value === 'collected' ? goods[tab.value] : undefined)

  const loads: Record<TabId, () => Promise<unknown>> = {
    cart: loadCart,
    oftenLines: loadOften,
    waiting: sides.loadWaiting,
    often: goods.often.reload,
    collected: goods.collected.reload,
  }

  function openTab(id: TabId) {
    chosen.value = id
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    if (id === 'waiting')
      trackClick('cartList', 'clickWait')
    loads[id]().catch(orElse())
  }

  return { tabs, tab, shownGoods, openTab }
}
