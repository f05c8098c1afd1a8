import type { Ref } from 'vue'
import type { Goods } from './useGoods'
import type { Lines } from './useLines'
import type { SideLists } from './useSideLists'
import { computed } from 'vue'
import { orElse } from '@/config/callError'
import { isShop } from '@/models/account/role'
import { countText } from '@/models/cart/cartTexts'
import { store } from '@/store'
import { trackClick } from '@/utils/tracking/hotTapUtils'

/** The cart itself, lines marked as often bought, lines that wait to be merged, and two lists of goods. */
export type TabId = 'cart' | 'oftenLines' | 'waiting' | 'often' | 'collected'

/** The tabs that a buyer has; without the chosen one, the cart shows. */
export function useTabs(chosen: Ref<TabId>, { lists, loadCart, loadOften }: Lines, sides: SideLists, goods: Goods, mergesLines: Ref<boolean>) {
  const all = computed(() => {
    const entry = (id: TabId, name: string, count: number) => ({ id, text: `${name}(${countText(count)})` })
    const { frequentlyPurchaseId, collectionnavigationId } = goods.tabIds.value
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

  const current = computed(() => all.value.some(({ id }) => id === chosen.value) ? chosen.value : 'cart')

  /** The list of goods that the tab shows, if it is one of those. */
  const shownGoods = computed(() => current.value === 'often' || current.value === 'collected' ? goods[current.value] : undefined)

  const loads: Record<TabId, () => Promise<unknown>> = {
    cart: loadCart,
    oftenLines: loadOften,
    waiting: sides.loadWaiting,
    often: goods.often.reload,
    collected: goods.collected.reload,
  }

  function open(id: TabId) {
    chosen.value = id
    uni.pageScrollTo({ scrollTop: 0, duration: 0 })
    if (id === 'waiting')
      trackClick('cartList', 'clickWait')
    loads[id]().catch(orElse())
  }

  return { all, current, shownGoods, open }
}

export type Tabs = ReturnType<typeof useTabs>
