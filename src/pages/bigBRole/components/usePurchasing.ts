import type { InjectionKey } from 'vue'
import type { TicksKey } from './usePurchaseList'
import { inject, provide, ref, watch } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePageParams } from '@/mixins/pageParams'
import { useLoad } from '@/mixins/useLoad'
import { onEachShow } from '@/mixins/useLoadTriggers'
import { SHOP_TERMS, withShopTerms } from '@/models/bigB/orders'
import { sameCode } from '@/models/common/codes'
import { monthOf } from '@/models/common/dates'
import { $storeAccess, store } from '@/store'
import { getUserShops } from '@/utils/account/session'
import { isLogin } from '@/utils/account/user'
import { getShopCount, lacksCount } from '@/utils/cart/cart'
import { onLateAnswer } from '@/utils/order/sending'
import { oncePerLoad, shop } from './shop'
import { useAssortment } from './useAssortment'
import { useDelivery } from './useDelivery'
import { useOrders } from './useOrders'
import { usePurchaseList } from './usePurchaseList'
import { useQuantityForm } from './useQuantityForm'

export const Tab = { Goods: 0, List: 1, Orders: 2 } as const

interface Variant {
  /** The special store orders for the next day only, and has no filters by date. */
  special: boolean
  /** The storage key of the ticked lines. */
  ticksKey: TicksKey
}

type Purchasing = ReturnType<typeof createPurchasing>

const KEY: InjectionKey<Purchasing> = Symbol('purchasing')

export const usePurchasing = () => inject(KEY)!

/** The state of a purchasing page, subject by subject. The page makes it, its parts use it. */
export function providePurchasing(variant: Variant): Purchasing {
  const purchasing = createPurchasing(variant)
  provide(KEY, purchasing)
  return purchasing
}

function createPurchasing({ special, ticksKey }: Variant) {
  const { currentTab, deliveryMonth } = usePageParams({ currentTab: Number, deliveryMonth: String })
  const tab = ref<number>(Object.values(Tab).find(each => each === currentTab) ?? Tab.Goods)
  const counts = useLoad(() => api.restaurantBProduct_findRestaurantBAppCount(shop()))

  const beside = oncePerLoad(loadBesidePages)
  /** Whether the tabs' next counts only tell of a change that the cart button has counted. */
  let isCounted = false

  /** After each change of the purchase list: the special store's cart button counts its lines too. */
  function countCart() {
    isCounted = true
    if (special)
      getShopCount()
  }
  const goods = useAssortment({ beside, countCart })
  const cart = usePurchaseList({ special, ticksKey, beside, countCart })
  const orders = useOrders({ special, beside, deliveryMonth })
  const delivery = useDelivery(cart, special)
  const shownList = () => [goods, cart, orders][tab.value].list
  const quantity = useQuantityForm(() => {
    countCart()
    return shownList().refresh()
  })

  /** What is renewed with the pages of every tab; the purchase list asks for its whole self anyway. */
  function loadBesidePages() {
    counts.load()
    if (!special && tab.value !== Tab.List)
      cart.loadWhole().catch(orElse())
  }

  function reload({ clear = false } = {}) {
    goods.showsHistory.value = quantity.shown.value = false
    shownList().reload({ clear })
  }

  function showOrdersOf(date: string) {
    orders.filter.deliveryDate = date
    if (date)
      orders.filter.deliveryMonth = monthOf(date)
    if (tab.value === Tab.Orders)
      reload({ clear: true })
    else
      tab.value = Tab.Orders
  }

  /** Besides the list, which reloads by itself. */
  function pulledDown() {
    refreshShop(special)
    if (!special)
      orders.loadDates()
  }

  // The list may have changed elsewhere, and the cart button's count may have failed.
  watch(counts.data, (now, before) => {
    const hasChanged = before && now?.totalCartCount !== before.totalCartCount
    if (special && (lacksCount() || (hasChanged && !isCounted)))
      getShopCount()
    isCounted = false
  })
  watch(tab, () => reload({ clear: true }))
  onLateAnswer(reload)
  onEachShow(() => {
    if (special && !isLogin())
      return
    goods.categories.load()
    shownList().refresh()
    delivery.load()
    if (!special)
      orders.loadDates()
  })

  return { special, tab, counts, goods, cart, orders, delivery, quantity, showOrdersOf, pulledDown }
}

/** The platform may have changed how the shop buys. */
async function refreshShop(special: boolean) {
  const { restaurantCode } = shop()
  const shops = await getUserShops().catch(orElse([]))
  const fresh = shops.find(each => sameCode(each.restaurantCode, restaurantCode)) ?? shops[0]
  if (fresh && store.chooseRole && store.chooseRole.id === restaurantCode)
    $storeAccess('chooseRole', withShopTerms(store.chooseRole, fresh, special ? [...SHOP_TERMS, 'restaurantType'] : SHOP_TERMS))
}
