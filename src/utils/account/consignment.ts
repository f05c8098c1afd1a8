import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { $storeAccess } from '@/store'
import { relaunch } from '@/utils/navigation'
import { setUserRoleC } from './roles'

/** Consignment staff act as personal users and start in their own zone. */
export async function checkPuhuoUser() {
  const warehouseCode = await api.checkPuhuoUser({ noTip: true }).catch(orElse(''))
  $storeAccess('isDistributor', warehouseCode || '')
  if (warehouseCode) {
    setUserRoleC()
    relaunch('/pages/shippingOrder/shippingOrder')
  }
}
