import type { Supplier } from '@/models/supplier/supplier'
import { computed, ref } from 'vue'
import { menuRows } from '@/components/account/menu'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { useAccount } from '@/mixins/account/useAccount'
import { useLoad } from '@/mixins/useLoad'
import { usePage } from '@/mixins/usePage'
import { isGovernment } from '@/models/account/role'
import { $storeAccess, store } from '@/store'
import { warehouseCode } from '@/utils/account/consignment'
import { logout } from '@/utils/account/logout'
import { offerLogin } from '@/utils/account/session'
import { appData } from '@/utils/device/version'
import { tellFailure } from '@/utils/failure'

/** What the personal centre loads for itself, beside the app's store. */
export function useMine() {
  const { isInFront } = usePage()
  const totalPoints = ref<number>()
  const administersStorage = ref(false)
  const supplier = useLoad(findSupplier)
  const { couponsNum } = useAccount([getMember, getStorage, supplier.load, getPoints, warehouseCode])

  const menu = computed(() => menuRows({
    role: store.chooseRole!,
    warehouse: store.isDistributor,
    administersStorage: administersStorage.value,
    supplierType: supplier.data.value?.supplierType ?? undefined,
    showsSupplier: appData.isShowsupplier,
  }))

  async function getMember() {
    const { id: relationCode, code: roleCode } = store.chooseRole!
    $storeAccess('memberInfo', await api.findInfoByUserCode({ relationCode, roleCode }))
  }

  async function getStorage() {
    const { mobile } = store.userInfo ?? {}
    if (mobile)
      administersStorage.value = await api.findByMobile({ adminMobile: mobile })
  }

  async function findSupplier(): Promise<Partial<Supplier>> {
    const { token } = store.tokenData!
    try {
      return await ifEmpty(api.getSupplierByUser({ noTip: true }), {})
    }
    catch (error) {
      // Another call may have renewed the session meanwhile.
      if (failedCall(error).isExpired && store.tokenData?.token === token && isInFront() && !offerLogin()) {
        tellFailure(error)
        await logout()
      }
      throw error
    }
  }

  async function getPoints() {
    if (!isGovernment(store.chooseRole))
      totalPoints.value = (await ifEmpty(api.getPointsAccount()))?.totalPoints ?? 0
  }

  return { couponsNum, totalPoints, supplier, menu }
}
