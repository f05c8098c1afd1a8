import { nextTick, ref } from 'vue'
import { orElse } from '@/config/callError'
import { api } from '@/config/http.api'
import { usePage } from '@/mixins/usePage'
import { deliverTo } from '@/models/account/address'
import { canTakeRole, roleAtStart, roleToTake } from '@/models/account/homeRole'
import { isBigB, isGovernment, isPersonal, relation } from '@/models/account/role'
import { $storeAccess, store } from '@/store'
import { buyerKey, exchangeCurrentRole } from '@/utils/account/roles'
import { isLogin } from '@/utils/account/user'
import { getShopCount } from '@/utils/cart/cart'
import { relaunch } from '@/utils/navigation'
import { becomeBuyer, SILENT } from './becomeBuyer'

/** What else depends on the role waits this long, so that the goods are asked for first. */
const GOODS_FIRST = 64

/**
 * Goods and prices depend on who is buying, and the stored role may be missing or out of date: after a login it has
 * no shop yet, and a shared link may ask for another one. So the feed calls `resolve` before it asks for anything.
 */
export function useBuyer() {
  const { goOn } = usePage()
  /** True once the role is known. It turns false for every new look at the role: blocks load when it turns true. */
  const roleSuccess = ref(false)
  /** True when a call for the role has failed, until it is looked at anew. */
  const roleFailed = ref(false)
  let successTimer: ReturnType<typeof setTimeout> | undefined
  let isAppStart = true
  let isKept = false
  /** The role code that a shared link asks for; it is followed once. */
  let linkRole: string | undefined
  let resolvedKey: string | undefined

  /** False until the role is known, and again once another page has changed it. */
  const isResolved = () => resolvedKey === buyerKey()

  /** Makes the next `resolve` look at the role again, unless the buyer is known to be the same. */
  function reset(keepsRole = false) {
    clearTimeout(successTimer)
    roleSuccess.value = roleFailed.value = false
    resolvedKey = undefined
    isKept = keepsRole
  }

  /** Returns a promise only when it has to make a call. For a known buyer it returns at once, so that the goods are asked for before the page is first drawn. */
  function resolve(): Promise<void> | undefined {
    if (isResolved())
      return
    const source = isKept ? 'keep' : isAppStart ? roleAtStart(store) : roleToTake(store)
    reset()
    const becoming = becomeBuyer[source]()
    if (becoming instanceof Promise)
      // eslint-disable-next-line app/late-navigation -- every page waits for the buyer.
      return becoming.then(settle, fail)
    settle()
  }

  function settle() {
    isAppStart = false
    followLink()
    // Prices are masked after the choice of an enterprise, until the home page has shown.
    if (isGovernment(store.chooseRole))
      $storeAccess('hideProductPrice', !store.chooseRole!.id)
    resolvedKey = buyerKey()
    // A page that is still being made can't be left.
    nextTick(() => goOn(leaveToBigB))
    successTimer = setTimeout(announce, GOODS_FIRST)
  }

  function fail(error: unknown): never {
    roleFailed.value = true
    throw error
  }

  function followLink() {
    if (linkRole && canTakeRole(linkRole, store))
      exchangeCurrentRole(linkRole, SILENT)
    linkRole = undefined
  }

  function announce() {
    roleSuccess.value = true
    getShopCount()
    takeFirstAddress()
  }

  return { roleSuccess, roleFailed, isResolved, resolve, reset, takeLinkRole: (role?: string) => linkRole = role }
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
