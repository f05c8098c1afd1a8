import type { ChosenRole } from '@/models/role'
import { config } from '@/config'
import { sameCode } from '@/models/codes'
import { isPersonal, personalRole, placeholderShop, Role, shopRole } from '@/models/role'
import { $storeAccess, store } from '@/store'
import { installRole } from './session'

/**
 * Switches between the personal role and the parked shop or enterprise, parking the present one.
 * Answers whether it switched; `flag` goes out with the event "roleChange".
 */
export function exchangeCurrentRole(code: number | string, flag: unknown = false): boolean {
  const { chooseRole: present, userRole: parked } = store
  const toPersonal = sameCode(code, Role.Personal)
  if (toPersonal ? !present || isPersonal(present) : !(Number(code) < Role.Personal))
    return false
  if (toPersonal) {
    $storeAccess('userRole', { ...present! })
    installRole(parkedPersonalRole())
  }
  else if (parked?.code) {
    park(present)
    installRole({ ...parked })
    $storeAccess('hideProductPrice', !parked.id || !sameCode(store.userInfo?.roleCode, code))
  }
  else if (isPersonal(present)) {
    park(present)
    installPlaceholderShop('欢迎光临')
  }
  else {
    return false
  }
  if (!toPersonal)
    $storeAccess('hideProductPriceText', '开通店铺可见')
  uni.$emit('roleChange', flag)
  return true
}

/** Stands in until the user has a shop; its prices stay masked. */
export function installPlaceholderShop(greeting: '欢迎光临' | '欢迎使用') {
  installRole(shopRole(placeholderShop(greeting, config.appName), store.userInfo))
  $storeAccess('hideProductPrice', true)
}

/** Back to the parked personal role, prices masked. */
export function setUserRoleC() {
  installRole(parkedPersonalRole())
  $storeAccess('hideProductPrice', true)
}

function parkedPersonalRole(): ChosenRole {
  return store.userRoleC?.code ? { ...store.userRoleC } : personalRole()
}

/** Each kind of role has its own place to wait in. */
function park(role?: ChosenRole) {
  if (role)
    $storeAccess(isPersonal(role) ? 'userRoleC' : 'userRole', { ...role })
  if (isPersonal(role))
    $storeAccess('userRole', undefined)
}
