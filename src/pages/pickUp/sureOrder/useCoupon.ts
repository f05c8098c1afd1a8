import type { OrderDraft } from '@/models/checkout/draft'
import type { Coupon } from '@/models/coupon/coupon'
import { reactive, ref, shallowRef } from 'vue'
import { ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { areCurrent, useQuestion } from '@/mixins/useQuestion'
import { isPersonal, relation } from '@/models/account/role'
import { couponGoods, CouponState } from '@/models/coupon/coupon'
import { firstPayable, firstUsable } from '@/models/coupon/couponChoice'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { openForResult } from '@/utils/navigation'

/** The coupon of a pick-up order. Every role gets its first usable one; only personal buyers can change it. */
export function useCoupon(draft: OrderDraft) {
  const { wareList, realPrice } = draft
  const chosen = shallowRef<Coupon>()
  const hasCoupons = ref(false)
  const { couponsTypes } = couponGoods(wareList)
  const { run } = useAction()
  const { goOn } = usePage()

  const question = useQuestion(() => {
    const search = { fullPrice: realPrice, ...relation(store.chooseRole) }
    return ifEmpty(isPersonal(store.chooseRole)
      ? api.myCouponPage({ current: 1, size: 50, search: { ...search, sendState: CouponState.Usable, typeList: couponsTypes } })
      : api.coupons_send_record_list({ current: 1, size: 100, search: { ...search, searchType: 1, couponsTypes } }), {})
  }, ({ records }) => {
    chosen.value = firstPayable(records ?? [], draft)
    hasCoupons.value = !!firstUsable(records ?? [])
  })

  const change = () => run(async () => {
    if (!await areCurrent(question))
      return
    if (!hasCoupons.value)
      return toast('暂无可用优惠券')
    const order = { id: chosen.value?.id, realPrice, typeList: JSON.stringify(couponsTypes) }
    goOn(() => openForResult<Coupon | null>('/pages/coupons/myCoupons', order, coupon => chosen.value = coupon ?? undefined))
  })

  return reactive({ chosen, hasCoupons, failed: question.failed, ask: question.load, change, questions: () => [question] })
}
