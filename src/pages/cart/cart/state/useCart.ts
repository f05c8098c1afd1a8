import type { InjectionKey } from 'vue'
import type { TabId } from './useTabs'
import { inject, provide, proxyRefs, ref } from 'vue'
import { useAction } from '@/mixins/useAction'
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

const KEY: InjectionKey<ReturnType<typeof createCart>> = Symbol('cart')

/** The cart that the page has provided to its parts. */
export const useCart = () => inject(KEY)!

export function provideCart() {
  const cart = createCart()
  provide(KEY, cart)
  return cart
}

function createCart() {
  /** One change of the cart at a time. */
  const { busy, run } = useAction()
  const chosenTab = ref<TabId>('cart')

  const lines = useLines(chosenTab)
  const goods = useGoods()
  const offers = useOffers(lines)
  const coupons = useCoupons(lines)
  const sides = useSideLists(run, showMerged)
  const actions = useLineActions(lines, refresh, run)
  const amounts = useAmounts(lines, refresh, line => actions.remove(line, '移除成功'))
  const settlement = useSettlement(lines, offers, amounts.whenSent, run)
  const tabs = useTabs(chosenTab, lines, sides, goods, offers.mergesLines)
  const loading = useLoading({ lines, goods, offers, coupons, sides, settlement, tabs })

  /** After a change of the cart. */
  function refresh() {
    loadEach([lines.loadCart, getShopCount, goods.recommended.refresh, ...chosenTab.value === 'oftenLines' ? [lines.loadOften] : []])
  }

  function showMerged() {
    chosenTab.value = 'cart'
    sides.loadWaiting()
    refresh()
  }

  return proxyRefs({
    busy,
    refresh,
    lines: proxyRefs(lines),
    goods: proxyRefs(goods),
    offers: proxyRefs(offers),
    coupons: proxyRefs(coupons),
    sides: proxyRefs(sides),
    settlement: proxyRefs(settlement),
    tabs: proxyRefs(tabs),
    loading: proxyRefs(loading),
    actions,
    amounts,
  })
}
