import type { OrderDraft } from '@/models/checkout/draft'
import type { Coupon } from '@/models/coupon/coupon'
import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/config/http.api'
import { isPersonal, relation } from '@/models/account/role'
import { couponGoods, CouponState } from '@/models/coupon/coupon'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { openForResult } from '@/utils/navigation'

/** The coupon of a pick-up order. Every role gets its first usable one; only personal buyers can change it. */
export function useCoupon({ wareList, realPrice }: OrderDraft) {
  const chosen = shallowRef<Coupon>()
  const hasCoupons = ref(false)
  const { couponsTypes } = couponGoods(wareList)

  async function ask() {
    const search = { fullPrice: realPrice, ...relation(store.chooseRole) }
    const { records } = isPersonal(store.chooseRole)
      ? await api.myCouponPage({ current: 1, size: 50, search: { ...search, sendState: CouponState.Usable, typeList: couponsTypes } })
      : await api.coupons_send_record_list({ current: 1, size: 100, search: { ...search, searchType: 1, couponsTypes } })
    chosen.value = records?.find(({ useFlag }) => useFlag)
    hasCoupons.value = !!chosen.value
  }

  function change() {
    if (!hasCoupons.value)
      return toast('暂无可用优惠券')
    const order = { id: chosen.value?.id, realPrice, typeList: JSON.stringify(couponsTypes) }
    openForResult<Coupon | null>('/pages/coupons/myCoupons', order, coupon => chosen.value = coupon ?? undefined)
  }

  return reactive({ chosen, hasCoupons, ask, change })
}
