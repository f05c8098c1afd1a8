import { orElse } from '@/config/callError'
import type { InjectionKey, ShallowUnwrapRef } from 'vue'
import type { TabId } from './useTabs'
import { inject, provide, proxyRefs, ref } from 'vue'
import { useBusy } from '@/mixins/useBusy'
import { getShopCount } from '@/utils/cart/cart'
import { loadEach } from '@/utils/failure'
import { useAmounts } from './useAmounts'
import { useCoupons } from './useCoupons'
import { useGoods } from './useGoods'
import { useLineActions } from './useLineActions'
import { useLines } from './useLines'
import { useLoading } from './useLoading'
import { useOffers } from './useOffers'
import { useSettlement } from './useSettlement'
import { useSideLists } from './useSideLists'
import { useTabs } from './useTabs'

type Cart = ShallowUnwrapRef<ReturnType<typeof createCart>>

const KEY: InjectionKey<Cart> = Symbol('cart')

/** The cart that the page has provided to its parts. */
export const useCart = () => inject(KEY)!

export function provideCart(): Cart {
  const cart = proxyRefs(createCart())
  provide(KEY, cart)
  return cart
}

function createCart() {
  const { busy, run: runAlone } = useBusy()
  /** One change at a time; the buyer has read from the request layer why a call failed. */
  const run = <T>(action: () => Promise<T>) => runAlone(action).catch(orElse())

  const chosenTab = ref<TabId>('cart')
  const lines = useLines(chosenTab)
  const goods = useGoods()
  const offers = useOffers(lines)
  const sides = useSideLists(run, () => {
    chosenTab.value = 'cart'
    loadEach([sides.loadWaiting])
    refresh()
  })

  /** After a change of the cart. */
  function refresh() {
    loadEach([lines.loadCart, getShopCount, goods.recommended.reload, ...chosenTab.value === 'oftenLines' ? [lines.loadOften] : []])
  }

  const actions = useLineActions(lines, refresh, run)
  const amounts = useAmounts(lines, refresh, line => actions.remove(line, '移除成功'))
  const parts = {
    busy,
    refresh,
    ...lines,
    ...goods,
    ...offers,
    ...sides,
    ...actions,
    ...amounts,
    ...useCoupons(lines),
    ...useSettlement(lines, offers.tiers, amounts.amountsSent, run),
    ...useTabs(chosenTab, lines, sides, goods, offers.mergesLines),
  }
  return { ...parts, ...useLoading(parts) }
}
