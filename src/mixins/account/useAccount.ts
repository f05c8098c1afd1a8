import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { api } from '@/config/http.api'
import { usePullDown } from '@/mixins/usePullDown'
import { isPersonal } from '@/models/account/role'
import { store } from '@/store'
import { refreshShopData } from '@/utils/account/session'
import { getUserInfo, isLogin } from '@/utils/account/user'
import { loadEach } from '@/utils/failure'

/** What both personal centres load whenever they show; `more` holds the calls that only one of them makes. */
export function useAccount(more: (() => Promise<unknown>)[] = []) {
  const couponsNum = ref(0)

  async function getCouponsNum() {
    const { id: relationCode, code: roleCode } = store.chooseRole!
    couponsNum.value = isPersonal(store.chooseRole)
      ? (await api.myCouponCount({ relationCode, roleCode }))?.waitCount ?? 0
      : await api.coupons_send_record_num({ relationCode, roleCode })
  }

  onShow(() => {
    if (isLogin())
      loadEach([getUserInfo, getCouponsNum, ...more])
  })

  usePullDown(async () => {
    if (isLogin()) {
      loadEach([getUserInfo, () => refreshShopData({ orFirst: false }), ...more])
      await loadEach([getCouponsNum])
    }
  })

  return { couponsNum }
}
