import type { Lines } from './useLines'
import type { CartLine } from '@/models/cart/cartLine'
import type { Coupon } from '@/models/coupon/coupon'
import { computed, shallowRef, watch } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { onReturn } from '@/mixins/useLoadTriggers'
import { useTimers } from '@/mixins/useTimers'
import { relation } from '@/models/account/role'
import { cartTotals } from '@/models/cart/cartLine'
import { requests } from '@/models/common/latest'
import { couponGoods } from '@/models/coupon/coupon'
import { store } from '@/store'
import { openCategory } from '@/utils/navigation'
import { onOtherBuyer } from './useBuyerValue'

/** Milliseconds without a change of the selection before the coupons are loaded again. */
const SEARCH_AFTER = 500

/** The buyer's coupons for the selection, and the one that they work towards. */
export function useCoupons({ lists, couponsId, loadCart }: Lines) {
  /** Undefined until they are known. */
  const coupons = shallowRef<Coupon[]>()
  /** The line whose coupons are shown, and those coupons once they have loaded. */
  const couponLine = shallowRef<CartLine>()
  const lineCoupons = shallowRef<Coupon[]>()
  /** A choice of the buyer's own lasts until they come back from another page. */
  let chosen = false
  onReturn(() => chosen = false)
  let searchedTotal = 0
  const timers = useTimers()
  const newRequest = requests()

  const ahead = computed(() => coupons.value?.filter(({ useFlag }) => !useFlag) ?? [])
  const reached = computed(() => coupons.value?.filter(({ useFlag }) => useFlag) ?? [])
  const total = computed(() => cartTotals(lists.cartList).total)
  /** The lines show first; their coupons follow. */
  const isAwaited = computed(() => !coupons.value && lists.cartList.length > 0)

  async function search() {
    const isLatest = newRequest()
    searchedTotal = total.value
    const selected = lists.cartList.filter(({ select }) => select)
    const answer = await api.coupons_send_record_list({
      current: 1,
      size: 20,
      search: { ...couponGoods(selected), searchType: 1, fullPrice: total.value, ...relation(store.chooseRole) },
    })
    if (!isLatest())
      return
    coupons.value = answer.records ?? []
    const kept = chosen && (!couponsId.value || ahead.value.some(coupon => coupon.couponsId === couponsId.value))
    if (!kept)
      match(lists.cartList.length ? ahead.value[0]?.couponsId : undefined)
  }

  const load = () => search().finally(() => coupons.value ??= [])

  onOtherBuyer(() => {
    newRequest()
    chosen = false
    coupons.value = undefined
  })

  watch(total, () => {
    timers.stopAll()
    if (total.value !== searchedTotal)
      timers.after(SEARCH_AFTER, () => search().catch(orElse()))
  })

  function choose(coupon: Coupon) {
    chosen = true
    match(coupon.couponsId === couponsId.value ? undefined : coupon.couponsId)
  }

  /** The backend tells with the lines which of them the coupon applies to. */
  function match(id?: Coupon['couponsId']) {
    if (id === couponsId.value)
      return
    couponsId.value = id
    loadCart()
  }

  /** Leads to the goods that the coupon is for. */
  function shopFor({ typeEntityList }: Coupon) {
    openCategory(typeEntityList?.[0]?.productTypeId)
  }

  async function showLineCoupons(line: CartLine) {
    couponLine.value = line
    lineCoupons.value = undefined
    const found = await api.productAvailableList({ searchType: 1, ...relation(store.chooseRole), productId: line.productId }).catch(orElse([]))
    if (couponLine.value === line)
      lineCoupons.value = found
  }

  return { ahead, reached, isAwaited, couponLine, lineCoupons, load, choose, shopFor, showLineCoupons, hideLineCoupons: () => couponLine.value = undefined }
}

export type Coupons = ReturnType<typeof useCoupons>
