import type { OrderDraft } from '@/models/checkout/draft'
import type { Coupon } from '@/models/coupon/coupon'
import type { MerchantChoice } from '@/models/coupon/couponChoice'
import { onUnload } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef } from 'vue'
import { ifEmpty, noneYet } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAction } from '@/mixins/useAction'
import { usePage } from '@/mixins/usePage'
import { areCurrent, useQuestion } from '@/mixins/useQuestion'
import { isPersonal, relation } from '@/models/account/role'
import { couponGoods, CouponState, merchantCouponGoods } from '@/models/coupon/coupon'
import { firstUsable, keptMerchants, merchantChoice, staysOffered } from '@/models/coupon/couponChoice'
import { toast } from '@/platform/dialogs'
import { store } from '@/store'
import { ofUser } from '@/store/stored'
import { openForResult } from '@/utils/navigation'
import { trackClick } from '@/utils/tracking/hotTapUtils'

export type Coupons = ReturnType<typeof useCoupons>

/** The one platform coupon of an order, and its merchant coupons. */
export function useCoupons({ wareList, realPrice }: OrderDraft) {
  const chosen = shallowRef<Coupon>()
  const merchants = shallowRef<MerchantChoice>()
  const hasCoupons = ref(false)
  const hasMerchants = ref(false)
  /** Whether the buyer has chosen, if only to take none. Such a choice lasts as long as it is offered. */
  const isOwn = { chosen: false, merchants: false }
  const { run } = useAction()
  const { goOn } = usePage()

  const personal = isPersonal(store.chooseRole)
  const search = { fullPrice: realPrice, ...relation(store.chooseRole) }
  const goods = couponGoods(wareList)
  const merchantGoods = merchantCouponGoods(wareList)

  const getCouponsList = () => personal
    ? api.myCouponPage({ current: 1, size: 50, search: { ...search, sendState: CouponState.Usable, typeList: goods.couponsTypes } })
    : api.coupons_send_record_list({ current: 1, size: 100, search: { ...search, searchType: 1, ...goods } })
  const platformQuestion = useQuestion(() => ifEmpty(getCouponsList(), {}), ({ records }) => {
    if (!records?.length)
      return
    hasCoupons.value = true
    if (!isOwn.chosen || !staysOffered(chosen.value, records))
      chosen.value = firstUsable(records) ?? chosen.value
  })

  const getSupplierCouponsList = () => api.coupons_send_record_appPageFromSupplier({ ...search, searchType: 1, ...merchantGoods })
  const merchantQuestion = useQuestion(() => getSupplierCouponsList().catch(noneYet), (groups) => {
    if (!groups.length)
      return
    hasMerchants.value = true
    merchants.value = isOwn.merchants ? keptMerchants(merchants.value, groups) : merchantChoice(groups)
  })

  function ask() {
    platformQuestion.load()
    merchantQuestion.load()
  }

  function clear() {
    platformQuestion.drop()
    merchantQuestion.drop()
    chosen.value = merchants.value = undefined
    hasCoupons.value = hasMerchants.value = isOwn.chosen = isOwn.merchants = false
  }

  const couponsTap = () => run(async () => {
    trackClick('order', 'clickPlatform')
    if (!await areCurrent(platformQuestion))
      return
    if (!hasCoupons.value)
      return toast('暂无可用优惠券')
    const order = { id: chosen.value?.id, realPrice }
    const take = (coupon: Coupon | null) => {
      chosen.value = coupon ?? undefined
      isOwn.chosen = true
    }
    goOn(() => personal
      ? openForResult('/pages/coupons/myCoupons', { ...order, typeList: JSON.stringify(goods.couponsTypes) }, take)
      : openForResult('/pages/coupons/coupons', { type: 'coupons', ...order, ...asJson(goods) }, take))
  })

  const supplierCouponsTap = () => run(async () => {
    trackClick('order', 'clickMerchant')
    if (!await areCurrent(merchantQuestion))
      return
    if (!hasMerchants.value)
      return toast('暂无可用优惠券')
    ofUser.supplierCoupons.write(merchants.value ?? '')
    goOn(() => openForResult<MerchantChoice | null>('/pages/coupons/supplierCoupons', { realPrice, ...asJson(merchantGoods) }, (choice) => {
      merchants.value = choice ?? undefined
      isOwn.merchants = true
    }))
  })

  onUnload(() => ofUser.supplierCoupons.remove())

  return reactive({
    chosen,
    merchants,
    hasCoupons,
    hasMerchants,
    failed: computed(() => platformQuestion.failed.value && !hasCoupons.value),
    merchantsFailed: computed(() => merchantQuestion.failed.value && !hasMerchants.value),
    ask,
    clear,
    couponsTap,
    supplierCouponsTap,
    questions: () => [platformQuestion, merchantQuestion],
  })
}

function asJson(lists: Record<string, object[]>) {
  return Object.fromEntries(Object.entries(lists).map(([name, list]) => [name, JSON.stringify(list)]))
}
