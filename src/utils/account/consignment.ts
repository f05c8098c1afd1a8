import { watch } from 'vue'
import { failedCall } from '@/config/callError'
import { api } from '@/config/http.api'
import { firstPage } from '@/config/pageTable'
import { $storeAccess, store } from '@/store'
import { currentRoute, relaunch } from '@/utils/navigation'
import { setUserRoleC } from './roles'

/** Consignment staff start as personal users in their own zone. Where a notification or an address has led them to another page, it and its buyer stay. */
export async function checkPuhuoUser() {
  const code = await api.checkPuhuoUser({ noTip: true }).catch(noStaff) ?? ''
  $storeAccess('isDistributor', code)
  if (code && isStarting(currentRoute())) {
    setUserRoleC()
    relaunch('/pages/shippingOrder/shippingOrder')
  }
}

function isStarting(route: string): boolean {
  return firstPage === `/${route}` || route.startsWith('pages/login/')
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
