import { watch } from 'vue'
import { failedCall, ifEmpty } from '@/config/callError'
import { api } from '@/config/http.api'
import { firstPage } from '@/config/pageTable'
import { $storeAccess, store } from '@/store'
import { awaitRoute, relaunch } from '@/utils/navigation'
import { setUserRoleC } from './roles'

/** Whether the last check has failed: the user counts as no staff until somebody needs to know. */
let failed = false

/** Consignment staff start as personal users in their own zone. Where a notification or an address has led them to another page, it and its buyer stay. */
export async function checkPuhuoUser(options: { noTip?: true } = { noTip: true }) {
  const code = await ifEmpty(api.checkPuhuoUser(options), '').catch(noteFailure)
  failed = false
  $storeAccess('isDistributor', code)
  if (code && isStarting(await awaitRoute())) {
    setUserRoleC()
    relaunch('/pages/shippingOrder/shippingOrder')
  }
}

function isStarting(route: string): boolean {
  return firstPage === `/${route}` || route.startsWith('pages/login/')
}

/** A call that was abandoned at a logout says nothing about the next user. */
function noteFailure(error: unknown): never {
  if (!failedCall(error).isAbandoned) {
    failed = true
    $storeAccess('isDistributor', '')
  }
  throw error
}

/** The code of the user's warehouse, empty for all but staff. Right after the launch it waits for `checkPuhuoUser`, and asks again if that has failed. */
export async function warehouseCode(): Promise<string> {
  const isAwaited = () => !!store.userInfo?.id && typeof store.isDistributor !== 'string'
  if (isAwaited()) {
    await new Promise((resolve) => {
      const stop = watch(isAwaited, () => resolve(stop()))
    })
  }
  if (failed && store.userInfo?.id)
    await checkPuhuoUser({})
  return store.isDistributor ?? ''
}
