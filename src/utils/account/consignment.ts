import { watch } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { $storeAccess, store } from '@/store'
import { relaunch } from '@/utils/navigation'
import { setUserRoleC } from './roles'

/** Consignment staff act as personal users and start in their own zone. */
export async function checkPuhuoUser() {
  const code = await api.checkPuhuoUser({ noTip: true }).catch(noStaff) ?? ''
  $storeAccess('isDistributor', code)
  if (code) {
    setUserRoleC()
    relaunch('/pages/shippingOrder/shippingOrder')
  }
}

/** After a failure the user counts as no staff, but a call that was abandoned at a logout says nothing about the next user. */
function noStaff(error: unknown): string {
  if (failedCall(error).isAbandoned)
    throw error
  return ''
}

/** The code of the user's warehouse, empty for all but staff. Right after the launch it waits for `checkPuhuoUser`. */
export async function warehouseCode(): Promise<string> {
  const isAwaited = () => !!store.userInfo?.id && typeof store.isDistributor !== 'string'
  if (isAwaited()) {
    await new Promise((resolve) => {
      const stop = watch(isAwaited, () => resolve(stop()))
    })
  }
  return store.isDistributor ?? ''
}
