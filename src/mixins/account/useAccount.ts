import { onShow } from '@dcloudio/uni-app'
import { computed, watch } from 'vue'
import { api } from '@/config/http.api'
import { useLoad } from '@/mixins/useLoad'
import { usePage } from '@/mixins/usePage'
import { usePullDown } from '@/mixins/usePullDown'
import { isPersonal } from '@/models/account/role'
import { store } from '@/store'
import { buyerKey } from '@/utils/account/roles'
import { refreshShopData } from '@/utils/account/session'
import { getUserInfo, isLogin } from '@/utils/account/user'
import { loadEach } from '@/utils/failure'

/** What both personal centres load whenever they show; `more` holds the calls that only one of them makes. */
export function useAccount(more: (() => Promise<unknown>)[] = []) {
  const { isInFront } = usePage()
  const coupons = useLoad(async () => {
    const { id: relationCode, code: roleCode } = store.chooseRole!
    return isPersonal(store.chooseRole)
      ? (await api.myCouponCount({ relationCode, roleCode }))?.waitCount
      : api.coupons_send_record_num({ relationCode, roleCode })
  })

  const load = () => loadEach([getUserInfo, coupons.load, ...more])

  onShow(() => isLogin() && load())
  // After a login, the user's shop may be found while the page shows.
  watch(buyerKey, () => isInFront() && isLogin(true) && load())

  usePullDown(async () => {
    if (isLogin()) {
      loadEach([getUserInfo, () => refreshShopData({ orFirst: false }), ...more])
      await coupons.load()
    }
  })

  return { couponsNum: computed(() => coupons.data.value ?? 0) }
}
