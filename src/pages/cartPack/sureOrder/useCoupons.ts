import type { OrderDraft } from '@/models/checkout/draft'
import type { Coupon } from '@/models/coupon/coupon'
import type { MerchantChoice } from '@/models/coupon/couponChoice'
import { onUnload } from '@dcloudio/uni-app'
import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { isPersonal, relation } from '@/models/account/role'
import { requests } from '@/models/common/latest'
import { couponGoods, CouponState, merchantCouponGoods } from '@/models/coupon/coupon'
import { firstUsable, merchantChoice } from '@/models/coupon/couponChoice'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { ofUser } from '@/store/stored'
import { loadEach } from '@/utils/failure'
import { openForResult } from '@/utils/navigation'
import { trackClick } from '@/utils/tracking/hotTapUtils'

export type Coupons = ReturnType<typeof useCoupons>

/** The one platform coupon of an order, and its merchant coupons. */
export function useCoupons({ wareList, realPrice }: OrderDraft) {
  const chosen = shallowRef<Coupon>()
  const merchants = shallowRef<MerchantChoice>()
  const hasCoupons = ref(false)
  const hasMerchants = ref(false)
  const newRequest = requests()

  const personal = isPersonal(store.chooseRole)
  const search = { fullPrice: realPrice, ...relation(store.chooseRole) }
  const goods = couponGoods(wareList)
  const merchantGoods = merchantCouponGoods(wareList)

  /** The first usable coupons take the place of those that were chosen. */
  function ask() {
    const isLatest = newRequest()
    return loadEach([() => getCouponsList(isLatest), () => getSupplierCouponsList(isLatest)])
  }

  async function getCouponsList(isLatest: () => boolean) {
    const { records } = personal
      ? await api.myCouponPage({ current: 1, size: 50, search: { ...search, sendState: CouponState.Usable, typeList: goods.couponsTypes } })
      : await api.coupons_send_record_list({ current: 1, size: 100, search: { ...search, searchType: 1, ...goods } })
    if (!isLatest() || !records?.length)
      return
    hasCoupons.value = true
    chosen.value = firstUsable(records) ?? chosen.value
  }

  async function getSupplierCouponsList(isLatest: () => boolean) {
    const groups = await api.coupons_send_record_appPageFromSupplier({ ...search, searchType: 1, ...merchantGoods })
    if (!isLatest() || !groups.length)
      return
    hasMerchants.value = true
    merchants.value = merchantChoice(groups)
  }

  function clear() {
    newRequest()
    chosen.value = merchants.value = undefined
    hasCoupons.value = hasMerchants.value = false
  }

  function couponsTap() {
    trackClick('order', 'clickPlatform')
    if (!hasCoupons.value)
      return toast('暂无可用优惠券')
    const order = { id: chosen.value?.id, realPrice }
    const take = (coupon: Coupon | null) => chosen.value = coupon ?? undefined
    if (personal)
      openForResult('/pages/coupons/myCoupons', { ...order, typeList: JSON.stringify(goods.couponsTypes) }, take)
    else
      openForResult('/pages/coupons/coupons', { type: 'coupons', ...order, ...asJson(goods) }, take)
  }

  function supplierCouponsTap() {
    trackClick('order', 'clickMerchant')
    if (!hasMerchants.value)
      return toast('暂无可用优惠券')
    ofUser.supplierCoupons.write(merchants.value ?? '')
    openForResult<MerchantChoice | null>('/pages/coupons/supplierCoupons', { realPrice, ...asJson(merchantGoods) }, choice => merchants.value = choice ?? undefined)
  }

  onUnload(() => ofUser.supplierCoupons.remove())

  return reactive({ chosen, merchants, hasCoupons, hasMerchants, ask, clear, couponsTap, supplierCouponsTap })
}

function asJson(lists: Record<string, object[]>) {
  return Object.fromEntries(Object.entries(lists).map(([name, list]) => [name, JSON.stringify(list)]))
}
