import { orElse } from '@/config/callError'
import { ref } from 'vue'
import { api } from '@/config/http.api'
import { deliverTo } from '@/models/account/address'
import { canTakeRole, roleAtStart, roleToSettle } from '@/models/account/homeRole'
import { isBigB, isGovernment, isPersonal, relation } from '@/models/account/role'
import { $storeAccess, store } from '@/store'
import { exchangeCurrentRole } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'
import { getShopCount } from '@/utils/cart/cart'
import { relaunch } from '@/utils/navigation'
import { settleAs, SILENT } from './settleAs'

/** Settles who is buying, before the page asks for anything to sell. */
export function useBuyer() {
  /** Falls when a settlement starts and rises after it: what depends on the role loads on the rise. */
  const roleSuccess = ref(false)
  let rise: ReturnType<typeof setTimeout> | undefined
  let starting = true
  let linkRole: unknown
  let settledAs: string | undefined

  const buyer = () => `${store.chooseRole?.code}-${store.chooseRole?.id}`
  const isSettled = () => settledAs === buyer()

  function unsettle() {
    clearTimeout(rise)
    roleSuccess.value = false
    settledAs = undefined
  }

  async function settle() {
    if (isSettled())
      return
    unsettle()
    await settleAs[(starting ? roleAtStart : roleToSettle)(store)]()
    starting = false
    if (canTakeRole(linkRole, store))
      exchangeCurrentRole(linkRole as string, SILENT)
    linkRole = undefined
    if (isGovernment(store.chooseRole))
      $storeAccess('hideProductPrice', !store.chooseRole!.id)
    settledAs = buyer()

    leaveToBigB()
    // The goods are asked for first.
    rise = setTimeout(() => {
      roleSuccess.value = true
      getShopCount()
      takeFirstAddress()
    }, 64)
  }

  return { roleSuccess, isSettled, settle, unsettle, takeLinkRole: (role: unknown) => linkRole = role }
}

/** Shops on account period have a start page of their own. */
export function leaveToBigB() {
  if (isBigB(store.chooseRole))
    relaunch('/pages/bigBRole/bigBRole')
}

/** Personal users without a chosen address get their first one. */
export async function takeFirstAddress() {
  const lacksAddress = () => isLogin(true) && store.chooseRole && isPersonal(store.chooseRole) && !store.chooseRole.receiveAdress
  if (!lacksAddress())
    return
  const [address] = await api.restaurant_receive(relation(store.chooseRole)).catch(orElse([]))
  if (address && lacksAddress())
    $storeAccess('chooseRole', deliverTo(store.chooseRole!, address))
}
